import { setServerTime } from '@/core/dates';
import type { Action } from '@/store/shapes';
import { messages, type StoredMessage } from './messages';

const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof messages> | undefined>(messages, undefined)!;

const at = (minute: number) => `2024-05-02T09:0${minute}:00.000Z`;
const page = (list: object[], query: object = {}): Action => ({
  type: 'MESSAGES_FETCH_SUCCEEDED',
  payload: { messages: list, has_more: true, chat_id: 'c1', ...query },
});
const send = (message: object): Action => ({ type: 'MESSAGE_SEND_REQUESTED', payload: { message } });
const sent = (fragment: object, message: object): Action => ({
  type: 'MESSAGE_SEND_SUCCEEDED',
  payload: { fragment, message },
});
const failed = (fragment: object): Action => ({ type: 'MESSAGE_SEND_FAILED', payload: { fragment } });
const event = (message: object): Action => ({ type: 'MESSAGE_ADD_SOCKET', payload: { message } });
const getIds = (items: StoredMessage[]) => items.map(({ id }) => id);

describe('pages', () => {
  const first = [
    { id: 'm3', created_at: at(3) },
    { id: 'm2', created_at: at(2) },
  ];

  it('stand newest first, each direction with its own mark', () => {
    const state = after(
      page(first),
      page([{ id: 'm1', created_at: at(1) }], { before_date: at(2), has_more: false }),
      page([{ id: 'm4', created_at: at(4) }], { after_id: 'm3' }),
    );
    expect(getIds(state.items)).toEqual(['m4', 'm3', 'm2', 'm1']);
    expect(state.fetchInfo.association.c1).toEqual({
      hasBefore: false,
      hasAfter: true,
      since: '',
      loading: false,
      fetched: true,
      error: false,
    });
  });

  describe('reach back without a gap', () => {
    const listed = (minutes: string, query: object = {}) =>
      page(
        [...minutes].map((minute) => ({ id: `m${minute}`, created_at: at(Number(minute)) })),
        query,
      );
    const pinned = { type: 'MESSAGE_FETCH_SUCCEEDED', payload: { message: { id: 'm0', created_at: at(0) } } };
    const asked = { type: 'MESSAGE_FETCH_REQUESTED', payload: { messageId: 'm0' } };
    const older = { before_date: at(6) };
    const last = { has_more: false };

    it.each<[string, Action[], string]>([
      ['the newest page', [listed('76')], at(6)],
      ['a single message from long before', [asked, pinned, listed('76')], at(6)],
      ['an older page', [listed('76'), listed('54', older)], at(4)],
      ['the first message', [listed('76'), listed('54', { ...older, ...last })], ''],
      ['an older page, then news', [listed('76'), listed('54', older), listed('87')], at(4)],
      ['news after a long break', [listed('32'), listed('87')], at(7)],
      ['all of it, then news after a long break', [listed('32', last), listed('87')], at(7)],
      [
        'an older page that comes after such news',
        [listed('32'), listed('87'), listed('10', { before_date: at(2) })],
        at(7),
      ],
      ['news that reaches further than before', [listed('7'), listed('876')], at(6)],
    ])('%s', (_case, actions, since) => {
      expect(after(...actions).fetchInfo.association.c1!.since).toBe(since);
    });
  });

  it('change nothing when a quiet look finds nothing new', () => {
    const state = after(page(first));
    expect(messages(state, page(first, { silent: true, has_more: false }))).toBe(state);
    const asked = messages(state, page(first, { has_more: false }));
    expect(asked.items).toBe(state.items);
    expect(asked.fetchInfo.association.c1!.hasBefore).toBe(false);
  });

  it('refresh what is marked as out of date or could not be fetched', () => {
    const state = after(page([{ id: 'm2', text: 'Old', created_at: at(2), shouldRefetch: true }]), {
      type: 'MESSAGE_FETCH_FAILED',
      payload: { messageId: 'm3' },
    });
    const refreshed = messages(
      state,
      page([{ ...first[0] }, { ...first[1], text: 'New' }], { silent: true }),
    );
    expect(refreshed.items).toEqual([first[0], { ...first[1], text: 'New' }]);
  });

  it('keep what they had when the next one fails', () => {
    const state = after(page(first), { type: 'MESSAGES_FETCH_FAILED', payload: { chat_id: 'c1' } });
    expect(state.items).toEqual(first);
    expect(state.fetchInfo.association.c1).toMatchObject({ hasBefore: true, fetched: true, error: true });
  });
});

describe('a single message', () => {
  const ask = { type: 'MESSAGE_FETCH_REQUESTED', payload: { messageId: 'm1' } };

  it('is asked for once, and its failure can be tried again', () => {
    const asked = after(ask);
    expect(asked.items).toEqual([{ id: 'm1', loading: true }]);
    expect(messages(asked, ask)).toBe(asked);
    const broken = messages(asked, { type: 'MESSAGE_FETCH_FAILED', payload: { messageId: 'm1' } });
    expect(broken.items).toEqual([{ id: 'm1', error: true }]);
    expect(messages(broken, ask).items).toEqual([{ id: 'm1', loading: true }]);
  });

  it('stays in its chat while a fresh copy is fetched', () => {
    const state = after(page([{ id: 'm1', text: 'Hi', shouldRefetch: true }]), ask);
    expect(state.items).toEqual([{ id: 'm1', text: 'Hi' }]);
  });
});

