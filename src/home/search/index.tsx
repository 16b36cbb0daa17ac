export { ScreenNotHereYet as SearchScreen } from '@/ui/not_here_yet';
