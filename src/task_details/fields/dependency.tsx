import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { TaskIcon } from '@/ui/icon';
import { TaskName } from '@/shared/names/task_name';
import { ActionItem, RowText } from '@/ui/action_item';
import { useLateMenu } from '@/ui/use_late_menu';
import { TaskSelect } from '@/tasks/task_select';

const UNTIE = { id: 'untie', text: 'Untie' };

/** The task that must be done before this one. */
export function TaskDependency({ id }: { id: Id }) {
  const hint = useTheme()['text-hint-color'];
  const menu = useLateMenu();
  const task = useTask(id, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  const choose = (chosen: { id: Id }) => {
    const dependency = chosen.id === UNTIE.id ? null : chosen.id;
    updateTask(id, { dependency }).catch(alreadyTold);
  };
  return (
    <>
      <ActionItem
        title="Task dependency"
        icon={<TaskIcon size={16} color={hint} />}
        onPress={canEdit && menu.show}
      >
        {task?.dependency ? (
          <RowText>
            <TaskName id={task.dependency} />
          </RowText>
        ) : (
          canEdit && <RowText prompt>Set task dependency</RowText>
        )}
      </ActionItem>
      {canEdit && menu.isThere && (
        <TaskSelect
          projectId={task?.project}
          exceptId={id}
          selected={task?.dependency}
          destructiveOption={task?.dependency ? UNTIE : undefined}
          onSelect={choose}
          provideController={menu.provideController}
        />
      )}
    </>
  );
}
