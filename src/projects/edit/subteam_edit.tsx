export { ScreenNotHereYet as SubteamEditScreen } from '@/ui/not_here_yet';
