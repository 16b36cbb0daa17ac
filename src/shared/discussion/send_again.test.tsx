import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { delay } from '@/core/utils';
import { sendMessage, type MessageFragment } from '@/domain/messages/actions';
import { breakConnection, openAs } from '@/frame/test_app';
import { chat } from '@/navigation/layouts';
import type { Id } from '@/store/records';

async function openChat() {
  let chatId: Id = '';
  const { team } = await openAs(
    'm_mara_demo',
    () => chat({ chatId }),
    ({ chats }) => (chatId = [...chats.values()].find(({ name }) => name === 'Saturday shift')!.id),
  );
  await screen.findByText('Who has the key to the market stall?');
  const before = team.messages.size;
  return {
    countArrived: () => team.messages.size - before,
    sharedId: [...team.files.keys()][0]!,
    async send(content: MessageFragment, hasArrived: boolean) {
      breakConnection('POST /messages', hasArrived);
      await act(() => sendMessage({ chat: chatId, ...content }).catch(() => undefined));
      await screen.findByText('Failed to send');
    },
  };
}

async function tryAgain() {
  fireEvent.click(await screen.findByText('Failed to send'));
  fireEvent.click(await screen.findByText('Try Again'));
  await act(() => delay(300)); // a second message would arrive by then
}

it('sends nothing twice of which only the answer was lost', async () => {
  const { send, countArrived, sharedId } = await openChat();
  const files = [{ uri: 'data:text/plain;base64,YQ==', name: 'a.txt', type: 'text/plain' }];
  const contents: MessageFragment[] = [
    { type: 'text', text: 'On my way' },
    { type: 'text', files },
    { type: 'audio', files, audio_duration: 3 },
    { type: 'gif', url: 'https://gifs.test/a?smallwidth=1&smallheight=1' },
    { type: 'text', plenor_files: [sharedId] },
  ];
  for (const [index, content] of contents.entries()) {
    await send(content, true);
    await tryAgain();
    expect(screen.queryByText('Failed to send')).toBeNull();
    expect(countArrived()).toBe(index + 1);
  }
  expect(screen.getAllByText('On my way')).toHaveLength(1);
});

it('sends again what has not arrived, and keeps it while nobody can tell', async () => {
  const { send, countArrived } = await openChat();
  await send({ type: 'text', text: 'On my way' }, false);
  breakConnection('GET /messages', true);
  await tryAgain();
  expect(countArrived()).toBe(0);
  await tryAgain();
  await waitFor(() => expect(countArrived()).toBe(1));
  expect(screen.queryByText('Failed to send')).toBeNull();
});
