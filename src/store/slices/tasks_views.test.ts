import { tasksViews } from './tasks_views';

const stored = tasksViews(undefined, {
  type: 'TASKS_VIEWS_FETCH_SUCCEEDED',
  payload: {
    projectId: 'p1',
    tasksViews: [
      { id: 'a', type: 'project', project_id: 'p1', is_default: true },
      { id: 'b', type: 'project', project_id: 'p2', is_default: true },
      { id: 'c', type: 'project', project_id: 'p1' },
      { id: 'd', type: 'myTasks', is_default: true },
      { id: 'e', type: 'myTasks' },
    ],
  },
});

it.each([
  ['another view of the project', 'c', { is_default: true }, ['b', 'c', 'd']],
  ['another view without a project', 'e', { is_default: true }, ['a', 'b', 'e']],
  ['a change of something else', 'c', { name: 'Mine' }, ['a', 'b', 'd']],
  ['a view that is not stored', 'x', { is_default: true }, ['a', 'b', 'd']],
])('one default for each screen: %s', (_case, tasksViewId, tasksViewProps, defaults) => {
  const { items } = tasksViews(stored, {
    type: 'TASKS_VIEW_UPDATE_REQUESTED',
    payload: { tasksViewId, tasksViewProps },
  });
  expect(items.filter((view) => view.is_default).map(({ id }) => id)).toEqual(defaults);
});

it('keeps the fetch states of the team and of each project apart', () => {
  const state = tasksViews(stored, { type: 'TASKS_VIEWS_FETCH_REQUESTED', payload: {} });
  expect(state.fetchInfo).toMatchObject({
    team: { all: { loading: true } },
    project: { p1: { fetched: true, loading: false } },
  });
});
