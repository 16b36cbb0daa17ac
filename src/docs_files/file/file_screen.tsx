export { ScreenNotHereYet as FileSingleScreen } from '@/ui/not_here_yet';
