import { subscriptions } from './subscriptions';
import { userState } from './user_state';

it('changes only which portfolios are collapsed', () => {
  const state = { team_chats: { visible: ['c1'] }, subteams: { collapsed: ['s1'] } };
  const fetched = userState(undefined, { type: 'USER_STATE_FETCH_SUCCEEDED', payload: { state } });
  const changed = userState(fetched, {
    type: 'USER_STATE_SUBTEAMS_UPDATE_REQUESTED',
    payload: { collapsed: ['s2'] },
  });
  expect(changed.state).toEqual({ team_chats: { visible: ['c1'] }, subteams: { collapsed: ['s2'] } });
  expect(userState(changed, { type: 'TEAM_CHANGE' })).toEqual({ state: {}, fetchInfo: {} });
});

it('lists each subscription once', () => {
  const subscribe = { type: 'SUBSCRIBE_REQUESTED', payload: { association: 'tasks', association_id: 't1' } };
  const state = [
    subscribe,
    { type: 'SUBSCRIPTIONS_FETCH_SUCCEEDED', payload: { subscriptions: ['t2', 't1'] } },
  ].reduce(subscriptions, subscriptions(undefined, { type: '' }));
  expect(state).toEqual({ items: ['t2', 't1'], loading: false, fetched: true, error: false });
  expect(subscriptions(state, subscribe)).toBe(state);
  const unsubscribe = { type: 'UNSUBSCRIBE_SOCKET', payload: { association_id: 't2' } };
  expect(subscriptions(state, unsubscribe).items).toEqual(['t1']);
  const unfollowedElsewhere = { type: 'SUBSCRIPTIONS_FETCH_SUCCEEDED', payload: { subscriptions: ['t2'] } };
  expect(subscriptions(state, unfollowedElsewhere).items).toEqual(['t2']);
});
