import { format } from 'date-fns';
import { beginChoice, chooseDay, getMarks } from './date_range';

const now = new Date(2026, 4, 10, 15, 30);
const write = (moment: number) => format(moment, 'd HH:mm');
const choose = (...days: number[]) =>
  days.reduce((choice, day) => chooseDay(choice, new Date(2026, 4, day)), beginChoice(undefined, now));

it.each([
  ['nothing', [], '10 00:00', '14 23:59'],
  ['a later day', [20], '10 00:00', '20 23:59'],
  ['today', [10], '10 00:00', '10 23:59'],
  ['an earlier day, which turns the start into the end', [5], '5 00:00', '10 23:59'],
  ['a day inside a closed range', [20, 15], '15 00:00', '20 23:59'],
  ['a day behind a closed range', [20, 25], '25 00:00', '25 23:59'],
  ['the end of the next range', [20, 25, 28], '25 00:00', '28 23:59'],
])('after a tap on %s', (_case, days, start, end) => {
  const range = choose(...days);
  expect([write(range.start), write(range.end)]).toEqual([start, end]);
});

it('keeps the given range until a day is tapped', () => {
  const value = { start: now.getTime(), end: now.getTime() + 5 };
  expect(beginChoice(value, new Date(0))).toMatchObject(value);
});

it('marks every day of the period', () => {
  const marks = getMarks(choose(11), { color: 'green', textColor: 'black' });
  expect(
    Object.entries(marks).map(([day, { startingDay, endingDay }]) => [day, startingDay, endingDay]),
  ).toEqual([
    ['2026-05-10', true, false],
    ['2026-05-11', false, true],
  ]);
});
