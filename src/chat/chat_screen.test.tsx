import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { host } from '@/navigation';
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
  let chatId = '';
  const { team } = await openAs(
    'm_mara_demo',
    () => chat({ chatId }),
    (prepared) => {
      chatId = getGroup(prepared).id;
      addNotes(prepared, 1);
    },
  );
  await screen.findByText('Note 1.');
  addNotes(team, 2);
  act(() => void store.dispatch({ type: 'MARK_ALL_FOR_REFETCH' }));
  await screen.findByText('Note 2.');
});

it('leaves a chat that somebody else has removed, also when a link leads to it later', async () => {
  const alerts: string[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  let chatId = '';
  const { team } = await openAs(
    'm_ana_demo',
    () => chat({ chatId }),
    (prepared) => {
      chatId = getGroup(prepared).id;
    },
  );
  await screen.findByRole('heading', { name: 'Saturday shift' });
  team.chats.delete(chatId);
  act(() => void store.dispatch({ type: 'DISCUSSION_REMOVE_SOCKET', payload: { discussionId: chatId } }));
  const notice = 'This chat is no longer open to you.';
  await waitFor(() => expect(alerts).toEqual([notice]));

  await openAs('m_ana_demo', () => chat({ chatId: 'none' }));
  await waitFor(() => expect(alerts).toEqual([notice, notice]));
  stop();
});

it('goes on with a changed text that was refused', async () => {
  let chatId = '';
  await openAs(
    'm_mara_demo',
    () => chat({ chatId }),
    (prepared) => {
      chatId = getGroup(prepared).id;
    },
  );
  await screen.findByText('I do. I open at seven.');
  const message = store.getState().messages.items.find(({ text }) => text === 'I do. I open at seven.')!;
  const getText = () => store.getState().messages.items.find(({ id }) => id === message.id)?.text;
  const edit = async () => {
    act(() => void beginEdit(message));
    await screen.findByRole('button', { name: 'Save' });
    return screen.getByPlaceholderText<HTMLTextAreaElement>('Post a message…');
  };
  await AjaxService({
    url: 'test/disturb',
    method: 'post',
    data: { method: 'PUT', path: 'messages/{id}', status: 500 },
  });
  fireEvent.change(await edit(), { target: { value: 'I do. I open at eight.' } });
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Save' })));
  await screen.findByRole('button', { name: 'Send' });
  await waitFor(() => expect(getText()).toBe(message.text));
  const again = await edit();
  expect(again.value).toBe('I do. I open at eight.');
});

it('tells the service what the user has seen', async () => {
  let chatId = '';
  const { team } = await openAs(
    'm_jonas_demo',
    () => chat({ chatId }),
    (prepared) => {
      chatId = getGroup(prepared).id;
    },
  );
  const messages = [...team.messages.values()].filter((message) => message.chat === chatId);
  await waitFor(() => expect(messages.every(({ seen_by }) => seen_by.includes('m_jonas_demo'))).toBe(true));
});

it('counts nothing as seen or read that another screen covers', async () => {
  let chatId = '';
  const { world, team } = await openAs(
    'm_jonas_demo',
    () => chat({ chatId }),
    (prepared) => {
      chatId = getGroup(prepared).id;
    },
  );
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
