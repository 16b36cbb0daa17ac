export { ScreenNotHereYet as UserCardScreen } from '@/ui/not_here_yet';
