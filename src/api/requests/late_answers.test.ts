import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService, RequestError } from '@/core/request';
import { createTempId } from '@/core/utils';
import { root } from '@/frame/root_worker';
import { dispatchPromise, startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError() {} }));

startWorkers(root);

/** Requests that wait for an answer, by method and address. */
const waiting = new Map<string, { resolve: (answer: any) => void; reject: (error: Error) => void }>();
const OLD = { id: 't1', name: 'Old', project: 'p1' };

const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
const ask = (type: string, payload: object) =>
  dispatchPromise({ type: `${type}_REQUESTED`, payload }).catch(() => {});
const tell = (type: string, payload: object) => store.dispatch({ type: `${type}_SOCKET`, payload });
const rename = (name: string) => ({ taskId: 't1', taskProps: { name } });
const getTask = () => store.getState().tasks.items.find(({ id }) => id === 't1');

beforeEach(() => {
  waiting.clear();
  store.dispatch({ type: 'TEAM_CHANGE' });
  jest
    .mocked(AjaxService)
    .mockImplementation(
      ({ method, url }) =>
        new Promise((resolve, reject) => waiting.set(`${method} ${url}`, { resolve, reject })),
    );
});

async function answerList() {
  waiting.get('get tasks')!.resolve({ data: { tasks: [OLD], items: [OLD], hasMore: false } });
  await settle();
}

it.each<[string, () => unknown, object]>([
  ['a change', () => tell('TASK_UPDATE', { taskId: 't1', task: { name: 'New' } }), { name: 'New' }],
  [
    'a removal, also when others are added,',
    () => {
      tell('TASK_REMOVE', { taskId: 't1' });
      tell('TASK_ADD', { task: { id: 't2', name: 'Other', project: 'p1' } });
    },
    { removed: true },
  ],
  [
    'a removal that was taken back',
    () => {
      tell('TASK_REMOVE', { taskId: 't1' });
      tell('TASK_ADD', { task: { ...OLD } });
    },
    { name: 'Old' },
  ],
  [
    'what a record gets',
    () => {
      tell('CHECKLIST_ADD', { taskId: 't1', checklist: { id: 'l1' } });
      tell('RECURSION_RULE_ADD', { rule: { id: 'r1', source_task: 't1' } });
      tell('FILE_ADD', { fileId: 'f1', file: { id: 'f1', task: 't1' } });
    },
    { checklists: ['l1'], rule: 'r1', attachments: [{ id: 'f1' }] },
  ],
  [
    'what a record gets and loses again',
    () => {
      tell('CHECKLIST_ADD', { taskId: 't1', checklist: { id: 'l1' } });
      tell('CHECKLIST_REMOVE', { checklistId: 'l1' });
    },
    { checklists: [] },
  ],
])('keeps %s that overtakes a list', async (_case, happen, expected) => {
  void ask('TASKS_FETCH', { projectId: 'p1' });
  happen();
  await answerList();
  expect(getTask() ?? { removed: true }).toMatchObject(expected);

  // Who asks later gets what the service holds by then.
  void ask('TASKS_FETCH', { projectId: 'p1' });
  await answerList();
  expect(getTask()).toMatchObject({ name: 'Old' });
});

it('keeps what is changed, deleted and seen in a chat while its messages are on their way', async () => {
  void ask('MESSAGES_FETCH', { chat_id: 'c1' });
  tell('MESSAGE_UPDATE', { messageId: 'm1', message: { id: 'm1', text: 'New' } });
  tell('MESSAGE_REMOVE', { messageId: 'm2' });
  tell('MESSAGE_ADD', { message: { id: 'm3', chat: 'c1', text: 'Next' } });
  tell('MESSAGES_SEE', { messageIds: ['m1'], userId: 'u1' });
  const messages = ['m1', 'm2'].map((id) => ({ id, chat: 'c1', text: 'Old' }));
  waiting.get('get messages')!.resolve({ data: { messages, items: messages, has_more: false } });
  await settle();
  const { items } = store.getState().messages;
  expect(items).toMatchObject([{ text: 'New', seen_by: ['u1'] }, { is_deleted: true }, { id: 'm3' }]);
});

it('keeps an entry of a checklist away that was deleted while the checklist was on its way', async () => {
  void ask('CHECKLIST_FETCH', { checklistId: 'l1' });
  tell('CHECKLIST_ITEM_REMOVE', { checklistId: 'l1', checklistItemId: 'a' });
  tell('CHECKLIST_ITEMS_ADD', { checklistId: 'l1', checklistItems: [{ id: 'b' }] });
  waiting.get('get checklists/l1')!.resolve({ data: { id: 'l1', items: [{ id: 'a' }, { id: 'b' }] } });
  await settle();
  expect(store.getState().checklists.items).toMatchObject([{ items: [{ id: 'b' }] }]);
});

