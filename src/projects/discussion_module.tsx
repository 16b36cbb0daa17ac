import { NotHereYet } from '@/ui/not_here_yet';
import type { ProjectModuleProps } from './project_screen';
import { useModuleStar } from './use_module_star';

/** TODO: the chat of all members of the project. */
export function ProjectDiscussionScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'discussion');
  return <NotHereYet text="The discussion isn't here yet." />;
}
