import { createInstance } from 'i18next';
import chat from '@/frame/locales/en/chat.json';
import { getChatTitleFromMembers } from './titles';

it.each([
  ['Jonas Berg', [{ name: 'Jonas Berg' }, { removed: true }]],
  ['Jonas and Priya', [{ name: 'Jonas Berg' }, { name: 'Ana Lind', removed: true }, { name: 'Priya' }]],
  ['Removed User', [{ removed: true }, { removed: true }]],
  ['Ana Lind', [{ name: 'Ana Lind', removed: true }]],
])('calls a chat "%s" after those who are still there, if any', async (title, members) => {
  const t = await createInstance().init({ lng: 'en', resources: { en: { chat } }, defaultNS: 'chat' });
  expect(getChatTitleFromMembers(members, t)).toBe(title);
});
