import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { root } from '@/frame/root_worker';
import { registerLayouts } from '@/navigation/layouts';
import { AjaxService } from '@/core/request';
import { SUBTASK_SINGLE, TASK_SINGLE } from '@/navigation/screens';
import { host } from '@/navigation';
import { createProject, fetchProjects } from '@/domain/projects/actions';
import { startWorkers, store } from '@/store';
import { AllTasksScreen } from './all_tasks_screen';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('react-i18next', () => {
  const t = (key: string) => key.split(/[:.]/).at(-1);
  return { useTranslation: () => ({ t }) };
});
const service = jest.mocked(AjaxService);
startWorkers(root);
jest.useFakeTimers();
// The board draws the columns that the window has room for, and jsdom measures none.
Object.defineProperty(document.documentElement, 'clientWidth', { value: 390 });
Object.defineProperty(document.documentElement, 'clientHeight', { value: 844 });
window.dispatchEvent(new Event('resize'));

let answers: Record<string, object | undefined>;
const settle = () => act(() => jest.advanceTimersByTimeAsync(500));

async function open(groupBy: string, filter = {}) {
  const config = { viewType: 'kanban', groupBy, filter };
  const view = { id: 'v1', type: 'myTasks', is_auto_save: true, config };
  answers.tasks_layouts = { items: [view] };
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Provider store={store}>
        <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
          <AllTasksScreen componentId="all" />
        </SafeAreaInsetsContext>
      </Provider>
    </QueryClientProvider>,
  );
  await settle(); // its views are there
  await settle();
}

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(); // failures are logged
  answers = { task_groups: { items: [] }, milestones: { items: [] }, tasks: { tasks: [] } };
  service.mockImplementation(async ({ url }) => {
    if (!answers[url]) throw new Error(`No ${url}`);
    return { data: answers[url] };
  });
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'PROJECT_ADD_SOCKET', payload: { project: { id: 'p1', name: 'Roastery' } } });
  await settle();
});

it('shows the statuses of its projects alone, and opens a subtask above its parent', async () => {
  const opened: unknown[] = [];
  const show = (name: string) => (props: object) => ({ component: { name, passProps: props } });
  const screens: any = { [TASK_SINGLE]: show(TASK_SINGLE), [SUBTASK_SINGLE]: show(SUBTASK_SINGLE) };
  registerLayouts({ screens, parts: {} });
  jest.spyOn(host, 'push').mockImplementation(async (on, { component }) => {
    opened.push([on, component.name, component.passProps?.taskId]);
    return 'parentScreen';
  });
  answers.task_groups = {
    items: [
      { id: 'g1', name: 'To do', project: 'p1' },
      { id: 'g2', name: 'Dropped', project: 'p1', archived: true },
      { id: 'g3', name: 'Elsewhere', project: 'p2' },
    ],
  };
  answers.tasks = {
    tasks: [
      { id: 't1', name: 'Roast', project: 'p1', task_group: 'g1', order: 1 },
      { id: 't2', name: 'Grind', task: 't1', order: 1 },
    ],
  };
  await open('taskGroup');
  expect(screen.getByText('To do')).toBeTruthy();
  expect(screen.queryByText(/Dropped|Elsewhere/)).toBeNull();

  fireEvent.click(screen.getByText('Grind'));
  await settle();
  expect(opened).toEqual([
    ['all', TASK_SINGLE, 't1'],
    ['parentScreen', SUBTASK_SINGLE, 't2'],
  ]);
});

it('says when the tasks could not be loaded, and tries again', async () => {
  answers.tasks = undefined;
  await open('project');
  expect(screen.queryByText('Roastery')).toBeNull();
  answers.tasks = { tasks: [{ id: 't1', name: 'Roast', project: 'p1', task_group: 'g1' }] };
  fireEvent.click(screen.getByText('Try again'));
  await settle();
  expect(screen.getByText('Roastery')).toBeTruthy();
  expect(screen.getByText('Roast')).toBeTruthy();
});

it('goes on filtering by a field for as long as the user sees it', async () => {
  answers.tasks = { tasks: [{ id: 't1', name: 'Roast', project: 'p1', task_group: 'g1' }] };
  const field = { id: 'f1', name: 'Channel', type: 'dropdown', associations: ['task'], hidden: [] };
  await open('project', { fields: { f1: { ...field, value: 'Wholesale' } } });
  expect(screen.queryByText('Roast')).toBeNull();
  store.dispatch({ type: 'CUSTOM_FIELDS_FETCH_SUCCEEDED', payload: { customFields: [field] } });
  await settle();
  expect(screen.queryByText('Roast')).toBeNull();
  store.dispatch({ type: 'CUSTOM_FIELD_REMOVE_SOCKET', payload: { customFieldId: 'f1' } });
  await settle();
  expect(screen.getByText('Roast')).toBeTruthy();
});

