export { ScreenNotHereYet as OverviewScreen } from '@/ui/not_here_yet';
