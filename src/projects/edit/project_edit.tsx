export { ScreenNotHereYet as ProjectEditScreen } from '@/ui/not_here_yet';
