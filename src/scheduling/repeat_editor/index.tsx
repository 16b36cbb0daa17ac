export { ScreenNotHereYet as ResourceRepeatEditorScreen } from '@/ui/not_here_yet';
