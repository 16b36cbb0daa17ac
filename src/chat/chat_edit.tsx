export { ScreenNotHereYet as ChatEditScreen } from '@/ui/not_here_yet';
