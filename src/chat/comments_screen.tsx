export { ScreenNotHereYet as CommentsScreen } from '@/ui/not_here_yet';
