import { render } from '@testing-library/react';
import { LocaleContext, makeLocaleSettings } from '@/core/locale';
import { DateTimeText, type DateTimeTextProps } from './date_time_text';

const locale = makeLocaleSettings({ date_format: 'dd/mm/yyyy' }, false);
const read = (props: DateTimeTextProps) =>
  render(
    <LocaleContext value={locale}>
      <DateTimeText {...props} />
    </LocaleContext>,
  ).container.textContent;

beforeEach(() => jest.useFakeTimers({ now: new Date('2024-06-10T12:00:00') }));
afterEach(() => jest.useRealTimers());

const may2 = new Date(2024, 4, 2, 12);

it.each<[string, DateTimeTextProps, string]>([
  ['a date', { children: may2, format: 'date' }, '2 May'],
  ['milliseconds', { children: may2.getTime(), format: 'date' }, '2 May'],
  ['milliseconds as text', { children: ` ${may2.getTime()} `, format: 'date' }, '2 May'],
  ['a time-stamp', { children: may2.toISOString(), format: 'date' }, '2 May'],
  ['the first of several children', { children: [may2, 'x'], format: 'date' }, '2 May'],
  ['no date', { format: 'date' }, '10 Jun'],
  ['0, which is now and not 1970', { children: 0, format: 'date' }, '10 Jun'],
  ['an empty text', { children: '', format: 'date' }, '10 Jun'],
  ['a text that is no date', { children: 'soon', format: 'date' }, ''],
  ['a pattern', { children: may2, format: 'yyyy' }, '2024'],
  ['neither format nor distance', { children: may2 }, ''],
  ['a distance, whatever the format', { children: may2, format: 'date', fromNow: true }, 'about 1 month ago'],
])('%s', (_case, props, expected) => expect(read(props)).toBe(expected));
