import { alreadyTold } from '@/core/errors';
import { milestoneEdit, modalStack } from '@/navigation/layouts';
import { dismissModal, pop, showModal } from '@/navigation/openers';
import { useIsHidden } from '@/domain/hidden_resources';
import { removeMilestone, updateMilestone } from '@/domain/milestones/actions';
import { useMilestone } from '@/domain/milestones/hooks';
import { useCanUser } from '@/domain/permissions/can_user';
import type { Id } from '@/store/records';
import { TopBarMenu } from '@/ui/top_bar_menu';

interface MilestoneUtilsProps {
  milestoneId: Id;
  standalone?: boolean;
  /** the screen that closes with its milestone */
  screenId: string;
}

/** What can be done to the milestone or list of the screen as a whole. */
export function MilestoneUtils({ milestoneId, standalone, screenId }: MilestoneUtilsProps) {
  const milestone = useMilestone(milestoneId, true);
  const canEdit = useCanUser('editMilestone', milestone?.created_by);
  const isHidden = useIsHidden();
  if (!milestone || milestone.removed || milestone.refused || isHidden(milestone)) return null;

  const close = () => (standalone ? dismissModal : pop)(screenId);
  const onComplete = (formId: string) => void dismissModal(formId);
  const edit = () => showModal(modalStack(milestoneEdit({ milestoneId, standalone: true, onComplete })));
  const archive = () => {
    updateMilestone(milestone.id, { archived: !milestone.archived }).catch(alreadyTold);
    if (!milestone.archived) void close();
  };
  const remove = async () => {
    await close(); // the screen would ask for what is gone
    removeMilestone(milestone.id).catch(alreadyTold);
  };

  return (
    <TopBarMenu
      label="Milestone menu"
      entries={[
        canEdit && { id: 'edit', text: 'Edit Milestone', onPress: edit },
        canEdit && { id: 'archive', text: milestone.archived ? 'Unarchive' : 'Archive', onPress: archive },
        canEdit && { id: 'remove', text: 'Remove', destructive: true, onPress: remove },
      ]}
    />
  );
}
