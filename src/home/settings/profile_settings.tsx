export { ScreenNotHereYet as ProfileSettingsScreen } from '@/ui/not_here_yet';
