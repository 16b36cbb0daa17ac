import { CanUser } from '@/domain/permissions/can_user';
import { createProject } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { BusyButton } from '@/ui/busy_button';
import { NoEntries } from '@/ui/no_entries';

/** For screens that show what is in projects, while the workspace has none. */
export const NoProjects = () => (
  <NoEntries text="There are no projects in this workspace.">
    <CanUser type="createProject">
      <BusyButton onPress={() => showModal(createProject())}>Create Project</BusyButton>
    </CanUser>
  </NoEntries>
);
