import { useContext, useRef, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { duplicateMilestone } from '@/api/milestones';
import { duplicateTaskGroup } from '@/api/task_groups';
import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { isTempId } from '@/core/utils';
import { getTask } from '@/domain/accessors';
import { removeMilestone, tieMilestoneTasks, updateMilestone } from '@/domain/milestones/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { useMayComplete } from '@/domain/permissions/may_complete';
import { moveAllTaskGroupTasks, removeTaskGroup, updateTaskGroup } from '@/domain/task_groups/actions';
import { archiveTasks, completeTasks } from '@/domain/tasks/actions';
import { confirm } from '@/platform/confirm';
import { getMilestone } from '@/store/accessors';
import type { Id, TaskRecord } from '@/store/records';
import { GenericForm } from '@/ui/form';
import { MoreIcon } from '@/ui/icon';
import { Menu, type MenuController } from '@/ui/menu';
import { ModalMain } from '@/ui/modal_main';
import type { SheetHandle } from '@/ui/sheet';
import { SheetOverlay } from '@/ui/sheet_overlay';
import { TaskGroupSelect } from '@/shared/tasks/task_group_select';
import { useLateMenu } from '@/ui/use_late_menu';
import { ShowsPartContext } from '../view/context';
import { MilestoneSelect } from './milestone_select';

interface GroupActionsProps {
  /** of the status, or of the list or milestone */
  id: Id;
  type: 'task_group' | 'milestone';
  projectId?: Id | null;
  name?: string;
  tasks: readonly TaskRecord[];
}

/** The menu of a whole status or list, for those who may change it. */
export function GroupActions(props: GroupActionsProps) {
  const canEdit = useCanUser('editTaskGroup');
  return canEdit && !isTempId(props.id) ? <GroupMenu {...props} /> : null;
}

/** The group's tasks as they are now: those that were handed in may be older. New ones have no id yet to go by. */
const findIds = (tasks: readonly TaskRecord[], isWanted: (task: TaskRecord) => unknown = () => true) =>
  tasks.flatMap(({ id }) => {
    const task = isTempId(id) ? undefined : getTask(id);
    return task && isWanted(task) ? [id] : [];
  });

function GroupMenu({ id, type, projectId, name = '', tasks }: GroupActionsProps) {
  const color = useTheme()['text-hint-color'];
  const menu = useRef<MenuController>(null);
  const showsPart = useContext(ShowsPartContext);
  const moving = useLateMenu();
  const [isRenaming, setRenaming] = useState(false);
  const mayComplete = useMayComplete();
  const mayCompleteAny = useCanUser('completeTask') || tasks.some(mayComplete);
  const isStatus = type === 'task_group';
  const kind = isStatus ? 'Status' : 'List';

  const completeAll = () => {
    void trackEvent('TASKLIST.COMPLETE');
    // A finished task would get a new time of completion.
    const ids = findIds(tasks, (task) => !task.completed && mayComplete(task));
    if (ids.length) completeTasks(ids, { completed: true }).catch(alreadyTold);
  };
  /** The service takes the tasks of a whole status, of a list only those that are named. */
  const mayTakeAll = (title: string) =>
    !showsPart || confirm({ title, message: 'Tasks that aren’t shown here go too.', isDestructive: true });
  const archiveAll = async () => {
    if (isStatus) {
      if (await mayTakeAll(`Archive all tasks of “${name}”?`))
        archiveTasks({ task_group_id: id }).catch(alreadyTold);
      return;
    }
    const ids = findIds(tasks, (task) => !task.archived);
    if (ids.length) archiveTasks({ task_ids: ids, archived: true }).catch(alreadyTold);
  };
  const moveAll = async (target: { id: Id }) => {
    if (isStatus) {
      if (await mayTakeAll(`Move all tasks of “${name}”?`))
        moveAllTaskGroupTasks(id, target.id, projectId!).catch(alreadyTold);
      return;
    }
    const ids = findIds(tasks);
    if (ids.length) tieMilestoneTasks(target.id, ids).catch(alreadyTold);
  };
  const remove = async () => {
    const isSure = await confirm({
      title: `Are you sure you want to delete the “${name}” list?`,
      message: 'CAUTION! All tasks from this list will be archived.',
      isDestructive: true,
    });
    if (!isSure) return;
    if (isStatus) void trackEvent('TASKLIST.REMOVE');
    await (isStatus ? removeTaskGroup(id) : removeMilestone(id)).catch(alreadyTold);
  };
  const duplicate = () =>
    void (isStatus ? duplicateTaskGroup(id) : duplicateMilestone(id)).catch(alreadyTold);

  const MoveTarget = isStatus ? TaskGroupSelect : MilestoneSelect;
  return (
    <>
      <Pressable
        role="button"
        aria-label={`${kind} menu of ${name}`}
        onPress={() => menu.current?.show()}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <MoreIcon size={14} color={color} />
      </Pressable>
      <Menu
        title={name || kind}
        provideController={menu}
        entries={[
          { id: 'rename', text: 'Rename', onPress: () => setRenaming(true) },
          { id: 'duplicateTaskGroup', text: `Duplicate ${kind}`, onPress: duplicate },
          mayCompleteAny && { id: 'completeAll', text: 'Complete all tasks', onPress: completeAll },
          { id: 'moveAllTasks', text: 'Move tasks', onPress: moving.show },
          { id: 'archiveAllTasks', text: 'Archive all tasks', onPress: () => void archiveAll() },
          {
            id: 'remove',
            text: `Delete ${kind} and Archive Tasks`,
            destructive: true,
            onPress: () => void remove(),
          },
        ]}
      />
      {moving.isThere && (
        <MoveTarget
          title="Move tasks"
          projectId={projectId}
          selected={id}
          provideController={moving.provideController}
          onSelect={(target) => void moveAll(target)}
        />
      )}
      {isRenaming && <RenameForm id={id} type={type} name={name} onClosed={() => setRenaming(false)} />}
    </>
  );
}

interface RenameFormProps extends Pick<GroupActionsProps, 'id' | 'type'> {
  name: string;
  onClosed: () => void;
}

function RenameForm({ id, type, name, onClosed }: RenameFormProps) {
  const sheet = useRef<SheetHandle>(null);
  const rename = (values: { name: string }) => {
    sheet.current?.close();
    const next = { name: values.name.trim() };
    if (next.name === name) return;
    // A list that stands for a status goes by that one's name.
    const statusId = type === 'task_group' ? id : getMilestone(id)?.task_group;
    (statusId ? updateTaskGroup(statusId, next) : updateMilestone(id, next)).catch(alreadyTold);
  };
  return (
    <SheetOverlay ref={sheet} title="Edit Name" onClosed={onClosed}>
      <ModalMain>
        <GenericForm
          fields={[
            {
              name: 'name',
              placeholder: 'Name',
              autoFocus: true,
              rules: { required: true, validate: (typed: string) => !!typed.trim() },
            },
          ]}
          defaultValues={{ name }}
          onSubmit={rename}
        />
      </ModalMain>
    </SheetOverlay>
  );
}

const styles = StyleSheet.create({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
});
