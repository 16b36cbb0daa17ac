import { userStorage } from '@/store/user_storage';
import { startWorkers, store } from '@/store';

import { root } from '@/frame/root_worker';

startWorkers(root);
store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 'team', url: 'acme' } } });
store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1' } } });

const settle = () => new Promise((resolve) => setTimeout(resolve));

it('keeps both of two changes made at once, the second on top of the first', async () => {
  store.dispatch({ type: 'TEAMCHAT_WIDGET_ENABLE_REQUESTED' });
  store.dispatch({ type: 'TEAMCHAT_ACTIVATE_CONVERSATION_REQUESTED', payload: { conversationId: 'c1' } });
  store.dispatch({ type: 'SIDEBAR_COLLAPSE_REQUESTED' });
  await settle();
  expect(await userStorage.get('teamchat')).toEqual({
    widget: true,
    widgetOpen: true,
    activeConversations: ['c1'],
    locationHref: null, // with the widget off it would name the page
  });
  expect(await userStorage.get('sidebar')).toEqual({ expanded: false });
});

it('moves a conversation to the end when it is opened again', async () => {
  await userStorage.set('teamchat', { widget: true, activeConversations: ['7/x', '8', ''] });
  store.dispatch({ type: 'TEAMCHAT_ACTIVATE_CONVERSATION_REQUESTED', payload: { conversationId: '7' } });
  await settle();
  expect(await userStorage.get('teamchat')).toMatchObject({ activeConversations: ['8', '7'] });
});

it('hands the kept state to the store before the one who asked', async () => {
  const onComplete = jest.fn();
  store.dispatch({ type: 'TEAMCHAT_CONFIG_FETCH_REQUESTED', onComplete });
  await settle();
  expect(onComplete).toHaveBeenCalledWith(expect.objectContaining({ widget: true }));
});
