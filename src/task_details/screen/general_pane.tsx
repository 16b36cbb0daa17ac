import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { isAndroid } from '@/core/config';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateTask } from '@/domain/tasks/actions';
import { isPersonalTask, isSubtaskTask, isTaskThere } from '@/domain/tasks/rules';
import { getTask } from '@/domain/accessors';
import type { TaskRecord } from '@/store/records';
import { openFile } from '@/shared/files/open_file';
import { FileUploadProgress } from '@/shared/files/upload_progress';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { useKeptScroll } from '@/ui/kept_places';
import { ReorderablePage } from '@/ui/reorderable_list';
import { useStyled } from '@/ui/use_styled';
import { TaskChecklists } from '../checklists/task_checklists';
import { TaskAttachedFiles } from '../panes/attached_files';
import { TaskCustomFields } from '../panes/custom_fields';
import { DescriptionPane } from '@/shared/description';
import { TaskSingleDetails } from './details_pane';
import { TaskMilestoneDep } from './milestone_row';
import { TaskTaskGroup } from './status_row';

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    pane: { flex: 1 },
    content: { paddingBottom: 24 },
    group: {
      paddingVertical: 4,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
    },
  });

/** With what stands above, a keyboard and the field in use take this much: small phones have little more. */
const TAKEN_HEIGHT = 560;

const useRoomBelowField = () =>
  Math.min(isAndroid ? 150 : 100, Math.max(0, useWindowDimensions().height - TAKEN_HEIGHT));

/** What a task says and has, apart from its subtasks and comments. */
export function GeneralPane({ task }: { task: TaskRecord }) {
  const styles = useStyled(makeStyles);
  const { id, project, description, created_by } = task;
  const canEdit = useCanUser('editTask', created_by);
  const isSubtask = isSubtaskTask(task);
  const isPersonal = isPersonalTask(task);
  const isInList = !isSubtask && !isPersonal;

  const saveDescription = (text: string | null) => {
    // The field is left also when the task has gone, and then there is nothing to write it to.
    if (!isTaskThere(getTask(id))) return undefined;
    const saved = updateTask(id, { description: text });
    void trackEvent('TASK.DESCRIPTION_EDIT');
    return saved;
  };
  return (
    <View style={styles.pane}>
      {/* Files are added far down the page: it stays in sight. */}
      <FileUploadProgress />
      <KeyboardAwareScrollView
        ref={useKeptScroll()}
        ScrollViewComponent={isSubtask ? ReorderablePage : undefined}
        bottomOffset={useRoomBelowField()}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <DescriptionPane
          title="Description"
          value={description}
          onChange={saveDescription}
          readOnly={!canEdit}
          draftKey={`taskDescription-${id}`}
        />
        {isInList && (
          <View style={styles.group}>
            <TaskTaskGroup id={id} title="Status" />
            <TaskMilestoneDep id={id} />
          </View>
        )}
        {isInList && <TaskCustomFields taskId={id} />}
        {!isPersonal && <TaskAttachedFiles taskId={id} openFilePreview={openFile} />}
        <View style={styles.group}>
          <TaskSingleDetails id={id} projectId={project} isSubtask={isSubtask} isPersonal={isPersonal} />
        </View>
        {isSubtask && <TaskChecklists taskId={id} />}
      </KeyboardAwareScrollView>
    </View>
  );
}
