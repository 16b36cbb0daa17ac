import { rootReducer, type RootState } from '@/store/root_reducer';

const reduce = (state: RootState | undefined, ...actions: [type: string, payload?: object][]) =>
  actions.reduce<RootState>(
    (current, [type, payload]) => rootReducer(current, { type, payload }),
    state ?? rootReducer(undefined, { type: 'START' }),
  );

const signedIn = reduce(
  undefined,
  ['AUTH_DETAILS_SET_REQUESTED', { masterToken: 'm', teamToken: 't', teamUrl: 'acme' }],
  ['LINKED_TEAMS_FETCH_SUCCEEDED', { items: [{ master_token: 'other', teams: [] }] }],
  ['CURRENT_USER_FETCH_SUCCEEDED', { user: { id: 'u1', theme: 'dark', passed_tours: ['start'] } }],
  ['SET_HAS_TEAM_ACCESS', { hasTeamAccess: true }],
  ['CHAT_MOBILE_EDIT_MESSAGE', { text: 'Secret', messageId: 'm1' }],
  ['TEAMCHAT_ACTIVATE_CONVERSATION_REQUESTED', { conversationId: 'c1' }],
  ['BACKGROUND_TASK_START_SOCKET', { task: { id: 'b1' } }],
);

it('leaves nothing of one user to the next', () => {
  const signedOut = reduce(signedIn, ['RESET_STORE'], ['TEAM_CHANGE'], ['LOGOUT']);
  const start = reduce(undefined);

  const keys = [
    'auth',
    'teams',
    'users',
    'appMobile',
    'appProps',
    'chatMobile',
    'teamChat',
    'backgroundTasks',
  ];
  for (const key of keys as (keyof RootState)[]) expect([key, signedOut[key]]).toEqual([key, start[key]]);
});

it('keeps the session and the access when the team changes', () => {
  const state = reduce(signedIn, ['SET_CURRENT_PROJECT', { projectId: 'p1' }], ['TEAM_CHANGE']);

  expect(state.auth).toBe(signedIn.auth);
  expect(state.appMobile).toMatchObject({ hasTeamAccess: true, currentProjectId: null });
});

it('drops the tokens that a new sign-in does not bring', () => {
  expect(reduce(signedIn, ['AUTH_DETAILS_SET_REQUESTED', { teamUrl: 'acme' }]).auth).toEqual({
    teamUrl: 'acme',
  });
});

it('lists each person who types once', () => {
  const typing = (verb: string) => [`USER_ACTION_TYPING_${verb}`, { discussionId: 'c1', userId: 'u1' }] as [string, object]; // prettier-ignore
  const started = reduce(undefined, typing('START'), typing('START'));

  expect(started.userActions.typing).toEqual({ c1: ['u1'] });
  expect(reduce(started, typing('END'), typing('END')).userActions.typing).toEqual({ c1: [] });
});

it('opens a conversation once, with whatever follows its id', () => {
  const open = (conversationId: string) =>
    ['TEAMCHAT_ACTIVATE_CONVERSATION_REQUESTED', { conversationId }] as [string, object];
  const state = reduce(undefined, open('c1/thread'), open('c2'), open('c1'));

  expect(state.teamChat.activeConversations).toEqual(['c2', 'c1']);
  expect(
    reduce(state, ['DISCUSSION_KICK_SOCKET', { discussionId: 'c1' }]).teamChat.activeConversations,
  ).toEqual(['c2']);
});

it('follows the jobs of the service', () => {
  const job = (verb: string, task: object) =>
    [`BACKGROUND_TASK_${verb}_SOCKET`, { task }] as [string, object];
  const state = reduce(
    undefined,
    job('PROGRESS', { id: 'b1', progress: 0.5 }), // begun before the app was open
    job('ERROR', { id: 'unknown' }),
    job('FINISH', { id: 'b1', progress: 1 }),
  );
  expect(state.backgroundTasks.tasks).toEqual([{ id: 'b1', progress: 1, completed: true }]);
});
