export { ScreenNotHereYet as PersonalTodosScreen } from '@/ui/not_here_yet';
