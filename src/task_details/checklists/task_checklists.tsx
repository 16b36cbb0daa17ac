import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { createChecklist } from '@/domain/checklists/actions';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanUser } from '@/domain/permissions/can_user';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { ChecklistIcon } from '@/ui/icon';
import { NoEntries } from '@/ui/no_entries';
import { PlusButton } from '@/ui/plus_button';
import { useStyled } from '@/ui/use_styled';
import { PaneHead } from '../panes/pane_head';
import { Checklist } from './checklist';

/** The checklists of a subtask. */
export function TaskChecklists({ taskId }: { taskId: Id }) {
  const { t } = useTranslation('task');
  const styles = useStyled(makeStyles);
  const task = useTask(taskId, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  const ids = task?.checklists ?? NO_ITEMS;
  if (!ids.length && !canEdit) return null;

  // It shows when the service has told that the task has it.
  const add = () => void createChecklist(taskId, { name: 'Untitled' }).catch(alreadyTold);
  return (
    <View style={styles.pane}>
      <PaneHead icon={ChecklistIcon} title={t('checklist.title')}>
        {canEdit && <PlusButton label="Add a checklist" onPress={add} />}
      </PaneHead>
      {!ids.length && (
        <NoEntries showIcon={false} center={false} regularFontSize text={t('checklist.noEntries')} />
      )}
      {ids.map((id) => (
        <Checklist key={id} id={id} canEdit={canEdit} />
      ))}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pane: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: theme['border-basic-color-5'] },
  });
