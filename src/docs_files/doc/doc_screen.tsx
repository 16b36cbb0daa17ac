export { ScreenNotHereYet as DocSingleScreen } from '@/ui/not_here_yet';
