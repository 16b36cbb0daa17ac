export { ScreenNotHereYet as EmbedEditScreen } from '@/ui/not_here_yet';
