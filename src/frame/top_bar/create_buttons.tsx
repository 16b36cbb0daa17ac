import { milestoneEdit, modalStack } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import { CanUser } from '@/domain/permissions/can_user';
import type { Id } from '@/store/records';
import { createOwnTask } from '@/tasks/create_own_task';
import { SettingsIcon } from '@/ui/icon';
import { TopBarButton, TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';

export function MilestonesCreateMilestone({ projectId }: { projectId: Id }) {
  const onComplete = (formId: string) => void dismissModal(formId);
  const create = () => showModal(modalStack(milestoneEdit({ projectId, standalone: true, onComplete })));
  return (
    <CanUser type="createMilestone">
      <TopBarButtons>
        <TopBarCreateButton label="Create a milestone" onPress={create} />
      </TopBarButtons>
    </CanUser>
  );
}

/** What it switches is up to the screen that shows it. */
export function MilestonesAutoToggle({ onPress }: { onPress?: () => void }) {
  return (
    <CanUser type="editProject">
      <TopBarButtons>
        <TopBarButton transparent label="Automatic milestones" onPress={onPress}>
          <SettingsIcon size={22} />
        </TopBarButton>
      </TopBarButtons>
    </CanUser>
  );
}

/** The new task is the user's own, and may be a personal to-do. */
export const MyTasksCreateTask = () => (
  <TopBarButtons>
    <TopBarCreateButton label="Add a task" onPress={createOwnTask} />
  </TopBarButtons>
);