describe('sending', () => {
  const fragment = { id: 'temp-1', chat: 'c1', type: 'text', author: 'u1', text: 'Hello', files: undefined };
  const message = { id: 'm1', chat: 'c1', type: 'text', author: 'u1', text: 'Hello', seen_by: ['u1'] };

  it.each([
    ['before the answer', [send(fragment), event(message), sent(fragment, message)]],
    ['after the answer', [send(fragment), sent(fragment, message), event(message)]],
  ])('shows the message once when its event comes %s', (_case, actions) => {
    expect(after(...actions).items).toEqual([message]);
  });

  it.each([
    ['its event', event(message)],
    ['a page', page([message])],
  ])('has arrived when %s says so, whatever becomes of its answer', (_case, news) => {
    const again = { ...fragment, id: 'temp-2' };
    const state = after(send(fragment), send(again), news);
    expect(getIds(state.items)).toEqual(['temp-2', 'm1']);
    expect(getIds([failed(fragment), failed(again)].reduce(messages, state).items)).toEqual(['temp-2', 'm1']);
  });

  it('keeps the id of its row, also when a later page replaces it', () => {
    const outgoing = { ...fragment, sentAs: 'temp-1' };
    const mark = { type: 'MESSAGE_FETCH_FAILED', payload: { messageId: 'm2' } };
    const news = [{ ...message, text: 'Hello!' }, { id: 'm2' }];
    const [first] = after(send(outgoing), sent(outgoing, message), mark, page(news)).items;
    expect(first).toEqual({ ...message, text: 'Hello!', sentAs: 'temp-1' });
  });

  it.each([
    ['GIF', { type: 'gif', text: '', url: 'https://gifs.test/a' }, { url: 'https://gifs.test/b' }],
    ['shared file', { type: 'text', plenor_files: ['f1'] }, { plenor_files: ['f2'] }],
  ])('keeps a failed %s when another one is sent', (_case, content, other) => {
    const first = { id: 'temp-1', chat: 'c1', author: 'u1', ...content };
    const state = after(send(first), failed(first), send({ ...first, id: 'temp-2', ...other }));
    expect(getIds(state.items)).toEqual(['temp-2', 'temp-1']);
  });

  it('keeps a failed message until its text arrives on another way', () => {
    const state = after(send(fragment), failed(fragment));
    expect(state.items).toEqual([{ ...fragment, error: true, fragment }]);
    const other = { ...fragment, id: 'temp-2', text: 'Bye' };
    expect(getIds(messages(state, send(other)).items)).toEqual(['temp-2', 'temp-1']);
    expect(getIds(messages(state, send({ ...fragment, id: 'temp-3' })).items)).toEqual(['temp-3']);
    expect(messages(state, { type: 'MESSAGE_REJECT', payload: { id: 'temp-1' } }).items).toEqual([]);
  });

  it.each([
    ['drops a failed message that has arrived after all', { created_at: at(3) }, ['m1']],
    ['keeps one whose text stands there from before', { created_at: at(1) }, ['temp-1', 'm1']],
  ])('%s', (_case, time, expected) => {
    const outgoing = { ...fragment, created_at: at(3) };
    const state = after(send(outgoing), failed(outgoing), page([{ ...message, ...time }]));
    expect(getIds(state.items)).toEqual(expected);
  });

  describe('with files', () => {
    const withFiles = { ...fragment, text: '', files: [{ name: 'plan.pdf', uri: 'file:///plan.pdf' }] };
    const arrived = { ...message, text: '', attachments: [{ id: 'f1', name: 'plan.pdf' }] };

    it('lists the message when the service has it', () => {
      expect(after(send(withFiles)).items).toEqual([]);
      expect(after(send(withFiles), event(arrived), sent(withFiles, arrived)).items).toEqual([arrived]);
    });

    it('keeps a failed one with its files', () => {
      const state = after(send(withFiles), failed(withFiles));
      expect(state.items).toEqual([{ ...withFiles, error: true, fragment: withFiles }]);
    });

    const next = { ...withFiles, id: 'temp-2' };
    const another = { ...arrived, id: 'm2' };
    const longer = { ...arrived, audio_duration: 7 };
    it.each<[string, Action[], string[]]>([
      ['before it counts as failed', [send(withFiles), event(arrived), failed(withFiles)], ['m1']],
      ['after that', [send(withFiles), failed(withFiles), event(arrived)], ['m1']],
      ['with a page', [send(withFiles), failed(withFiles), page([arrived])], ['m1']],
      [
        'once for two',
        [send(withFiles), send(next), failed(withFiles), failed(next), event(arrived)],
        ['m1', 'temp-2'],
      ],
      ['of another length', [send(withFiles), failed(withFiles), event(longer)], ['m1', 'temp-1']],
      [
        "as the next one's, after its answer",
        [send(withFiles), failed(withFiles), send(next), sent(next, arrived), event(arrived)],
        ['m1', 'temp-1'],
      ],
      [
        "as the next one's, before its answer",
        [send(withFiles), failed(withFiles), send(next), event(arrived), sent(next, arrived)],
        ['m1', 'temp-1'],
      ],
      [
        'while the next one is on its way',
        [send(withFiles), failed(withFiles), send(next), event(arrived), sent(next, another), event(another)],
        ['m2', 'm1'],
      ],
    ])("tells by the service's copy which one has arrived: %s", (_case, actions, expected) => {
      expect(getIds(after(...actions).items)).toEqual(expected);
    });

    it('takes the addresses of a removed file away, which the user may never have looked at', () => {
      const file = { id: 'f1', name: 'plan.pdf', thumbnail: '', uri: 'u', url: 'u', download: 'u' };
      const gone = { type: 'FILE_REMOVE_SOCKET', payload: { fileId: 'f1' } };
      const state = after(event({ ...arrived, attachments: [file] }), event({ id: 'm2' }), gone);
      expect(state.items[1]!.attachments).toEqual([{ ...file, uri: '', url: '', download: '' }]);
    });
  });
});

