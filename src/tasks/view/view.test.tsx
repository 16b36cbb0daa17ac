import { act, render } from '@testing-library/react';
import { useContext, useEffect } from 'react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { startWorkers, store } from '@/store';
import type { TasksViewRecord } from '@/store/records';
import { useTasksViewsReady } from './auto_save';
import { createDefaultViewConfig } from './config';
import { TasksViewContext, type TasksViewContextValue } from './context';
import { TasksViewProvider, type TasksViewProviderProps } from './provider';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);
jest.useFakeTimers();

/** The store tells of its changes in bursts. */
const settle = () => jest.advanceTimersByTimeAsync(200);

/** The saved views on the service. */
let saved: TasksViewRecord[];
/** Holds the answers to creations back until it is called. */
let answerCreations: (() => void) | undefined;
const getWrites = () =>
  service.mock.calls.flatMap(([{ method, data }]) =>
    !data ? [] : [[method, (data as TasksViewRecord).config]],
  );

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(); // failures are logged
  saved = [];
  answerCreations = undefined;
  service.mockReset();
  service.mockImplementation(async ({ method, data }) => {
    if (!data) return { data: { items: saved, hasMore: false } };
    if (method === 'post' && answerCreations)
      await new Promise<void>((resolve) => (answerCreations = resolve));
    return { data: { ...(data as object), id: 'v1' } };
  });
  act(() => void store.dispatch({ type: 'RESET_STORE' }));
});

let view: TasksViewContextValue;
function Reader() {
  const value = useContext(TasksViewContext);
  useEffect(() => {
    view = value;
  });
  return null;
}
function Screen(props: Partial<TasksViewProviderProps>) {
  return (
    useTasksViewsReady(props.projectId) && (
      <TasksViewProvider type="myTasks" screenType="team" autoSaveEnabled {...props}>
        <Reader />
      </TasksViewProvider>
    )
  );
}
async function open(props?: Partial<TasksViewProviderProps>) {
  const screen = render(
    <Provider store={store}>
      <Screen {...props} />
    </Provider>,
  );
  await act(settle);
  return screen;
}
const change = (work: () => void) =>
  act(async () => {
    work();
    await settle();
  });

const autoSaved = (config: object): TasksViewRecord => ({
  id: 'v1',
  type: 'myTasks',
  is_auto_save: true,
  config: { ...createDefaultViewConfig('myTasks'), ...config },
});

it('creates one view to save in, and sends what was changed meanwhile when that has its id', async () => {
  answerCreations = () => {};
  const screen = await open();
  await change(() => view.setConfigItem('groupBy', 'labels'));
  await change(() => view.setFilterItem('user', ['u1']));
  expect(getWrites()).toEqual([['post', createDefaultViewConfig('myTasks')]]);

  // The other screen of the same scope opens with what this one had.
  screen.unmount();
  await open();
  expect(view.config).toMatchObject({ groupBy: 'labels', filter: { user: ['u1'] } });

  await change(() => answerCreations!());
  expect(getWrites().slice(1)).toEqual([
    ['put', expect.objectContaining({ groupBy: 'labels', filter: { user: ['u1'] } })],
  ]);
});

it('starts as it was left, without the search, and writes nothing until something changes here', async () => {
  saved = [autoSaved({ groupBy: 'project', filter: { term: 'beans', label: ['l1'] } })];
  await open();
  expect(view.configGroupBy).toBe('project');
  expect(view.filter).toEqual({ label: ['l1'] });

  // Another device changes the view: to write back what is here would undo that, and so on for ever.
  const tasksView = autoSaved({ groupBy: 'assignees' });
  await change(
    () =>
      void store.dispatch({ type: 'TASKS_VIEW_UPDATE_SOCKET', payload: { tasksViewId: 'v1', tasksView } }),
  );
  await change(() => view.setFilterItem('term', 'milk'));
  expect(view.configGroupBy).toBe('project');
  expect(view.hasAppliedFilters).toBe(true);
  expect(getWrites()).toEqual([]);

  await change(() => view.resetFilter());
  expect(view.filter).toEqual({});
  expect(getWrites()).toEqual([['put', expect.objectContaining({ groupBy: 'project', filter: {} })]]);
});

