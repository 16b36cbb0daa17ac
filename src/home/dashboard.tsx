export { ScreenNotHereYet as DashboardScreen } from '@/ui/not_here_yet';
