export { ScreenNotHereYet as LabelPickerScreen } from '@/ui/not_here_yet';
