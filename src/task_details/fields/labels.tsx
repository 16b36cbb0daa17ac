import { useTheme } from '@/core/theme';
import { isTempId } from '@/core/utils';
import { useCanUser } from '@/domain/permissions/can_user';
import { useTask } from '@/domain/tasks/hooks';
import { isSubtaskTask } from '@/domain/tasks/rules';
import { labelPicker } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { ActionItem, RowText } from '@/ui/action_item';
import { LabelIcon } from '@/ui/icon';
import { LabelsList } from '@/shared/labels_list';

interface TaskLabelsProps {
  id: Id;
  /** draws nothing for those who can't add the first one */
  hideIfEmpty?: boolean;
  titleEnabled?: boolean;
  iconEnabled?: boolean;
}

export function TaskLabels({ id, hideIfEmpty, titleEnabled = true, iconEnabled = true }: TaskLabelsProps) {
  const hint = useTheme()['text-hint-color'];
  const task = useTask(id, true);
  const canEdit = useCanUser(isSubtaskTask(task) ? 'editSubtask' : 'editTask', task?.created_by);
  const hasLabels = !!task?.labels?.length;
  if (isTempId(id) || (hideIfEmpty && !hasLabels && !canEdit)) return null;
  return (
    <ActionItem
      title={titleEnabled ? 'Tags' : undefined}
      icon={iconEnabled && <LabelIcon size={16} color={hint} />}
      onPress={canEdit && (() => showModal(labelPicker({ taskId: id })))}
    >
      {hasLabels ? <LabelsList labels={task.labels} /> : canEdit && <RowText prompt>Add tags</RowText>}
    </ActionItem>
  );
}
