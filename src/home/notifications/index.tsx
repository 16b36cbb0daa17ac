export { ScreenNotHereYet as NotificationsScreen } from '@/ui/not_here_yet';