it('never shows tasks without their list while that is on its way', async () => {
  answers.tasks = { tasks: [{ id: 't1', name: 'Roast', project: 'p1', task_group: 'g1', milestone: 'm1' }] };
  let answer: (response: { data: object }) => void;
  const answerAll = service.getMockImplementation()!;
  service.mockImplementation((request) =>
    request.url === 'milestones' ? new Promise<any>((resolve) => (answer = resolve)) : answerAll(request),
  );
  await open('milestone');
  answer!({ data: { items: [{ id: 'm1', name: 'Tasting', project: 'p1', is_list: true }] } });
  await act(() => jest.advanceTimersByTimeAsync(10)); // the screen hears of it in a moment
  fireEvent.click(screen.getByRole('button', { name: 'Show as list' }));
  expect(screen.queryByText('No List')).toBeNull();
  await settle();
  expect(screen.getByText('Tasting')).toBeTruthy();
});

it('names no list that has been hidden from the user', async () => {
  const user = { id: 'me', role: 'client' };
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user } });
  answers.milestones = { items: [{ id: 'm1', name: 'Tasting', project: 'p1', is_list: true }] };
  answers.tasks = { tasks: [{ id: 't1', name: 'Roast', project: 'p1', task_group: 'g1', milestone: 'm1' }] };
  await open('milestone');
  expect(screen.getAllByText('Tasting').length).toBeGreaterThan(1); // the column, and on the tile
  const milestone = { id: 'm1', hidden: ['client'] };
  store.dispatch({ type: 'MILESTONE_UPDATE_SOCKET', payload: { milestoneId: 'm1', milestone } });
  await settle();
  expect(screen.queryAllByText('Tasting')).toEqual([]);
  expect(screen.getByText('Roast')).toBeTruthy();
});

it('doesn’t say that there are no projects when they could not be loaded', async () => {
  store.dispatch({ type: 'TEAM_CHANGE' });
  await fetchProjects(false).catch(() => undefined);
  await open('project');
  expect(screen.getByText('The projects could not be loaded.')).toBeTruthy();
  answers.projects = { projects: [] };
  fireEvent.click(screen.getByText('Try again'));
  await settle();
  expect(screen.getByText('There are no projects in this workspace.')).toBeTruthy();
});

it('shows completed and archived tasks only where they are asked for', async () => {
  const place = { project: 'p1', task_group: 'g1' };
  answers.tasks = {
    tasks: [
      { ...place, id: 't1', name: 'Roast' },
      { ...place, id: 't2', name: 'Grind', completed: true },
      { ...place, id: 't3', name: 'Pack', archived: true },
    ],
  };
  await open('project');
  const getNames = () => ['Roast', 'Grind', 'Pack'].filter((name) => screen.queryByText(name));
  expect(getNames()).toEqual(['Roast']);
  for (const [entry, names] of [
    ['Show Completed', ['Roast', 'Grind']],
    ['Show Archived', ['Roast', 'Grind', 'Pack']],
  ] as const) {
    fireEvent.click(screen.getByLabelText('Filter'));
    fireEvent.click(screen.getByText(entry));
    await settle();
    expect(getNames()).toEqual(names);
  }
});

it('leaves out what is of archived projects, also when it is known from My Work', async () => {
  jest.setSystemTime(new Date('2026-03-11T12:00:00Z'));
  const due_date = '2026-03-11T18:30:00.000Z';
  const work = { name: 'Roast', due_date, project: 'p2', task_group: 'g2', project_archived: true };
  answers.tasks = {
    tasks: [
      { id: 't1', name: 'Pack', due_date, project: 'p1', task_group: 'g1' },
      { id: 't2', ...work },
      { id: 't3', ...work, completed: true },
    ],
  };
  await open('dueDate');
  fireEvent.click(screen.getByLabelText('Filter'));
  fireEvent.click(screen.getByText('Show Completed'));
  await settle();
  expect(screen.getByText('Pack')).toBeTruthy();
  expect(screen.queryByText('Roast')).toBeNull();
});

it('opens at once with what is held after a long break, while all is read again', async () => {
  answers.tasks = { tasks: [{ id: 't1', name: 'Roast', project: 'p1', task_group: 'g1' }] };
  await open('project');
  cleanup();
  service.mockImplementation(() => new Promise(() => {}));
  act(() => store.dispatch({ type: 'MARK_ALL_FOR_REFETCH' }));
  await open('project');
  expect(screen.getByText('Roast')).toBeTruthy();
});

it('asks for nothing of a project that the service is still making', async () => {
  await open('status');
  service.mockClear().mockImplementation(() => new Promise(() => {}));
  act(() => void createProject({ name: 'Kiosk' }));
  await settle();
  expect(service.mock.calls.map(([{ method, url }]) => `${method} ${url}`)).toEqual(['post projects']);
});

it('shows a task as overdue soon after it was due, also at half past', async () => {
  jest.setSystemTime(new Date('2026-03-11T18:29:50Z'));
  const task = { name: 'Roast', project: 'p1', task_group: 'g1', due_date: '2026-03-11T18:30:00.000Z' };
  answers.tasks = { tasks: [{ id: 't1', ...task }] };
  await open('dueDate');
  expect(screen.queryByText('Overdue')).toBeNull();
  expect(screen.getByText('Due Today')).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(screen.getByText('Overdue')).toBeTruthy();
});