it('keeps an entry that a colleague adds to a checklist while the checklist is on its way', async () => {
  void ask('CHECKLIST_FETCH', { checklistId: 'l1' });
  tell('CHECKLIST_ITEMS_ADD', { checklistId: 'l1', checklistItems: [{ id: 'b' }, { id: 'c' }] });
  tell('CHECKLIST_ITEM_REMOVE', { checklistId: 'l1', checklistItemId: 'c' });
  waiting.get('get checklists/l1')!.resolve({ data: { id: 'l1', items: [{ id: 'a' }] } });
  await settle();
  expect(store.getState().checklists.items).toMatchObject([{ items: [{ id: 'a' }, { id: 'b' }] }]);
});

it('lists a new entry of a checklist once, whatever else was on its way', async () => {
  store.dispatch({ type: 'CHECKLIST_FETCH_SUCCEEDED', payload: { checklist: { id: 'l1', items: [] } } });
  void ask('TASKS_FETCH', { projectId: 'p1' });
  void ask('CHECKLIST_ITEMS_CREATE', {
    checklistId: 'l1',
    checklistItems: [{ id: createTempId(), name: 'Dust the lens' }],
  });
  waiting.get('post checklists/l1')!.resolve({ data: [{ id: 'a', name: 'Dust the lens' }] });
  await settle();
  await answerList();
  expect(store.getState().checklists.items).toMatchObject([{ items: [{ id: 'a' }] }]);
});

it('keeps what has been done to new entries of a checklist before the answer that makes them', async () => {
  store.dispatch({ type: 'CHECKLIST_FETCH_SUCCEEDED', payload: { checklist: { id: 'l1', items: [] } } });
  const made = ['Dust', 'Pack'].map((name) => ({ id: name.toLowerCase(), name }));
  const checklistItems = made.map(({ name }) => ({ id: createTempId(), name }));
  void ask('CHECKLIST_ITEMS_CREATE', { checklistId: 'l1', checklistItems });
  tell('CHECKLIST_ITEMS_ADD', { checklistId: 'l1', checklistItems: made });
  tell('CHECKLIST_ITEM_UPDATE', {
    checklistId: 'l1',
    checklistItemId: 'dust',
    checklistItem: { name: 'Dust the lens' },
  });
  tell('CHECKLIST_ITEM_REMOVE', { checklistId: 'l1', checklistItemId: 'pack' });
  waiting.get('post checklists/l1')!.resolve({ data: made });
  await settle();
  expect(store.getState().checklists.items).toMatchObject([{ items: [{ name: 'Dust the lens' }] }]);
});

it.each<[string, string, string, object, string, object]>([
  ['a project', 'PROJECTS_FETCH', 'get projects', { projects: [OLD] }, 'PROJECT_KICK', { projectId: 't1' }],
  ['a chat', 'DISCUSSIONS_FETCH', 'get chats', { items: [OLD] }, 'DISCUSSION_KICK', { discussionId: 't1' }],
])('doesn’t bring back %s that the user has lost', async (_case, fetch, request, data, type, payload) => {
  void ask(fetch, {});
  tell(type, payload);
  waiting.get(request)!.resolve({ data });
  await settle();
  const { projects, discussions } = store.getState();
  expect([...projects.items, ...discussions.items]).toEqual([]);
});

it('keeps a module that a project gets while the project is on its way', async () => {
  void ask('PROJECT_FETCH', { projectId: 'p1' });
  tell('PROJECT_MODULE_ADD', { projectId: 'p1', projectModule: { id: 'm1' } });
  waiting.get('get projects/p1')!.resolve({ data: { id: 'p1', project_modules: [] } });
  await settle();
  expect(store.getState().projects.items).toMatchObject([{ project_modules: [{ id: 'm1' }] }]);
});

it('gives a role once what it was allowed while the roles were on their way', async () => {
  void ask('ROLES_FETCH', {});
  tell('ROLE_ADD_PERMISSION', { roleId: 'r1', permission: 'createTask' });
  waiting.get('get roles')!.resolve({ data: [{ id: 'r1', permissions: ['createTask'] }] });
  await settle();
  expect(store.getState().roles.items).toMatchObject([{ permissions: ['createTask'] }]);
});

