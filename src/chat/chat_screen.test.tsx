import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { host } from '@/navigation';
import { host as viewHost } from '@/navigation/host';
import { chat, comments } from '@/navigation/layouts';
import { store } from '@/store';
import { delay } from '@/core/utils';
import { beginEdit } from '@/shared/discussion/use_edited_message';
import { blank } from '../../service/blank';
import { chatCalls } from '../../service/calls/chats';
import type { Team } from '../../service/world';

const getGroup = (team: Team) => [...team.chats.values()].find(({ name }) => name === 'Saturday shift')!;

/** One a minute, the last one now. */
function addNotes(team: Team, count: number) {
  for (let index = 1; index <= count; index++) {
    const message = blank.message({
      id: `x_note_${index}`,
      chat: getGroup(team).id,
      author: 'm_ana_demo',
      text: `Note ${index}.`,
      created_at: new Date(Date.now() - (count - index) * 60_000).toISOString(),
    });
    team.messages.set(message.id, message);
  }
}

/** Opens the chat "Saturday shift". */
async function openGroup(memberId: string, prepare?: (team: Team) => void) {
  let chatId = '';
  const opened = await openAs(
    memberId,
    () => chat({ chatId }),
    (team) => {
      chatId = getGroup(team).id;
      prepare?.(team);
    },
  );
  return { ...opened, chatId };
}

const isStored = (id: string) => store.getState().messages.items.some((message) => message.id === id);

it('loads all between the newest messages and an old one that was opened by itself', async () => {
  const openThread = () => comments({ id: 'x_note_1', type: 'thread', showMessage: true });
  const { team } = await openAs('m_mara_demo', openThread, (prepared) => addNotes(prepared, 40));
  await screen.findByText('Note 1.');
  await act(async () => void host.showModal(chat({ chatId: getGroup(team).id })));
  await screen.findByText('Note 40.');
  expect([isStored('x_note_16'), isStored('x_note_15')]).toEqual([true, false]);

  fireEvent.scroll(screen.getByRole('log'));
  await waitFor(() => expect(isStored('x_note_2')).toBe(true));
});

it('asks again for what a long break may have taken', async () => {
  const { team } = await openGroup('m_mara_demo', (prepared) => addNotes(prepared, 1));
  await screen.findByText('Note 1.');
  addNotes(team, 2);
  act(() => void store.dispatch({ type: 'MARK_ALL_FOR_REFETCH' }));
  await screen.findByText('Note 2.');
});

