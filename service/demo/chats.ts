import { blank } from '../blank';
import type { Team } from '../world';
import { minutesAgo } from './dates';

/** With it the team can start video meetings. */
export function addMeetingAccount(team: Team): void {
  const zoom = blank.external_account({ provider: 'zoom', team: true });
  team.external_accounts.set(zoom.id, zoom);
}

const LINES = [
  'The second batch is out of the roaster.',
  'Smells of cherry. Shall we keep it for the café?',
  'Two kilos for the café, the rest goes into bags.',
  'Labels are printed, **size M** this time.',
  'Perfect, thank you!',
];

/** For measurements: the group chats of two members, each as long as the others. */
export function addManyMessages(team: Team, count: number): void {
  if (!count) return;
  const [mara, ana] = ['m_mara_demo', 'm_ana_demo'];
  const chats = Array.from({ length: 10 }, (_, index) => {
    const members = [blank.chat_member(mara!, true), blank.chat_member(ana!)];
    const chat = blank.chat({ id: `c_long_${index}`, name: `Long chat ${index + 1}`, members });
    team.chats.set(chat.id, chat);
    return chat;
  });
  for (let index = 0; index < count; index++) {
    const chat = chats[index % chats.length]!;
    const author = Math.floor(index / 30) % 2 ? mara : ana;
    const message = blank.message({
      id: `x_long_${index}`,
      chat: chat.id,
      author,
      text: LINES[Math.floor(index / 10) % LINES.length],
      created_at: minutesAgo(30 + (count - index) * 0.3),
      seen_by: [mara, ana],
    });
    team.messages.set(message.id, message);
    chat.last_message_at = message.created_at;
  }
}
