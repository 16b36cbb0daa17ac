import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { MilestoneSelect } from '@/tasks/group/milestone_select';
import { DownIcon, ListIcon } from '@/ui/icon';
import { MilestoneName } from '@/shared/names/milestone_name';
import { ActionItem, RowText } from '@/ui/action_item';
import { useLateMenu } from '@/ui/use_late_menu';

/** The list or milestone of the project's roadmap that the task is tied to. */
export function TaskMilestoneDep({ id }: { id: Id }) {
  const hint = useTheme()['text-hint-color'];
  const menu = useLateMenu();
  const task = useTask(id, true);
  const canEdit = useCanUser('editTask', task?.created_by) && !task?.archived;
  const tie = (list: { id: Id }) => void updateTask(id, { milestone: list.id }).catch(alreadyTold);
  return (
    <>
      <ActionItem title="List" icon={<ListIcon size={16} color={hint} />} onPress={canEdit && menu.show}>
        {task?.milestone ? (
          <RowText>
            <MilestoneName id={task.milestone} />
          </RowText>
        ) : (
          <RowText prompt>Tie to a list</RowText>
        )}
        {canEdit && <DownIcon size={14} style={styles.arrow} />}
      </ActionItem>
      {canEdit && menu.isThere && (
        <MilestoneSelect
          projectId={task?.project}
          selected={task?.milestone}
          provideController={menu.provideController}
          onSelect={tie}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ arrow: { marginLeft: 8 } });
