import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { removeFile } from '@/domain/files/actions';
import { openAs, whileHeld } from '@/frame/test_app';
import { chat } from '@/navigation/layouts';
import type { MessageAttachment } from '@/store/records';
import { blank } from '../../../service/blank';
import type { Team } from '../../../service/world';

const photo = {
  id: 'f_photo',
  name: 'oops.jpg',
  thumbnail: '',
  uri: '',
  download: '',
  url: 'https://a.test/oops.jpg',
};

/** Opens a chat in which Mara has just sent that file. */
async function openChat(file: MessageAttachment, type = 'text') {
  let chatId = '';
  const add = (team: Team) => {
    chatId = [...team.chats.values()].find(({ name }) => name === 'Saturday shift')!.id;
    const sent = { id: 'x_file', chat: chatId, author: 'm_mara_demo', type, attachments: [file] };
    team.messages.set('x_file', blank.message(sent));
  };
  return openAs('m_mara_demo', () => chat({ chatId }), add);
}

it.each(['text', 'audio'])('a file that was sent by mistake can be taken back (%s)', async (type) => {
  const { team } = await openChat(photo, type);
  fireEvent.click(await screen.findByRole('button', { name: 'Message menu' }));
  const remove = await screen.findByRole('button', { name: 'Delete Message' });
  expect(screen.queryByRole('button', { name: 'Edit Message' })).toBeNull();
  fireEvent.click(remove);
  await waitFor(() => expect(team.messages.get('x_file')!.is_deleted).toBe(true));
});

it('a file whose removal is refused stands there again', async () => {
  await openChat(photo);
  await screen.findByRole('button', { name: 'oops.jpg' });
  const trouble = { method: 'DELETE', path: 'files/{id}', status: 500 };
  await AjaxService({ url: 'test/disturb', method: 'post', data: trouble });
  await whileHeld('DELETE /files/f_photo', async () => {
    act(() => void removeFile('f_photo').catch(() => undefined));
    await screen.findByText('This file has been removed');
  });
  await screen.findByRole('button', { name: 'oops.jpg' });
});

it.each([
  ['text', 'This file has been removed'],
  ['audio', 'This voice message has been removed'],
])('a removed file says so (%s)', async (type, text) => {
  await openChat({ ...photo, url: '' }, type);
  await screen.findByText(text);
});
