import { NotHereYet } from '@/ui/not_here_yet';
import type { ProjectModuleProps } from '../project_screen';

/** TODO: the web page with that `embedId`, and its star in the top bar. */
export const ProjectEmbedScreen = (_props: ProjectModuleProps) => (
  <NotHereYet text="This page can't be shown here yet." />
);
