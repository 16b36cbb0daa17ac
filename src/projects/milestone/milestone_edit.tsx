export { ScreenNotHereYet as MilestoneEditScreen } from '@/ui/not_here_yet';
