import { useTheme } from '@/core/theme';
import { RecursionRuleContainer } from '@/domain/containers';
import { useCanUser } from '@/domain/permissions/can_user';
import { openRepeatEditor } from '@/domain/repeat_editor';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { ActionItem, RowText } from '@/ui/action_item';
import { RepeatIcon } from '@/ui/icon';
import { ResourceRepeatText } from '@/shared/resource_repeat_text';

/** When the task comes back. */
export function TaskRecurring({ taskId }: { taskId: Id }) {
  const hint = useTheme()['text-hint-color'];
  const task = useTask(taskId, true);
  const canEdit = useCanUser('editTaskDates', task?.created_by);
  if (!canEdit && !task?.rule) return null;
  return (
    <ActionItem
      title="Recurring"
      icon={<RepeatIcon size={16} color={hint} />}
      onPress={canEdit && (() => openRepeatEditor({ taskId }))}
    >
      {task?.rule ? (
        <RowText>
          <RecursionRuleContainer id={task.rule}>
            <ResourceRepeatText />
          </RecursionRuleContainer>
        </RowText>
      ) : (
        <RowText prompt>Set recurring...</RowText>
      )}
    </ActionItem>
  );
}
