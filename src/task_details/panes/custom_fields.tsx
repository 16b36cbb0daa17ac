import { StyleSheet, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { setCustomFieldValue } from '@/domain/custom_fields/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { CustomFields } from '@/shared/custom_fields';
import { DropdownIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { PaneHead } from './pane_head';

/** The fields that the team has added to its tasks, under their heading. */
export function TaskCustomFields({ taskId }: { taskId: Id }) {
  const styles = useStyled(makeStyles);
  const task = useTask(taskId, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  return (
    <View style={styles.pane}>
      <PaneHead icon={DropdownIcon} title="Custom Fields" />
      <CustomFields
        association="task"
        associationId={taskId}
        projectId={task?.project}
        values={task?.fields}
        trackedTime={task?.tracked_time}
        onChange={
          canEdit ? (fieldId, value) => setCustomFieldValue('task', taskId, fieldId, value) : undefined
        }
      />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pane: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: theme['border-basic-color-5'] },
  });
