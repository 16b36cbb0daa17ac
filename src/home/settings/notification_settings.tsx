export { ScreenNotHereYet as NotificationSettingsScreen } from '@/ui/not_here_yet';
