import type { MessageRecord } from '@/store/records';
import { getSystemMessageBody } from './system_message';

const EVENING = '2027-01-06T01:00:00.000Z';

it.each<[what: string, message: Partial<MessageRecord>, date: string]>([
  [
    'to the minute, though its text says the day elsewhere',
    { system_message_data: { date: EVENING } },
    EVENING,
  ],
  ['from a record', { system_message_data: { date: { iso: EVENING } } }, EVENING],
  ['from its text alone', {}, new Date(2027, 0, 6).toISOString()],
])('reads the new due date %s', (_what, message, date) => {
  const text = 'The deadline is 01/06/2027';
  const noted = { subtype: 'changeTaskDeadline', text, ...message } as MessageRecord;
  expect(getSystemMessageBody(noted)?.date).toBe(date);
});
