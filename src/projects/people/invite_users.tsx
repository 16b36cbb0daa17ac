export { ScreenNotHereYet as InviteUsersScreen } from '@/ui/not_here_yet';
