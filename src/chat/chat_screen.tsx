export { ScreenNotHereYet as ChatScreen } from '@/ui/not_here_yet';
