export { ScreenNotHereYet as DateRangePickerScreen } from '@/ui/not_here_yet';
