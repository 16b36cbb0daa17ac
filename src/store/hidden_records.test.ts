import { rootReducer, type RootState } from '@/store/root_reducer';
import type { Action } from '@/store/shapes';

const reduce = (state: RootState | undefined, ...actions: Action[]) =>
  actions.reduce<RootState | undefined>(rootReducer, state)!;
const enterAs = (user: object): Action => ({
  type: 'CURRENT_USER_FETCH_SUCCEEDED',
  payload: { user: { id: 'me', ...user } },
});
const hideFrom = (...hidden: string[]): Action => ({
  type: 'TASK_UPDATE_SOCKET',
  payload: { taskId: 't1', task: { id: 't1', hidden } },
});
const addOwnTask: Action = {
  type: 'TASK_ADD_SOCKET',
  payload: { task: { id: 't1', name: 'Secret', created_by: 'me' } },
};
const addTask: Action = { type: 'TASK_ADD_SOCKET', payload: { task: { id: 't1', name: 'Secret' } } };
const readTasks = ({ tasks }: RootState) => tasks.items.map(({ name, refused }) => name ?? { refused });
const GONE = [{ refused: true }];

it.each([
  ['the role', { role: 'client' }, ['manager', 'client'], GONE],
  ['a role of the team’s own', { role: 'custom', role_id: 'r1' }, ['r1'], GONE],
  ['other roles', { role: 'regular' }, ['client', 'r1'], ['Secret']],
])('a record that is hidden from %s', (_name, user, roles, expected) => {
  expect(readTasks(reduce(undefined, enterAs(user), addTask, hideFrom(...roles)))).toEqual(expected);
});

it('stays with who has made it', () => {
  expect(readTasks(reduce(undefined, enterAs({ role: 'client' }), addOwnTask, hideFrom('client')))).toEqual([
    'Secret',
  ]);
});

it('goes also by a late answer and by a change of role, and comes back when it is shown again', () => {
  const asMember = reduce(undefined, enterAs({ role: 'regular' }), addTask, hideFrom('client'));
  const asGuest = reduce(asMember, {
    type: 'USER_UPDATE_SOCKET',
    payload: { userId: 'me', user: { role: 'client' } },
  });
  expect(readTasks(asGuest)).toEqual(GONE);
  const answer = { tasks: [{ id: 't1', name: 'Secret', hidden: ['client'] }], projectId: 'p1' };
  const late = reduce(asGuest, { type: 'TASKS_FETCH_SUCCEEDED', payload: answer });
  expect(readTasks(late)).toEqual(GONE);
  expect(readTasks(reduce(late, addTask))).toEqual(['Secret']);
});

it('a subtask goes and comes back with its parent', () => {
  const subtask = { id: 't2', name: 'Step', task: 't1' };
  const list: Action = { type: 'TASKS_FETCH_SUCCEEDED', payload: { tasks: [subtask], taskId: 't1' } };
  const asGuest = reduce(undefined, enterAs({ role: 'client' }), addTask, list);
  const hidden = reduce(asGuest, hideFrom('client'));
  expect(readTasks(hidden)).toEqual([GONE[0], GONE[0]]);
  expect(readTasks(reduce(hidden, list))).toEqual([GONE[0], GONE[0]]); // a late answer

  // The service tells of the parent alone. The subtask may have changed meanwhile, and is asked for.
  const shown = reduce(hidden, addTask);
  expect(readTasks(shown)).toEqual(['Secret']);
  expect(shown.tasks.fetchInfo.task!.t1!.fetched).toBe(false);
  expect(readTasks(reduce(shown, list))).toEqual(['Step', 'Secret']);
});

it('what an open screen shows of a project that the user has lost goes, and is asked for again with the project', () => {
  const tasks = [
    { id: 't1', name: 'Lost', project: 'p1' },
    { id: 't2', name: 'Kept', project: 'p2' },
  ];
  const fetched = { type: 'MILESTONES_FETCH_SUCCEEDED', payload: { milestones: [], projectId: 'p1' } };
  const state = reduce(
    undefined,
    { type: 'TASKS_FETCH_SUCCEEDED', payload: { tasks, projectId: 'p1' } },
    fetched,
    { type: 'PROJECT_KICK_SOCKET', payload: { projectId: 'p1' } },
  );
  expect(readTasks(state)).toEqual([{ refused: true }, 'Kept']);
  expect(state.milestones.fetchInfo.project.p1?.fetched).toBe(false);
  expect(state.files.uploading).toEqual([]);
});
