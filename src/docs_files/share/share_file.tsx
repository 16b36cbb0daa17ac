export { ScreenNotHereYet as ShareFileScreen } from '@/ui/not_here_yet';
