import { endSession } from '@/domain/session/leave';
import { store } from '@/store';
import { createHub } from './hub';
import { socketListeners } from './listeners';

jest.mock('@/domain/session/leave', () => ({ endSession: jest.fn() }));

let hub: ReturnType<typeof createHub>;
const tell = (type: string, payload?: unknown, team_id?: string) => hub.emit({ type, payload, team_id });
const items = (slice: string): any[] => (store.getState() as any)[slice].items;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  hub = createHub(socketListeners);
  for (const type of ['RESET_STORE', 'TEAM_CHANGE', 'LOGOUT']) store.dispatch({ type });
  store.dispatch({ type: 'AUTH_DETAILS_SET_REQUESTED', payload: { teamUrl: 'tidewater' } });
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 'team', url: 'tidewater' } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
});

// The store would wait for ever for a timer that goes with its test.
afterEach(() => void jest.advanceTimersByTime(1000));

it.each([
  ['rule', 'created', 'edited', 'recursionRules'],
  ['folder', 'added', 'edited', 'folders'],
  ['embed', 'added', 'edited', 'embeds'],
  ['role', 'created', 'updated', 'roles'],
  ['automation', 'created', 'edited', 'automations'],
  ['annotation', 'created', 'edited', 'annotations'],
  ['tasks_layout', 'added', 'edited', 'tasksViews'],
  ['form', 'created', 'edited', 'forms'],
  ['template', 'created', 'edited', 'templates'],
  ['goal', 'created', 'updated', 'goals'],
  ['goal_group', 'created', 'updated', 'goalGroups'],
  ['checklist', 'created', 'edited', 'checklists'],
  ['task_group', 'added', 'edited', 'taskGroups'],
  ['task', 'added', 'edited', 'tasks'],
  ['milestone', 'added', 'edited', 'milestones'],
  ['subteam', 'created', 'edited', 'subteams'],
  ['custom_field', 'added', 'edited', 'customFields'],
  ['project', 'added', 'edited', 'projects'],
])('follows each %s that others add, change and remove', (kind, added, edited, slice) => {
  tell(`${kind}_${added}`, { id: 'new', name: 'One' });
  jest.advanceTimersByTime(500);
  expect(items(slice)).toMatchObject([{ id: 'new', name: 'One' }]);
  tell(`${kind}_${edited}`, { id: 'new', name: 'Two' });
  jest.advanceTimersByTime(500);
  expect(items(slice)).toMatchObject([{ id: 'new', name: 'Two' }]);
  tell(`${kind}_removed`, { id: 'new', project_id: 'new' });
  jest.advanceTimersByTime(500);
  expect(items(slice).filter(({ name, removed }) => name && !removed)).toEqual([]);
});

describe.each([
  ['just now', false, 3000],
  // The answer to the user's own request came long ago: nothing waits for it.
  ['during a break', true, 200],
])('what happened %s', (_when, isCaughtUp, waitMs) => {
  it.each([
    ['project', 'added', 'projects'],
    ['subteam', 'created', 'subteams'],
    ['custom_field', 'added', 'customFields'],
    ['message', 'added', 'messages'],
  ])('leaves a new %s changed or removed that was %s before', (kind, added, slice) => {
    const emit = (event: string, id: string, text?: string) => {
      const payload = { id, project_id: id, author: 'me', ...(text && { text }) };
      hub.emit({ type: `${kind}_${event}`, payload }, isCaughtUp);
    };
    for (const id of ['kept', 'gone']) emit(added, id, 'One');
    emit('edited', 'kept', 'Two');
    emit('removed', 'gone');
    jest.advanceTimersByTime(waitMs);
    const left = items(slice).filter(({ removed, is_deleted }) => !removed && !is_deleted);
    expect(left).toMatchObject([{ id: 'kept', text: 'Two' }]);
  });
});

