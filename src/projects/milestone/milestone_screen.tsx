export { ScreenNotHereYet as MilestoneSingleScreen } from '@/ui/not_here_yet';
