export { ScreenNotHereYet as FolderCreateScreen } from '@/ui/not_here_yet';
