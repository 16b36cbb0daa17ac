import { markUnfetched } from '@/store/fetch_state';
import { changeRecords, dropRecords } from '@/store/record_list';
import type { Id, RoleId, TaskRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { TasksState } from '@/store/slices/tasks';

// A record that is hidden from the user's role must be in no list, count or picker, whichever way it came in: by an
// event, by an answer that is older than that event, or before the user had the role. Milestones stay in the store, for
// the task form; lists leave the hidden ones out by `useNonHiddenResources`.

interface Hideable {
  hidden?: readonly RoleId[] | null;
  created_by?: Id | null;
  /** of a message */
  author?: Id | null;
}

/** In place of a record, the same as when the service refuses to hand it out. */
const toMark = ({ id }: { id: Id | null }): any => ({ id, error: true, refused: true });

/** Whoever has made a record goes on seeing it, also when it is hidden from others of the same role. */
function makeIsHidden({ users: { items, currentUserId } }: RootState) {
  const { role, role_id } = items.find(({ id }) => id === currentUserId) ?? {};
  return ({ hidden, created_by, author }: Hideable): boolean =>
    !!hidden?.some((one) => one === role || one === role_id) && (created_by ?? author) !== currentUserId;
}

export const isHiddenFromUser = (state: RootState, record: Hideable) => makeIsHidden(state)(record);

/** The state with a mark in place of each such record. */
export function concealHidden(state: RootState, before: RootState | undefined): RootState {
  const { users, tasks, messages } = state;
  const isSameUser = before?.users === users;
  const hasNewTasks = !isSameUser || before.tasks !== tasks;
  const hasNewMessages = !isSameUser || before.messages !== messages;
  if (!hasNewTasks && !hasNewMessages) return state;

  const isHidden = makeIsHidden(state);
  const known = isSameUser ? before.tasks.items : [];
  const shownTasks =
    hasNewTasks && canHide(tasks.items, known, isHidden) ? concealTasks(tasks, isHidden) : tasks;
  const shownMessages = hasNewMessages
    ? changeRecords(messages.items, (message) => (isHidden(message) ? toMark(message) : message))
    : messages.items;
  if (shownTasks === tasks && shownMessages === messages.items) return state;
  return { ...state, tasks: shownTasks, messages: { ...messages, items: shownMessages } };
}

/** Each event passes here, and mostly has changed one task of thousands: nothing is asked of the others. */
const canHide = (
  items: readonly TaskRecord[],
  known: readonly TaskRecord[],
  isHidden: (task: TaskRecord) => boolean,
): boolean =>
  items.length < known.length ||
  items.some((task, index) => {
    const former = known[index];
    if (task === former) return false;
    const hasNewParent = !!task.task && task.task !== former?.task;
    return hasNewParent || !!task.refused || !!former?.refused || isHidden(task);
  });

/**
 * Subtasks go and come back with their parent. So the mark of a task says whom it is hidden from, and that of a subtask
 * names its parent.
 */
function concealTasks(state: TasksState, isHidden: (task: TaskRecord) => boolean): TasksState {
  const hidden = new Set<Id>();
  let hasMarks = false;
  for (const task of state.items) {
    if (isHidden(task)) hidden.add(task.id);
    hasMarks ||= !!task.refused;
  }
  if (!hidden.size && !hasMarks) return state;
  const isConcealed = (task: TaskRecord) => hidden.has(task.id) || (!!task.task && hidden.has(task.task));

  const items = changeRecords(state.items, (task) =>
    isConcealed(task) && !task.refused ? { ...toMark(task), hidden: task.hidden, task: task.task } : task,
  );
  // Marks whose reason has gone. The service tells of the parent alone when it is shown again: the rest is asked for.
  const left = dropRecords(
    items,
    (task) => !!task.refused && !!(task.hidden || task.task) && !isConcealed(task),
  );
  if (left !== items) return { items: left, fetchInfo: markUnfetched(state.fetchInfo) };
  return items === state.items ? state : { ...state, items };
}

/** What a screen still shows of a project that the user has lost is as good as refused, and comes anew with the project. */
export function concealProject(state: RootState, projectId: Id): RootState {
  const slices = (['tasks', 'milestones', 'files', 'folders'] as const).map((key) => {
    const slice = state[key];
    const items = changeRecords(slice.items as any[], (record) =>
      (record.project ?? record.project_id) === projectId
        ? { ...toMark(record), ...(key === 'milestones' && { removed: true }) } // which tasks go on naming
        : record,
    );
    return [key, { ...slice, items, fetchInfo: markUnfetched(slice.fetchInfo) }];
  });
  return { ...state, ...Object.fromEntries(slices) };
}
