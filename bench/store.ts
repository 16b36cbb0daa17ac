import { createEntityAdapter, createSlice } from '@reduxjs/toolkit';

import { concealHidden } from '@/store/hidden_records';
import type { TaskRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { Action } from '@/store/shapes';
import { tasks } from '@/store/slices/tasks';

const TASKS = 10_000;
const PAGE = 1_000;

const makeTask = (number: number): TaskRecord => ({
  id: `task_${number}`,
  nice_id: `WEB-${number}`,
  name: `Task ${number}`,
  description: null,
  project: `project_${number % 200}`,
  task_group: `group_${number % 900}`,
  order: number,
  assignees: [`user_${number % 500}`],
  labels: [],
  fields: [],
  checklists: [],
  due_date: '2026-12-24T12:00:00.000Z',
  completed: false,
  archived: false,
  comments: 0,
  total_subtasks: 0,
  completed_subtasks: 0,
  created_at: '2026-12-01T09:00:00.000Z',
});

/** As they come from the service: each answer is read into new texts. */
const received = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

const pages = Array.from({ length: TASKS / PAGE }, (_, page) =>
  Array.from({ length: PAGE }, (_item, index) => makeTask(page * PAGE + index)),
);

interface Store<State> {
  empty: State;
  merge: (state: State, page: TaskRecord[]) => State;
  change: (state: State, id: string, order: number) => State;
}

/** After each change the store looks for tasks that are hidden from the user. */
const reduce = (state: RootState, action: Action): RootState =>
  concealHidden({ ...state, tasks: tasks(state.tasks, action) }, state);
const ours: Store<RootState> = {
  empty: {
    users: { items: [] as unknown[] },
    messages: { items: [] as unknown[] },
    tasks: tasks(undefined, { type: '' }),
  } as RootState,
  merge: (state, page) => reduce(state, { type: 'TASKS_FETCH_SUCCEEDED', payload: { tasks: page } }),
  change: (state, id, order) =>
    reduce(state, { type: 'TASK_UPDATE_SOCKET', payload: { taskId: id, task: { id, order } } }),
};

const adapter = createEntityAdapter<TaskRecord>();
const { actions, reducer } = createSlice({
  name: 'tasks',
  initialState: adapter.getInitialState(),
  reducers: { merge: adapter.setMany, change: adapter.updateOne },
});
const toolkit: Store<ReturnType<typeof reducer>> = {
  empty: reducer(undefined, { type: '' }),
  merge: (state, page) => reducer(state, actions.merge(page)),
  change: (state, id, order) => reducer(state, actions.change({ id, changes: { order } })),
};

// What no store can do without: a new list, nothing looked up.
const floor: Store<TaskRecord[]> = {
  empty: [],
  merge: (list, page) => [...page, ...list.slice(0, TASKS - PAGE)],
  change: (list) => [...list],
};

/** The median of some rounds, in milliseconds; slow work gets fewer rounds. */
function time(work: () => unknown): number {
  const times: number[] = [];
  for (let spentMs = 0; times.length < 15 && spentMs < 500; spentMs += times.at(-1)!) {
    const start = performance.now();
    work();
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)]!;
}

function measure<State>({ empty, merge, change }: Store<State>) {
  const incoming = pages.map(received);
  const full = incoming.reduce(merge, empty);
  const refetched = received(pages[4]!);
  const ids = received(Array.from({ length: PAGE }, (_, index) => makeTask((index * 7919) % TASKS).id));
  return {
    [`${TASKS / PAGE} pages of ${PAGE} into an empty store`]: time(() => incoming.reduce(merge, empty)),
    [`one page of ${PAGE} into ${TASKS}`]: time(() => merge(full, refetched)),
    'one changed task': time(() => change(full, ids[500]!, -1)),
    [`${PAGE} socket updates, one after the other`]: time(() =>
      ids.reduce((state, id, index) => change(state, id, -index), full),
    ),
  };
}

const columns = {
  'our store': measure(ours),
  'entity adapter': measure(toolkit),
  'plain copy': measure(floor),
};

console.log(`\n${TASKS} tasks in the store: milliseconds`);
const rows: Record<string, Record<string, string>> = {};
for (const [column, times] of Object.entries(columns)) {
  for (const [row, ms] of Object.entries(times)) (rows[row] ??= {})[column] = ms.toFixed(3);
}
console.table(rows);
