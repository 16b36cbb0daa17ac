export { ScreenNotHereYet as TeamSettingsScreen } from '@/ui/not_here_yet';
