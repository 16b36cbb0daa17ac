export { ScreenNotHereYet as CreateProjectScreen } from '@/ui/not_here_yet';
