export { ScreenNotHereYet as ProjectModulesConfigScreen } from '@/ui/not_here_yet';
