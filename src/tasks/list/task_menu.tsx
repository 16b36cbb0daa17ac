import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef, useState } from 'react';
import { alreadyTold } from '@/core/errors';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { openRepeatEditor } from '@/domain/repeat_editor';
import { removeTask, updateTask } from '@/domain/tasks/actions';
import { chooseAssignees, chooseVisibility } from '@/domain/tasks/choices';
import { useTask } from '@/domain/tasks/hooks';
import { labelPicker, modalStack, taskSingle } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { TaskDueDatePicker, TaskReminderPicker, TaskStartDatePicker } from '@/shared/tasks/date_pickers';
import { Menu } from '@/ui/menu';
import { MilestoneSelect } from '../group/milestone_select';
import { TaskSelect } from '../task_select';
import { getTaskActions, TASK_ACTIONS, type TaskAction } from './task_actions';

/** One opening of the menu: each is another object. */
export interface TaskMenuRequest {
  id: Id;
  isFull?: boolean;
  /** in place of the task's screen */
  onOpen?: (id: Id) => void;
  /** begins to change the name where it stands */
  onEdit: () => void;
}

interface SharedMenu {
  open: (request: TaskMenuRequest) => void;
  /** keeps how the row of a task begins to change its name; returns what forgets it */
  addRow: (id: Id, edit: () => void) => () => void;
}
const SharedMenuContext = createContext<SharedMenu | null>(null);
export const useSharedTaskMenu = () => useContext(SharedMenuContext);

/**
 * One menu for all rows of a list. A row goes when its task moves to another group or out of sight: the open menu,
 * and the picker that it leads to, stay.
 */
export function TaskMenuProvider({ children }: { children: ReactNode }) {
  const [request, setRequest] = useState<TaskMenuRequest>();
  const rows = useRef(new Map<Id, () => void>());
  const menu = useMemo(
    (): SharedMenu => ({
      open: (wanted) => setRequest({ ...wanted, onEdit: () => rows.current.get(wanted.id)?.() }),
      addRow(id, edit) {
        rows.current.set(id, edit);
        return () => {
          if (rows.current.get(id) === edit) rows.current.delete(id);
        };
      },
    }),
    [],
  );
  return (
    <SharedMenuContext value={menu}>
      {children}
      {request && <TaskMenu request={request} />}
    </SharedMenuContext>
  );
}

const PICKERS = {
  dueDate: TaskDueDatePicker,
  startDate: TaskStartDatePicker,
  reminder: TaskReminderPicker,
  milestone: MilestonePicker,
  task: DependencyPicker,
};
type Picker = keyof typeof PICKERS;
const isPicker = (action: TaskAction): action is Picker => Object.hasOwn(PICKERS, action);

/** The next one takes the place of the last, also when both are of one kind. */
type Opening<Props> = Props & { key: number };

/** The menu of a task, which opens with each new request, and the pickers behind it. */
export function TaskMenu({ request }: { request: TaskMenuRequest }) {
  const [opened, setOpened] = useState<Opening<{ request: TaskMenuRequest }>>({ request, key: 0 });
  if (opened.request !== request) setOpened({ request, key: opened.key + 1 });
  const [picker, setPicker] = useState<Opening<{ action: Picker; id: Id }>>();
  const Picker = picker && PICKERS[picker.action];
  return (
    <>
      <Entries
        key={opened.key}
        request={request}
        onPick={(action) => setPicker({ action, id: request.id, key: (picker?.key ?? 0) + 1 })}
      />
      {Picker && <Picker key={`picker${picker.key}`} id={picker.id} provideController={showAtOnce} />}
    </>
  );
}

const showAtOnce = (controller: { show: () => void } | null) => controller?.show();

function Entries({ request, onPick }: { request: TaskMenuRequest; onPick: (action: Picker) => void }) {
  const { id, isFull, onOpen, onEdit } = request;
  const task = useTask(id, true);
  const permissions = useContext(RolesAndPermissionsContext);
  // A task that returns, since its deletion was refused, doesn't bring its menu along.
  const [isOver, setOver] = useState(false);
  if (!isOver && (!task || task.removed)) setOver(true);
  if (isOver || !task) return null;

  const act = (action: TaskAction) => {
    if (isPicker(action)) return onPick(action);
    switch (action) {
      case 'details':
        return onOpen ? onOpen(id) : void showModal(modalStack(taskSingle({ taskId: id, standalone: true })));
      case 'edit':
        return onEdit();
      case 'recurring':
        return openRepeatEditor({ taskId: id });
      case 'assignees':
        return chooseAssignees(id);
      case 'tags':
        return void showModal(labelPicker({ taskId: id }));
      case 'visibility':
        return chooseVisibility(id);
      case 'delete':
        return void removeTask(id).catch(alreadyTold);
    }
  };
  return (
    <Menu
      title={task.name || 'Task'}
      provideController={showAtOnce}
      entries={getTaskActions(task, permissions, isFull).map((action) => ({
        id: action,
        text: TASK_ACTIONS[action],
        destructive: action === 'delete',
        onPress: () => act(action),
      }))}
    />
  );
}

interface PickerProps {
  id: Id;
  provideController: typeof showAtOnce;
}

const UNTIE = { id: 'untie', text: 'Untie' };
const tie = (taskId: Id, field: 'milestone' | 'dependency') => (choice: { id: Id }) =>
  void updateTask(taskId, { [field]: choice.id === UNTIE.id ? null : choice.id }).catch(alreadyTold);

function MilestonePicker({ id, provideController }: PickerProps) {
  const task = useTask(id, true);
  return (
    <MilestoneSelect
      projectId={task?.project}
      selected={task?.milestone}
      destructiveOption={UNTIE}
      provideController={provideController}
      onSelect={tie(id, 'milestone')}
    />
  );
}

function DependencyPicker({ id, provideController }: PickerProps) {
  const task = useTask(id, true);
  return (
    <TaskSelect
      projectId={task?.project}
      exceptId={id}
      selected={task?.dependency}
      destructiveOption={UNTIE}
      provideController={provideController}
      onSelect={tie(id, 'dependency')}
    />
  );
}

/** Lets the list's menu begin the change of this row's name. */
export function useRowInMenu(id: Id, edit: () => void) {
  const menu = useSharedTaskMenu();
  const latest = useRef(edit);
  useEffect(() => {
    latest.current = edit;
  });
  useEffect(() => menu?.addRow(id, () => latest.current()), [menu, id]);
  return menu;
}