it('keeps who has come online while the members were on their way', async () => {
  void ask('USERS_FETCH', {});
  tell('USER_UPDATE_ONLINE_STATUS', { userId: 'u1', online: true });
  waiting.get('get members')!.resolve({ data: { items: [{ id: 'u1', name: 'Ana', online: false }] } });
  await settle();
  expect(store.getState().users.items).toMatchObject([{ id: 'u1', online: true }]);
});

it('keeps the user’s own change that is still on its way, unless it is refused', async () => {
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { projectId: 'p1', tasks: [OLD] } });
  void ask('TASK_UPDATE', rename('Mine'));
  void ask('TASKS_FETCH', { projectId: 'p1' });
  await answerList();
  expect(getTask()!.name).toBe('Mine');

  void ask('TASKS_FETCH', { projectId: 'p1' });
  waiting.get('put tasks/t1')!.reject(new RequestError('no', { status: 403 }));
  await settle();
  await answerList();
  expect(getTask()!.name).toBe('Old');
});

it.each([
  ['reads a task again that somebody else has changed while the user’s own change was on its way', 'Theirs'],
  ['reads nothing again when the service only tells of that change', 'Mine'],
])('%s', async (_case, told) => {
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { projectId: 'p1', tasks: [OLD] } });
  void ask('TASK_UPDATE', rename('Mine'));
  tell('TASK_UPDATE', { taskId: 't1', task: { name: told } });
  expect(getTask()!.name).toBe('Mine');
  waiting.get('put tasks/t1')!.resolve({ data: {} });
  await settle();
  waiting.get('get tasks/t1')?.resolve({ data: { ...OLD, name: 'Theirs' } });
  await settle();
  expect(getTask()!.name).toBe(told);
});

it('doesn’t bring back a chat that the user is leaving', async () => {
  const chat = { id: 'c1', name: 'Saturday shift', members: [] };
  tell('DISCUSSION_ADD', { discussion: chat });
  void ask('DISCUSSION_LEAVE', { discussionId: 'c1' });
  void ask('DISCUSSION_FETCH', { discussionId: 'c1' });
  waiting.get('get chats/c1')!.resolve({ data: chat });
  await settle();
  expect(store.getState().discussions.items).toEqual([]);
});

it('takes no change along into the next team', async () => {
  void ask('TASK_UPDATE', rename('Of the former team'));
  store.dispatch({ type: 'TEAM_CHANGE' });
  void ask('TASKS_FETCH', { projectId: 'p1' });
  await answerList();
  expect(getTask()!.name).toBe('Old');
});

it.each<[string, string, (id: string) => object, (ids: string[]) => object]>([
  ['tags', 'TASK_LABELS_ADD', (id) => ({ taskId: 't1', labels: [id] }), (labels) => ({ labels })],
  ['people', 'TASK_ASSIGN', (id) => ({ taskId: 't1', assignees: [id] }), (assignees) => ({ assignees })],
  ['links', 'TASKS_LINK', (id) => ({ taskId: 't1', taskIds: [id] }), (ids) => ({ linked_tasks: ids })],
  [
    'field values',
    'CUSTOM_FIELD_VALUE_SET',
    (fieldId) => ({ association: 'task', associationId: 't1', fieldId, value: true }),
    (ids) => ({ fields: ids.map((id) => ({ id, value: true })) }),
  ],
  [
    'names',
    'TASK_UPDATE',
    (name) => ({ taskId: 't1', taskProps: { name } }),
    (names) => ({ name: names.at(-1) }),
  ],
])('keeps the second of two %s when the service tells of the first', async (_case, type, add, toTask) => {
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { projectId: 'p1', tasks: [OLD] } });
  void ask(type, add('a'));
  void ask(type, add('b'));
  tell('TASK_UPDATE', { taskId: 't1', task: toTask(['a']) });
  expect(getTask()).toMatchObject(toTask(['a', 'b']));
});

it.each<[string, string, object, string, number]>([
  ['no list that could not be fetched', 'TASKS_FETCH', { projectId: 'p1' }, 'get tasks', 0],
  ['what could not be saved', 'TASK_UPDATE', rename('New'), 'put tasks/t1', 1],
])('tells whoever has left the team of %s', async (_what, type, payload, request, count) => {
  const alerts: unknown[] = [];
  const stop = subscribeToAlerts((alert) => alerts.push(alert));
  void ask(type, payload);
  await settle();
  store.dispatch({ type: 'LOGOUT' });
  waiting.get(request)!.reject(new RequestError('Refused', { status: 500 }));
  await settle();
  stop();
  expect(alerts).toHaveLength(count);
});