describe('a reply is counted once', () => {
  const thread = page([{ id: 'm1', replies: 2, repliers: ['u2'] }]);
  const fragment = { id: 'temp-1', thread: 'm1', type: 'text', author: 'u1', text: 'Yes' };
  const reply = { ...fragment, id: 'r1' };
  const retry = { ...fragment, id: 'temp-2' };

  it.each<[string, Action[], number, string[]]>([
    ['sent', [send(fragment), sent(fragment, reply)], 3, ['u2', 'u1']],
    ['its event first', [send(fragment), event(reply), sent(fragment, reply)], 3, ['u2', 'u1']],
    ['its event last', [send(fragment), sent(fragment, reply), event(reply)], 3, ['u2', 'u1']],
    ['failed', [send(fragment), failed(fragment)], 2, ['u2']],
    ['sent again', [send(fragment), failed(fragment), send(retry), sent(retry, reply)], 3, ['u2', 'u1']],
    ['the same twice', [send(fragment), send(retry)], 4, ['u2', 'u1']],
    ["another's", [event({ ...reply, author: 'u3' })], 3, ['u2', 'u3']],
  ])('%s', (_case, actions, replies, repliers) => {
    const { items } = after(thread, ...actions);
    expect(items.find(({ id }) => id === 'm1')).toMatchObject({ replies, repliers });
  });
});

it('marks a deleted message, and a new copy brings it back', () => {
  const state = after(page([{ id: 'm1', text: 'Hi' }]), {
    type: 'MESSAGE_REMOVE_SOCKET',
    payload: { messageId: 'm1' },
  });
  expect(state.items).toEqual([{ id: 'm1', text: 'Hi', is_deleted: true }]);
  expect(messages(state, event({ id: 'm1', text: 'Hi' })).items).toEqual([{ id: 'm1', text: 'Hi' }]);
});

it('keeps one reaction for each member', () => {
  const react = (userId: string, reaction: string | null) => ({
    type: 'MESSAGE_SET_REACTION_REQUESTED',
    payload: { messageId: 'm1', userId, reaction },
  });
  const state = after(
    page([{ id: 'm1' }]),
    react('u1', ':heart:'),
    react('u2', ':tada:'),
    react('u1', ':eyes:'),
  );
  expect(state.items[0]!.reactions).toEqual([
    { member_id: 'u2', value: ':tada:' },
    { member_id: 'u1', value: ':eyes:' },
  ]);
  expect(messages(state, react('u1', null)).items[0]!.reactions).toHaveLength(1);
});

it('notes who has seen the messages, and leaves the list alone when it is known', () => {
  const seen = { type: 'MESSAGES_SEE_SOCKET', payload: { messageIds: ['m1'], userId: 'u1' } };
  const state = after(page([{ id: 'm1' }, { id: 'm2' }]), seen);
  expect(state.items).toEqual([{ id: 'm1', seen_by: ['u1'] }, { id: 'm2' }]);
  expect(messages(state, seen)).toBe(state);
});

it('knows a message that has arrived after all, also by a device whose clock is wrong', () => {
  const fragment = { id: 'temp-1', chat: 'c1', type: 'text', text: 'Hi', created_at: at(9) };
  setServerTime(new Date(Date.now() - 5 * 60_000));
  const state = after(send(fragment), failed(fragment), page([{ ...fragment, id: 'm1', created_at: at(4) }]));
  expect(getIds(state.items)).toEqual(['m1']);
});
