import { NotHereYet } from '@/ui/not_here_yet';
import type { ProjectModuleProps } from './project_screen';
import { useModuleStar } from './use_module_star';

/** TODO: the project's files in their folders. */
export function ProjectFilesScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'files');
  return <NotHereYet text="Files aren't here yet." />;
}
