import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService, RequestError } from '@/core/request';
import { root } from '@/frame/root_worker';
import { dispatchPromise, startWorkers, store } from '@/store';

const mockFamilies: string[] = [];
jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError() {} }));
jest.mock('@/store', () => ({
  ...jest.requireActual('@/store'),
  announceWorker(type: string) {
    mockFamilies.push(type);
    jest.requireActual('@/store').announceWorker(type);
  },
}));

type Answer = (data: unknown) => void;

/** Requests that wait for an answer, by method and address. */
const waiting = new Map<string, { answer: Answer; refuse: (status: number) => void }>();
const sent: string[] = [];

startWorkers(root);

const settle = async () => {
  for (let turn = 0; turn < 5; turn += 1) await new Promise((resolve) => setTimeout(resolve));
};
const request = (type: string, payload: object) =>
  dispatchPromise({ type: `${type}_REQUESTED`, payload }).catch(() => 'refused');
const fetched = (type: string, payload: object) =>
  store.dispatch({ type: `${type}_FETCH_SUCCEEDED`, payload });
const getTask = () => store.getState().tasks.items.find(({ id }) => id === 't1')!;

async function answer(route: string, data: unknown) {
  waiting.get(route)!.answer({ data });
  await settle();
}

async function refuse(route: string, status = 403) {
  waiting.get(route)!.refuse(status);
  await settle();
}

beforeEach(() => {
  waiting.clear();
  sent.length = 0;
  jest.mocked(AjaxService).mockImplementation(({ method, url }) => {
    const route = `${method} ${url}`;
    sent.push(route);
    return new Promise((resolve, reject) =>
      waiting.set(route, {
        answer: resolve as Answer,
        refuse: (status) => reject(new RequestError('no', status ? { status, response: { status } } : {})),
      }),
    );
  });

  store.dispatch({ type: 'TEAM_CHANGE' });
  const own = { project: 'p1', labels: ['l1'], assignees: ['u1'], hidden: ['client'] };
  fetched('CURRENT_USER', { user: { id: 'me', name: 'Mara' } });
  fetched('USERS', { users: [{ id: 'u1', name: 'Ana', labels: ['l1'] }] });
  fetched('TEAM', { team: { id: 'team', url: 'acme', name: 'Acme', members: ['me', 'u1'] } });
  fetched('PROJECTS', { projects: [{ id: 'p1', name: 'Plan', members: ['u1'], subteam: 's1' }] });
  fetched('SUBTEAMS', { subteams: [{ id: 's1', name: 'North', members: ['u1'] }] });
  fetched('TASK_GROUPS', { projectId: 'p1', taskGroups: [{ id: 'g1', name: 'To do', ...own }] });
  fetched('MILESTONES', { projectId: 'p1', milestones: [{ id: 'm1', name: 'Launch', ...own }] });
  fetched('TASKS', {
    projectId: 'p1',
    tasks: [
      {
        id: 't1',
        name: 'Photos',
        task_group: 'g1',
        rule: 'r1',
        checklists: ['c1'],
        documents: ['d1'],
        ...own,
      },
      { id: 't2', name: 'Texts', task_group: 'g1', dependency: 't1', ...own },
    ],
  });
  fetched('FILES', { projectId: 'p1', files: [{ id: 'f1', name: 'a.png', task: 't1', ...own }] });
  fetched('DOCS', { projectId: 'p1', docs: [{ id: 'd1', name: 'Notes', ...own }] });
  fetched('FOLDERS', { projectId: 'p1', folders: [{ id: 'o1', name: 'Old', project: 'p1' }] });
  fetched('EMBEDS', { projectId: 'p1', embeds: [{ id: 'e1', name: 'Map', project: 'p1' }] });
  fetched('DISCUSSIONS', {
    discussions: [{ id: 'h1', name: 'Chat', members: [{ id: 'me' }], muted_for: [] }],
  });
  fetched('MESSAGES', { chat: 'h1', messages: [{ id: 'b1', text: 'Hello', chat: 'h1', author: 'me' }] });
  fetched('CHECKLIST', { checklist: { id: 'c1', name: 'Steps', items: [{ id: 'i1', name: 'One' }] } });
  fetched('RECURSION_RULE', { rule: { id: 'r1', source_task: 't1' } });
});

/** What each change takes of this is up to its family: they all give a kind's fields the same names. */
const everything = {
  ...Object.fromEntries(
    Object.entries({
      ...{ task: 't1', project: 'p1', milestone: 'm1', taskGroup: 'g1', sourceTaskGroup: 'g1', file: 'f1' },
      ...{
        doc: 'd1',
        folder: 'o1',
        embed: 'e1',
        discussion: 'h1',
        message: 'b1',
        checklist: 'c1',
        user: 'u1',
      },
      ...{ subteam: 's1', rule: 'r1', checklistItem: 'i1', association: 't1', field: 'x1' },
    }).flatMap(([kind, id]) => [
      [`${kind}Id`, id],
      [`${kind}Props`, { name: 'New' }],
    ]),
  ),
  updatePairs: [{ id: 't1', props: { name: 'New' }, assignees: ['me'], labels: ['l2'] }],
  updateProps: [],
  checklistItems: [{ id: 'temp-i2', name: 'Two' }],
  taskIds: ['t1'],
  task_ids: ['t1'],
  tasks: ['t1'],
  fileIds: ['f1'],
  assignees: ['u1', 'me'],
  labels: ['l1', 'l2'],
  users: ['me'],
  members: ['me'],
  roles: ['regular'],
  association: 'task',
  association_id: 't1',
  value: 5,
  teamProps: { name: 'New' },
  completed: true,
  archived: true,
  visible: false,
  reaction: 'star',
};

