/*
 * Runs actions through the discussions reducer and checks what becomes of the chats, their members
 * and the fetch states.
 */
import type { Action } from '@/store/shapes';
import { discussions } from './discussions';

/**
 * The explicit undefined makes the reducer start from its own initial state; left out, `reduce`
 * would take the first action for the state.
 */
const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof discussions> | undefined>(discussions, undefined)!;

const member = (id: string, is_muted = false) => ({ id, is_owner: false, is_muted, joined: true });
const fetched = (...list: object[]): Action => ({
  type: 'DISCUSSIONS_FETCH_SUCCEEDED',
  payload: { discussions: list },
});

it('keeps the fetch states of the team and of each project apart', () => {
  const { fetchInfo } = after(fetched(), {
    type: 'DISCUSSIONS_FETCH_REQUESTED',
    payload: { projectId: 'p1' },
  });
  // Only the named keys are compared, so other fields of the fetch states don't matter here.
  expect(fetchInfo).toMatchObject({
    team: { fetched: true },
    project: { p1: { loading: true, fetched: false } },
  });
});

it('mutes the chat for one member', () => {
  const mute = { type: 'DISCUSSION_MUTE_SOCKET', payload: { discussionId: 'c1', userId: 'u1' } };
  const state = after(fetched({ id: 'c1', members: [member('u1'), member('u2')] }), mute);
  expect(state.items[0]!.members).toEqual([member('u1', true), member('u2')]);
  // Muting again has to return the same object, not just an equal one.
  expect(discussions(state, mute)).toBe(state);
});

it('welcomes people invited to the project into its chat', () => {
  const state = after(fetched({ id: 'c1', project: 'p1', members: [member('u1', true)] }, { id: 'c2' }), {
    type: 'PROJECT_INVITE_USERS_SUCCEEDED',
    payload: { projectId: 'p1', users: ['u1', 'u2'] },
  });
  // "u1" is a member already and stays muted, "u2" is added as not joined, and the chat without a
  // project is left alone.
  expect(state.items).toEqual([
    { id: 'c1', project: 'p1', members: [member('u1', true), { ...member('u2'), joined: false }] },
    { id: 'c2' },
  ]);
});

it('keeps a chat that somebody leaves, and drops one that the user leaves', () => {
  const state = after(fetched({ id: 'c1', members: [member('u1'), member('u2')] }), {
    type: 'DISCUSSION_LEAVE_SOCKET',
    payload: { discussionId: 'c1', userId: 'u2' },
  });
  expect(state.items[0]!.members).toEqual([member('u1')]);
  // This payload names no user: the request stands for the current user, so the whole chat goes.
  const left = discussions(state, { type: 'DISCUSSION_LEAVE_REQUESTED', payload: { discussionId: 'c1' } });
  expect(left.items).toEqual([]);
});

it('lists a chat that could not be opened before the user was let in', () => {
  const state = after(
    { type: 'DISCUSSION_FETCH_FAILED', payload: { discussionId: 'c1', status: 403 } },
    { type: 'DISCUSSION_ADD_SOCKET', payload: { discussion: { id: 'c1', name: 'Design' } } },
  );
  // The exact comparison also proves that the error mark of the failed fetch is gone.
  expect(state.items).toEqual([{ id: 'c1', name: 'Design' }]);
});
