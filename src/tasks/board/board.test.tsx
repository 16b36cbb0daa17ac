import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { Provider } from 'react-redux';
import { registerLayouts } from '@/navigation/layouts';
import { TASK_CREATE } from '@/navigation/screens';
import { createTempId } from '@/core/utils';
import { LocaleProvider } from '@/domain/locale';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { host } from '@/navigation';
import { store } from '@/store';
import type { TaskRecord } from '@/store/records';
import type { ViewTaskGroup } from '@/tasks/grouping';
import { TasksKanban, type TasksKanbanProps } from '.';

const mockDrawTags = jest.fn();
jest.mock('@/shared/labels_list', () => ({
  LabelsList: ({ labels }: { labels?: string[] }) => {
    mockDrawTags(labels);
    return null;
  },
}));
jest.useFakeTimers({ now: new Date('2024-05-02T12:00:00Z') });
// jsdom measures no window, and the board draws the columns for which there is room.
Object.defineProperty(document.documentElement, 'clientWidth', { value: 390 });
Object.defineProperty(document.documentElement, 'clientHeight', { value: 844 });
window.dispatchEvent(new Event('resize'));

const settle = () => act(() => jest.advanceTimersByTimeAsync(300));

const setRole = (role: string) =>
  act(() => {
    store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me', role } } });
  });

async function openBoard(tasks: TaskRecord[], group: Partial<ViewTaskGroup> = {}, props = {}) {
  store.dispatch({ type: 'RESET_STORE' });
  setRole('regular');
  for (const task of tasks) store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task } });
  const handlers: jest.Mocked<
    Pick<TasksKanbanProps, 'onTaskOpen' | 'onTaskGroupExpand' | 'onTaskGroupCollapse'>
  > = { onTaskOpen: jest.fn(), onTaskGroupExpand: jest.fn(), onTaskGroupCollapse: jest.fn() };
  const groups = [{ id: 'g1', name: 'To do', tasks, ...group }];
  const client = new QueryClient({ defaultOptions: { queries: { enabled: false } } });
  render(
    <QueryClientProvider client={client}>
      <Provider store={store}>
        <LocaleProvider>
          <RolesAndPermissionsProvider>
            <TasksKanban groups={groups} collapsedGroups={[]} {...handlers} {...props} />
          </RolesAndPermissionsProvider>
        </LocaleProvider>
      </Provider>
    </QueryClientProvider>,
  );
  await settle();
  return handlers;
}

const LISTED = { id: 't1', nice_id: 'WEB-1', name: 'Roast', task_group: 'g1' };

it.each<[string, TaskRecord, string]>([
  ['a task', LISTED, 'WEB-1Roast'],
  ['a subtask', { ...LISTED, task_group: null, task: 't0' }, 'WEB-1Roast'],
  ['a personal to-do, without its number', { ...LISTED, task_group: null }, 'Roast'],
  ['one without a name', { ...LISTED, name: '' }, 'WEB-1New task'],
  ['subtasks', { ...LISTED, total_subtasks: 5, completed_subtasks: 2 }, 'WEB-1Roast2/5'],
  ['no subtasks', { ...LISTED, total_subtasks: 0, completed_subtasks: 2 }, 'WEB-1Roast'],
])('shows %s', async (_case, task, text) => {
  await openBoard([task]);
  expect(
    screen.getByRole('button', { name: (name) => name.startsWith(task.name || 'New task') }).textContent,
  ).toBe(text);
});

it.each<[string, Partial<TaskRecord>, boolean]>([
  ['marks a date that has passed today', { due_date: '2024-05-02T08:00:00Z' }, true],
  ['not one that is still to come', { due_date: '2024-05-02T16:00:00Z' }, false],
  ['nor that of a completed task', { due_date: '2024-05-02T08:00:00Z', completed: true }, false],
])('%s', async (_case, fields, isMarked) => {
  await openBoard([{ ...LISTED, ...fields, comments: 7 }]);
  const [date, comments] = ['May 2', '7'].map((text) => getComputedStyle(screen.getByText(text)).color);
  expect(date !== comments).toBe(isMarked);
});

it('opens a task, above its parent if it has one, but not before the service knows it', async () => {
  const { onTaskOpen } = await openBoard([
    { ...LISTED, task_group: null, task: 't0' },
    { ...LISTED, id: createTempId(), name: 'Grind' },
  ]);
  fireEvent.click(screen.getByText('Grind'));
  expect(onTaskOpen).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Roast'));
  expect(onTaskOpen).toHaveBeenCalledWith('t1', 't0');
});

it('draws only the tile of a task that changes', async () => {
  const tasks = ['t1', 't2', 't3'].map((id) => ({ ...LISTED, id, labels: [id] }));
  await openBoard(tasks);
  mockDrawTags.mockClear();
  store.dispatch({
    type: 'TASK_UPDATE_SOCKET',
    payload: { taskId: 't2', task: { id: 't2', name: 'Grind' } },
  });
  await settle();
  expect(screen.getByText('Grind')).toBeTruthy();
  expect(mockDrawTags.mock.calls).toEqual([[['t2']]]);
});

it('folds and unfolds a column', async () => {
  const { onTaskGroupCollapse } = await openBoard([LISTED]);
  fireEvent.click(screen.getByRole('button', { name: /^Collapse group/ }));
  expect(onTaskGroupCollapse).toHaveBeenCalledWith('g1');
});

it('shows the head alone of a folded column', async () => {
  const { onTaskGroupExpand } = await openBoard([LISTED], {}, { collapsedGroups: ['g1'] });
  expect(screen.queryByText('Roast')).toBeNull();
  expect(screen.queryByText('Add task')).toBeNull();
  fireEvent.click(within(screen.getByRole('heading')).getByText('To do'));
  expect(onTaskGroupExpand).toHaveBeenCalledWith('g1');
});

it('adds a task with what the column stands for, for those who may', async () => {
  const open = (passProps: object) => ({ component: { name: TASK_CREATE, passProps } });
  registerLayouts({ screens: { [TASK_CREATE]: open } as any, parts: {} });
  const showModal = jest.spyOn(host, 'showModal').mockResolvedValue('form');
  await openBoard([], { defaultTaskProps: { task_group: 'g1' } });
  expect(screen.getByText('There are no tasks here yet.')).toBeTruthy();
  fireEvent.click(screen.getByText('Add task'));
  const [form] = (showModal.mock.calls[0]![0] as any).stack.children;
  expect(form.component.passProps).toMatchObject({ defaultValues: { task_group: 'g1' }, hiddenFields: [] });
  setRole('custom');
  await settle();
  expect(screen.queryByText('Add task')).toBeNull();
});
