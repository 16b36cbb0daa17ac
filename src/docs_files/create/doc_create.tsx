export { ScreenNotHereYet as DocCreateScreen } from '@/ui/not_here_yet';