/** The records alone: a list may have been marked to be asked for again. */
const getRecords = () =>
  Object.entries(store.getState()).map(([name, slice]: [string, any]) => [name, slice.items ?? slice]);

it('takes back each change that the service refuses', async () => {
  // Reads, new records, and what stays as the user has it: settings of a view, seen messages, open panels.
  const others =
    /_FETCH|_CREATE_|^GET_|^(AUTH|SIDEBAR|FLYOUT|TEAMCHAT|USER_STATE|USER_DETAILED|TASKS_VIEW_UPDATE|MESSAGES?_(SEE|HEAR|SEND))/;
  const changed: string[] = [];
  for (const type of mockFamilies.filter((name) => !others.test(name))) {
    const before = getRecords();
    const outcome = dispatchPromise({ type, payload: everything }).catch(() => 'refused');
    if (JSON.stringify(getRecords()) !== JSON.stringify(before)) changed.push(type);
    await settle();
    waiting.forEach(({ refuse: end }) => end(500));
    await outcome;
    expect([type, ...getRecords()]).toEqual([type, ...before]);
  }
  expect(changed.length).toBeGreaterThan(35);
});

it('reads again what a refused change was about, without a second alert', async () => {
  const alerts: string[] = [];
  subscribeToAlerts(({ text }) => alerts.push(text));
  void request('TASK_MOVE', { taskId: 't1', moveProps: { type: 'milestone', id: 'm1' } });
  await refuse('post tasks/t1/moveOrder/v2');
  await answer('get tasks/t1', { id: 't1', name: 'Photos and clips' });
  expect(getTask().name).toBe('Photos and clips');

  void request('TASK_REMOVE', { taskId: 't1' });
  await refuse('delete tasks/t1', 404);
  await refuse('get tasks/t1', 404);
  expect(getTask()).toEqual({ id: 't1', error: true, refused: true });
  expect(alerts).toHaveLength(2);
});

it('leaves a newer change of the same record alone', async () => {
  void request('TASK_UPDATE', { taskId: 't1', taskProps: { name: 'First' } });
  void request('TASK_ASSIGN', { taskId: 't1', assignees: ['me'] });
  await refuse('put tasks/t1');
  expect(getTask()).toMatchObject({ name: 'Photos', assignees: ['u1', 'me'] });
  expect(sent).not.toContain('get tasks/t1');

  await answer('put tasks/t1/assignees', {});
  expect(sent).toContain('get tasks/t1');
  void request('TASK_UPDATE', { taskId: 't1', taskProps: { story_points: 3 } });
  await answer('get tasks/t1', { id: 't1', name: 'Photos' });
  expect(getTask()).toMatchObject({ story_points: 3, assignees: ['u1', 'me'] });
});

it('keeps what a colleague changes while a record is read again', async () => {
  void request('TASK_UPDATE', { taskId: 't1', taskProps: { name: 'Pictures' } });
  await settle();
  await refuse('put tasks/t1');
  store.dispatch({ type: 'TASK_UPDATE_SOCKET', payload: { taskId: 't1', task: { name: 'Film' } } });
  await answer('get tasks/t1', { id: 't1', name: 'Photos' });
  expect(getTask().name).toBe('Film');
});

it.each([
  ['there is a connection', 0],
  ['the service is well again', 502],
])('reads nothing until %s', async (_when, status) => {
  void request('TASK_UPDATE', { taskId: 't1', taskProps: { name: 'Offline' } });
  await refuse('put tasks/t1', status);
  await refuse('get tasks/t1', status);
  expect(getTask().name).toBe('Photos');
  expect(sent).toHaveLength(2);
  store.dispatch({ type: 'CONNECTION_RESTORED' });
  await answer('get tasks/t1', { id: 't1', name: 'Arrived after all' });
  expect(getTask().name).toBe('Arrived after all');
});

it('lets the lists of a bulk change be asked for again, not each record', async () => {
  const isFetched = () => store.getState().tasks.fetchInfo.project!.p1!.fetched;
  expect(isFetched()).toBe(true);
  void request('TASKS_COMPLETE', { taskIds: ['t1', 't2'], completed: true });
  await refuse('post tasks/complete');
  expect(getTask().completed).toBeUndefined();
  expect(isFetched()).toBe(false);
  expect(sent).toEqual(['post tasks/complete']);
});

it('sends a change of a new record when the service knows it', async () => {
  const create = (id: string, name: string) => request('TASK_CREATE', { task: { id, name, project: 'p1' } });
  void create('temp-1', 'Buy milk');
  void request('TASK_UPDATE', { taskId: 'temp-1', taskProps: { name: 'Buy oat milk' } });
  await settle();
  expect(sent).toEqual(['post tasks']);

  await answer('post tasks', { id: 't9', name: 'Buy milk' });
  expect(sent).toEqual(['post tasks', 'put tasks/t9']);
  expect(store.getState().tasks.items.at(-1)).toMatchObject({ id: 't9', name: 'Buy oat milk' });

  void create('temp-2', 'Buy bread');
  const change = request('TASK_UPDATE', { taskId: 'temp-2', taskProps: { name: 'Buy rolls' } });
  await refuse('post tasks');
  expect(await change).toBe('refused');
  expect(sent).toHaveLength(3);
});
