import { act, render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { startWorkers, store } from '@/store';
import { MilestonesFetcher, ProjectTasksFetcher, TaskGroupsFetcher, UserTasksFetcher } from './fetchers';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);
jest.useFakeTimers();

/** The store tells of its changes in bursts. */
const settle = () => jest.advanceTimersByTimeAsync(200);

const dispatch = (type: string, payload?: object) =>
  act(async () => {
    store.dispatch({ type, payload });
    await settle();
  });
async function draw(element: ReactNode) {
  const screen = render(<Provider store={store}>{element}</Provider>);
  await act(settle);
  return screen;
}
const getRequests = () =>
  service.mock.calls.map(([{ url, params }]) => {
    const {
      offset: _offset,
      limit: _limit,
      ...query
    } = Object.fromEntries(Object.entries(params ?? {}).filter(([, value]) => value !== undefined));
    return [url, query];
  });

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(); // failures are logged
  service.mockReset();
  service.mockImplementation(async ({ url }) => ({ data: { [url]: [], items: [], hasMore: false } }));
  await dispatch('RESET_STORE');
  for (const id of ['p1', 'p2', 'old']) {
    await dispatch('PROJECT_ADD_SOCKET', { project: { id, name: id, archived: id === 'old' } });
  }
});

it('asks once for the tasks of many projects, also when two screens want them', async () => {
  const fetcher = <ProjectTasksFetcher key="both" projectIds={['p1', 'p2']} />;
  const { rerender } = await draw([fetcher, <ProjectTasksFetcher key="one" projectId="p1" />]);
  const open = { project_ids: 'p1,p2', include_subtasks: true, order: 'dueDate:ASC' };
  expect(getRequests()).toEqual([['tasks', open]]);

  rerender(
    <Provider store={store}>
      <ProjectTasksFetcher projectId="p1" completed withTaskGroups />
    </Provider>,
  );
  await act(settle);
  expect(getRequests().slice(1)).toEqual(
    expect.arrayContaining([
      ['tasks', { project_id: 'p1', include_subtasks: true, completed: true }],
      ['task_groups', { project_ids: 'p1' }],
    ]),
  );
  expect(service).toHaveBeenCalledTimes(3);
});

it.each([
  ['statuses', TaskGroupsFetcher],
  ['lists', MilestonesFetcher],
])(
  'asks for the %s of active projects, again after a failure when the connection is back',
  async (_, Fetcher) => {
    service.mockRejectedValueOnce(new Error('Offline'));
    await draw(<Fetcher projectIds={['p1', 'old']} />);
    await dispatch('ANYTHING');
    expect(getRequests()).toMatchObject([[expect.anything(), { project_ids: 'p1' }]]);

    await dispatch('CONNECTION_RESTORED');
    await dispatch('PROJECT_UPDATE_SOCKET', { projectId: 'old', project: { archived: false } });
    expect(getRequests().slice(1)).toMatchObject([
      [expect.anything(), { project_ids: 'p1' }],
      [expect.anything(), { project_ids: 'old' }],
    ]);
  },
);

it("fetches a member's open tasks, then the completed ones, and tells when all are there", async () => {
  const loaded = jest.fn();
  await draw([
    <UserTasksFetcher key="1" userId="u1" completed onLoad={loaded} />,
    <UserTasksFetcher key="2" userId="u1" />,
    <UserTasksFetcher key="3" userId="u2" enabled={false} />,
  ]);
  expect(getRequests()).toMatchObject([
    ['tasks', { member_id: 'u1', include_subtasks: true }],
    ['tasks', { completed_by: 'u1', completed: true }],
  ]);
  expect(loaded).toHaveBeenLastCalledWith('u1');
});
