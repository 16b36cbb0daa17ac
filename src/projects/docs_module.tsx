import { NotHereYet } from '@/ui/not_here_yet';
import type { ProjectModuleProps } from './project_screen';
import { useModuleStar } from './use_module_star';

/** TODO: the project's docs in their folders. */
export function ProjectDocsScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'documents');
  return <NotHereYet text="Docs aren't here yet." />;
}
