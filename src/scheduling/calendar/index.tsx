export { ScreenNotHereYet as CalendarScreen } from '@/ui/not_here_yet';
