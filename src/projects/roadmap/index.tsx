import { NotHereYet } from '@/ui/not_here_yet';
import type { ProjectModuleProps } from '../project_screen';
import { useModuleStar } from '../use_module_star';

/** TODO: the project's milestones as cards. */
export function ProjectMilestonesScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'milestones');
  return <NotHereYet text="The roadmap isn't here yet." />;
}
