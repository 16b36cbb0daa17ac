import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { post, restCall } from '@/api/requests/call';
import { subscribeToAlerts } from '@/core/alerts';
import { openAs, whileHeld } from '@/frame/test_app';
import { allTasks } from '@/navigation/layouts';
import { createHub } from '@/realtime/events/hub';
import { socketListeners } from '@/realtime/events/listeners';
import type { TaskRecord } from '@/store/records';
import { getTaskActions, TASK_ACTIONS } from './task_actions';

const NAME = 'Colours and type for small screens';

/** The list of a team with this task alone, or with others beside it. */
async function openList(others: string[] = []) {
  const opened = await openAs(
    'm_mara_demo',
    () => allTasks(),
    ({ tasks }) => tasks.forEach(({ id, name }) => [NAME, ...others].includes(name!) || tasks.delete(id)),
  );
  await screen.findByText('Due This Week'); // before, there is no view that could be changed
  fireEvent.click(screen.getByLabelText('Show as list'));
  await screen.findByRole('heading', { name: /^Design/ }); // until its list has come, the task may stand elsewhere
  const row = await screen.findByLabelText(new RegExp(`^${NAME}, WEB-`));
  return { team: opened.team, row, task: [...opened.team.tasks.values()].find(({ name }) => name === NAME)! };
}
const refuseNext = restCall((method: string, path: string) =>
  post('test/disturb', { method, path, status: 500 }),
);
async function choose(row: HTMLElement, entry: string) {
  fireEvent.keyDown(row, { key: 'ContextMenu' });
  fireEvent.click(await screen.findByText(entry));
}

const alerts: string[] = [];
let stopListening = () => {};
beforeEach(() => {
  alerts.length = 0;
  stopListening = subscribeToAlerts(({ text }) => alerts.push(text));
});
afterEach(() => stopListening());

it('keeps a typed name until the service has taken it', async () => {
  const { row, task } = await openList();
  await choose(row, 'Edit Name');
  const getField = () => screen.findByLabelText<HTMLTextAreaElement>('Name');
  const field = await getField();
  expect(field.value).toBe(NAME);
  fireEvent.change(field, { target: { value: '  Fewer colours ' } });
  await refuseNext('PUT', 'tasks/{id}');
  fireEvent.blur(field);
  await screen.findByText('Not saved yet');
  expect([(await getField()).value, task.name, alerts.length]).toEqual(['  Fewer colours ', NAME, 1]);

  fireEvent.blur(await getField());
  await screen.findByLabelText(/^Fewer colours, /);
  await waitFor(() => expect(task.name).toBe('Fewer colours'));
});

it('keeps a refused name also when the user has looked at it again before the answer', async () => {
  const { row, task } = await openList();
  const getField = () => screen.findByLabelText<HTMLTextAreaElement>('Name');
  await choose(row, 'Edit Name');
  fireEvent.change(await getField(), { target: { value: 'Fewer colours' } });
  await refuseNext('PUT', 'tasks/{id}');
  await whileHeld(`PUT /tasks/${task.id}`, async () => {
    fireEvent.blur(await getField());
    await choose(await screen.findByLabelText(/^Fewer colours, /), 'Edit Name');
    fireEvent.blur(await getField());
  });
  await screen.findByText('Not saved yet');
  expect((await getField()).value).toBe('Fewer colours');
});

it('says that a task is completed when the service has agreed', async () => {
  const { task } = await openList();
  // A completed task may leave the list, and comes back with another row.
  const getRow = () => screen.getByLabelText(new RegExp(`^${NAME}, WEB-`));
  const toggle = () =>
    act(async () => fireEvent.click(getRow().parentElement!.querySelector('[role="checkbox"]')!));
  await refuseNext('POST', 'tasks/{id}/complete');
  await toggle();
  await waitFor(() => expect(alerts).toHaveLength(1));
  expect([task.completed, alerts.includes('Task completed.')]).toEqual([false, false]);
  await waitFor(() => expect(getRow().getAttribute('aria-label')).not.toContain('done'));
  await toggle();
  await waitFor(() => expect(alerts.at(-1)).toBe('Task completed.'));
  expect(task.completed).toBe(true);
});

it('leaves the menu closed when a refused deletion brings its task back', async () => {
  const { row, task } = await openList(['Sketch the checkout in three steps']); // an empty list would take the menu away
  await refuseNext('DELETE', 'tasks/{id}');
  await whileHeld(`DELETE /tasks/${task.id}`, async () => {
    await choose(row, 'Delete');
    await waitFor(() => expect(screen.queryByLabelText(new RegExp(`^${NAME}, `))).toBeNull());
  });
  await screen.findByLabelText(new RegExp(`^${NAME}, `));
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(screen.queryByText('Set Due Date')).toBeNull();
});

it('says what is new in a task, and draws no other row again', async () => {
  const other = 'Sketch the checkout in three steps';
  const { team, row } = await openList([other]);
  // React keeps at each element what it was drawn with last.
  const key = Object.keys(row).find((name) => name.startsWith('__reactProps')) as keyof HTMLElement;
  const drawn = row[key];
  const { id } = [...team.tasks.values()].find(({ name }) => name === other)!;
  const payload = { id: 'n1', type: 'task', action: 'alert', is_read: false, association: { id } };
  act(() => void createHub(socketListeners).emit({ type: 'new_notification', payload }));
  await screen.findByLabelText(new RegExp(`^${other}, .*, 1 unread$`));
  expect(row.isConnected && row[key] === drawn).toBe(true);
});

const inList = { id: 't1', name: 'Bake', task_group: 'g1', created_by: 'other' } as TaskRecord;
it.each<[string, Partial<TaskRecord>, string[], string]>([
  ['a member', {}, [], ''],
  ['a guest', {}, ['assignToTask', 'hideTask', 'removeTask'], 'assignees visibility delete'],
  ['who may change dates alone', {}, ['editTask'], 'edit milestone task tags'],
  [
    'of a subtask',
    { task_group: null, task: 't2' },
    [],
    'startDate reminder recurring milestone task visibility',
  ],
  ['of a personal to-do', { task_group: null }, [], 'assignees milestone task visibility'],
])('leaves out of the menu what the task’s screen doesn’t offer: %s', (_case, fields, forbidden, missing) => {
  const permissions = { canUser: (permission: string) => !forbidden.includes(permission) };
  const actions = getTaskActions({ ...inList, ...fields }, permissions, true);
  const left = Object.keys(TASK_ACTIONS).filter((action) => !actions.includes(action as never));
  expect(left.join(' ')).toBe(missing);
});