it('creates nothing while it is unknown what the service has, and goes on with that once it is known', async () => {
  service.mockRejectedValueOnce(new Error('Offline'));
  saved = [autoSaved({ groupBy: 'project' })];
  await open();
  await change(() => view.setConfigItem('showCompleted', true));
  expect(getWrites()).toEqual([]);

  await change(() => void store.dispatch({ type: 'CONNECTION_RESTORED' }));
  expect(view.config.showCompleted).toBe(true);
  await change(() => view.setConfigItem('groupBy', 'labels'));
  expect(getWrites()).toEqual([['put', expect.objectContaining({ groupBy: 'labels', showCompleted: true })]]);
});

it("keeps a project's view apart, which shows completed tasks by status", async () => {
  saved = [{ ...autoSaved({}), type: 'project', project_id: 'other' }];
  await open({ type: 'project', projectId: 'p1' });
  expect(view.configGroupBy).toBe('taskGroup');
  expect(view.config.showCompleted).toBe(true);
  expect(service.mock.calls[1]![0]).toMatchObject({
    method: 'post',
    data: { type: 'project', project_id: 'p1' },
  });
});

it('filters the tasks of the screen, also by the fields of their projects', async () => {
  await open();
  const field = { id: 'f1', type: 'dropdown' } as const;
  const tasks = [
    { id: 't1', name: 'Beans', project: 'p1' },
    { id: 't2', name: 'Milk', project: 'p2' },
    { id: 't3', name: 'More beans', task: 't1' },
  ];
  await change(() => {
    view.setScreenTasks(tasks);
    view.setScreenProjects([{ id: 'p1', fields: [{ id: 'f1', value: 'Big' }] }]);
  });
  const getShown = () => view.getFilteredTasks().map(({ id }) => id);
  expect(view.getFilteredTasks()).toBe(tasks);

  await change(() => view.setFilterItem('fields', 'Big', field));
  expect(getShown()).toEqual(['t1', 't3']);
  await change(() => view.addFilterIgnoreTask('t2'));
  expect(getShown()).toEqual(['t1', 't2', 't3']);
  await change(() => view.setFilterItem('fields', null, field));
  expect(view.hasAppliedFilters).toBe(false);
  await change(() => view.setFilterItem('term', 'MORE'));
  expect(getShown()).toEqual(['t3']);
});

it('leaves out the conditions that only another screen with the same view offers', async () => {
  saved = [autoSaved({ filter: { user: ['ana'], label: ['l1'] } })];
  await open({ screenType: 'user' });
  expect(view.filter).toEqual({ label: ['l1'] });
  await change(() => view.resetFilter());
  expect(view.hasAppliedFilters).toBe(false);
  expect(getWrites()).toEqual([['put', expect.objectContaining({ filter: { user: ['ana'] } })]]);
});

it('knows whether the screen looks as a saved view does', async () => {
  const config = { ...createDefaultViewConfig('myTasks'), groupBy: 'labels', showArchived: true } as const;
  saved = [{ id: 'named', type: 'myTasks', name: 'Tags', config }];
  await open();
  expect([view.hasChanges, view.matchingViews]).toEqual([false, []]);
  await change(() => view.setConfigItem('groupBy', 'labels'));
  expect([view.hasChanges, view.matchingViews]).toEqual([true, []]);
  await change(() => view.setSelectedViewId('named'));
  expect([view.hasChanges, view.matchingViews]).toEqual([false, ['named']]);
  await change(() => view.setConfigItem('viewType', 'table'));
  expect(view.configGroupBy).toBe('milestone');
  await change(() => view.setConfigItem('viewType', 'kanban'));
  expect(view.configGroupBy).toBe('dueDate');
});

it('starts anew with another workspace, and leaves its saved view as it is', async () => {
  saved = [autoSaved({ viewType: 'board', showCompleted: true })];
  await open();
  saved = [autoSaved({ viewType: 'list' })];
  service.mockClear();
  await change(() => void store.dispatch({ type: 'TEAM_CHANGE' }));
  await change(() => view.setConfigItem('showArchived', true));
  const written = expect.objectContaining({ viewType: 'list', showArchived: true, showCompleted: false });
  expect(getWrites()).toEqual([['put', written]]);
  expect(view.config.viewType).toBe('list');
});