it("keeps who has seen the user's message, though it comes from another device and waits", () => {
  tell('message_added', { id: 'm', author: 'me', seen_by: ['me'] });
  tell('messages_seen', { ids: ['m'], member_id: 'ana' });
  jest.advanceTimersByTime(3000);
  expect(items('messages')).toMatchObject([{ seen_by: ['me', 'ana'] }]);
});

it('shows at once who sees a message that was sent here, as soon as its answer has come', () => {
  tell('message_added', { id: 'm', author: 'me', seen_by: ['me'] });
  tell('messages_seen', { ids: ['m'], member_id: 'ana' });
  const messages = [{ id: 'm', author: 'me', chat: 'c', seen_by: ['me'] }];
  store.dispatch({ type: 'MESSAGES_FETCH_SUCCEEDED', payload: { chat_id: 'c', messages } });
  jest.advanceTimersByTime(500);
  expect(items('messages')).toMatchObject([{ seen_by: ['me', 'ana'] }]);
});

it('keeps the order behind a record that itself waits for another', () => {
  tell('project_edited', { id: 'project', name: 'New' });
  tell('task_added', { id: 'task', project: 'project', comments: 0 });
  jest.advanceTimersByTime(50);
  tell('message_added', { id: 'm', task: 'task', author: 'ana' });
  jest.advanceTimersByTime(1000);
  expect(items('tasks')).toMatchObject([{ id: 'task', comments: 1 }]);
});

it('changes the store for a batch of events at once, leaving out other teams and broken events', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  tell('task_added', { id: 'a' }, 'team');
  jest.advanceTimersByTime(150);
  tell('task_added', { id: 'b' }, 'other');
  tell('checklist_item_created', {});
  tell('task_added', { id: 'c' });
  expect(items('tasks')).toEqual([]);
  jest.advanceTimersByTime(50);
  expect(items('tasks').map(({ id }) => id)).toEqual(['c', 'a']);
  expect(warn).toHaveBeenCalledTimes(1);
  warn.mockRestore();
});

it.each([
  ['leaving a project', 'stays', 'member_removed', { member_id: 'me', project_id: 'p' }, 'team'],
  ['being removed from the team', 'signed out', 'member_removed', { member_id: 'me' }, 'team'],
  ['the removal of somebody else', 'stays', 'member_removed', { member_id: 'ana' }, 'team'],
  ['the end of the team', 'signed out', 'team_deleted', { url: 'tidewater' }, undefined],
  ['the end of another team', 'stays', 'team_deleted', { url: 'harbour' }, undefined],
  ['a new name of the team', 'stays', 'team_edited', { url: 'tidewater', name: 'Tide' }, 'team'],
  ['a new address of the team', 'stays at lowwater', 'team_edited', { url: 'lowwater' }, 'team'],
  ['a new address of another team', 'stays', 'team_edited', { url: 'harbour' }, undefined],
])('after %s the user: %s', (_case, outcome, type, payload, teamId) => {
  tell(type, payload, teamId);
  jest.advanceTimersByTime(200);
  const { url } = items('teams').find(({ is_current }) => is_current);
  expect(store.getState().auth.teamUrl).toBe(url);
  const moves = url === 'tidewater' ? [] : [`stays at ${url}`];
  const exits = jest.mocked(endSession).mock.calls.map(() => 'signed out');
  expect([...moves, ...exits].join() || 'stays').toBe(outcome);
});

it('shows somebody as typing until they stop or fall silent', () => {
  const typing = () => {
    jest.advanceTimersByTime(200);
    return store.getState().userActions.typing.chat?.length === 1;
  };
  const start = () => tell('message_typing_start', { id: 'chat', user_id: 'ana' });
  start();
  jest.advanceTimersByTime(9000);
  start();
  jest.advanceTimersByTime(9000);
  expect(typing()).toBe(true);
  jest.advanceTimersByTime(1000);
  expect(typing()).toBe(false);
  start();
  expect(typing()).toBe(true);
  tell('message_typing_end', { id: 'chat', user_id: 'ana' });
  expect(typing()).toBe(false);
});