it('leaves a chat that somebody else has removed, also when a link leads to it later', async () => {
  const alerts: string[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  const { team, chatId } = await openGroup('m_ana_demo');
  await screen.findByRole('heading', { name: 'Saturday shift' });
  team.chats.delete(chatId);
  act(() => void store.dispatch({ type: 'DISCUSSION_REMOVE_SOCKET', payload: { discussionId: chatId } }));
  const notice = 'This chat is no longer open to you.';
  await waitFor(() => expect(alerts).toEqual([notice]));

  await openAs('m_ana_demo', () => chat({ chatId: 'none' }));
  await waitFor(() => expect(alerts).toEqual([notice, notice]));
  stop();
});

describe('the edit of a message', () => {
  const OLD = 'I do. I open at seven.';
  const NEW = 'I do. I open at eight.';
  const find = () =>
    store.getState().messages.items.find(({ author, text }) => author === 'm_mara_demo' && text === OLD)!;
  const getField = () => screen.getByPlaceholderText<HTMLTextAreaElement>('Post a message…');
  const write = (value: string) => fireEvent.change(getField(), { target: { value } });
  async function edit() {
    await screen.findByText(OLD);
    const message = find();
    act(() => void beginEdit(message));
    await screen.findByRole('button', { name: 'Save' });
    return message;
  }

  it('goes on with a text that was refused', async () => {
    await openGroup('m_mara_demo');
    await edit();
    await AjaxService({
      url: 'test/disturb',
      method: 'post',
      data: { method: 'PUT', path: 'messages/{id}', status: 500 },
    });
    write(NEW);
    await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Save' })));
    await screen.findByRole('button', { name: 'Send' });
    await edit();
    expect(getField().value).toBe(NEW);
  });

  it('is not saved without a text, and Back ends it before the screen', async () => {
    await openGroup('m_mara_demo');
    await edit();
    write(' ');
    await waitFor(() =>
      expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Save' }).disabled).toBe(true),
    );
    act(() => void viewHost.goBack());
    await screen.findByRole('button', { name: 'Send' });
    expect(getField().value).toBe('');
    await screen.findByText(OLD);
  });

  it('leaves its text as a new message when somebody removes the old one', async () => {
    const alerts: string[] = [];
    const stop = subscribeToAlerts(({ text }) => alerts.push(text));
    await openGroup('m_mara_demo');
    write('Meanwhile');
    const { id } = await edit();
    write(NEW);
    act(() => void store.dispatch({ type: 'MESSAGE_REMOVE_SOCKET', payload: { messageId: id } }));
    await screen.findByRole('button', { name: 'Send' });
    await waitFor(() => expect(getField().value).toBe(`Meanwhile\n${NEW}`));
    expect(alerts).toEqual(['The message has been removed. You can send your text as a new one.']);
    stop();
  });
});

it('tells the service what the user has seen', async () => {
  const { team, chatId } = await openGroup('m_jonas_demo');
  const messages = [...team.messages.values()].filter((message) => message.chat === chatId);
  await waitFor(() => expect(messages.every(({ seen_by }) => seen_by.includes('m_jonas_demo'))).toBe(true));
});

it('counts nothing as seen or read that another screen covers', async () => {
  const { world, team, chatId } = await openGroup('m_jonas_demo');
  await screen.findByText('I do. I open at seven.');
  await act(async () => void host.showModal(comments({ id: 'f_cherries_demo', type: 'file' })));

  // Notifications are told to the account, whichever team is open.
  const { send } = world;
  const jonas = team.members.get('m_jonas_demo')!;
  world.send = (to, frame) => send(to.includes(jonas.user_id) ? [jonas.id] : to, frame);
  const ana = { world, team, me: team.members.get('m_ana_demo'), uploads: [] };
  const text = 'Who brings <@m_jonas_demo>?';
  const { data } = chatCalls['POST messages']!({ ...ana, body: { chat_id: chatId, text } } as any) as any;
  const message = team.messages.get(data.id)!;
  const mention = [...team.notifications.values()].find(
    ({ association }) => association.message_id === data.id,
  )!;
  await screen.findByText(/Who brings/);
  await act(() => delay(100));
  expect([message.seen_by, mention.is_read]).toEqual([['m_ana_demo'], false]);

  await act(async () => void host.dismissModal(host.getModals()[0]!.id));
  await waitFor(() => expect([message.seen_by.length, mention.is_read]).toEqual([2, true]));
});

it('reads with the chat also what was deleted before anybody saw it', async () => {
  let messageId = '';
  const { team } = await openGroup('m_jonas_demo', (prepared) => {
    const world = { tell: () => undefined, tellAccounts: () => undefined };
    const ana: any = { world, team: prepared, me: prepared.members.get('m_ana_demo'), uploads: [] };
    const body = { chat_id: getGroup(prepared).id, text: 'The wrong chat' };
    const { data } = chatCalls['POST messages']!({ ...ana, body }) as any;
    chatCalls['DELETE messages/{id}']!({ ...ana, params: data });
    messageId = data.id;
  });
  const notified = [...team.notifications.values()].filter(
    ({ receiver, association }) => receiver.id === 'm_jonas_demo' && association.message_id === messageId,
  );
  expect(notified).toHaveLength(1);
  await waitFor(() => expect(notified[0]!.is_read).toBe(true));
  expect(team.messages.get(messageId)!.seen_by).not.toContain('m_jonas_demo'); // a service may refuse that
});
