import { useProjectName } from '@/domain/projects/hooks';
import type { Id } from '@/store/records';
import { ModalDefaultScreen } from '@/ui/screen';
import { NotHereYet } from '@/ui/not_here_yet';

/** TODO: the project's description, its people, its fields, and what can be done to it as a whole. */
export const ProjectHomeScreen = ({ projectId, componentId }: { projectId: Id; componentId: string }) => (
  <ModalDefaultScreen autoOpen componentId={componentId} title={useProjectName(projectId)}>
    <NotHereYet text="The project's home isn't here yet." />
  </ModalDefaultScreen>
);
