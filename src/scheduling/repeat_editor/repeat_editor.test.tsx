import { fireEvent, screen, waitFor } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { resourceRepeatEditor } from '@/navigation/layouts';
import type { RecurrenceSchedule, RecursionRuleRecord } from '@/store/records';
import { blank } from '../../../service/blank';

const onSubmit = jest.fn<void, [Partial<RecursionRuleRecord>]>();
beforeEach(() => onSubmit.mockClear());

const press = async (name: string, role = 'button') =>
  fireEvent.click(await screen.findByRole(role, { name }));

async function choose(select: string, option: string) {
  await press(select, 'combobox');
  await press(option, 'checkbox');
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: option })).toBeNull());
}

function type(field: string, text: string) {
  const input = screen.getByRole('textbox', { name: field });
  fireEvent.focus(input);
  fireEvent.change(input, { target: { value: text } });
}

const ID = 'rule_own';
const makeRule = (schedule: RecurrenceSchedule) => blank.rule({ id: ID, project: 'p_website', schedule });

/** The editor of an item that doesn't repeat yet, or of one whose rule has that id. */
const open = (rule?: string, schedule?: RecurrenceSchedule) =>
  openAs(
    'm_mara_demo',
    () => resourceRepeatEditor({ projectId: 'p_website', rule, onSubmit }),
    ({ rules }) => schedule && rules.set(ID, makeRule(schedule)),
  );

it('begins with Mondays, and hands on the chosen status', async () => {
  await open();
  await screen.findByRole('checkbox', { name: 'Monday', checked: true });
  expect(screen.queryByRole('button', { name: 'Disable' })).toBeNull();
  await choose('Based on', 'status');
  await choose('Status', 'Review');
  await press('Set Recurring');
  expect(onSubmit).toHaveBeenCalledWith({
    type: 'status',
    trigger: expect.any(String),
    schedule: null,
    till: null,
  });
});

it('offers no status for a personal to-do', async () => {
  await openAs('m_mara_demo', () => resourceRepeatEditor({ onSubmit }));
  await press('Based on', 'combobox');
  await screen.findByRole('checkbox', { name: 'completion' });
  expect(screen.queryByRole('checkbox', { name: 'status' })).toBeNull();
});

it("names the zone when it tells a time by the rule's clock", async () => {
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(420);
  const rule = { ...makeRule({ d: [2], t: [9 * 3600] }), tz_offset: -330, tz_iana: 'Asia/Kolkata' };
  await openAs(
    'm_mara_demo',
    () => resourceRepeatEditor({ projectId: 'p_website', rule: ID, onSubmit }),
    ({ rules }) => rules.set(ID, rule),
  );
  await screen.findByRole('button', { name: 'At: 9:00' });
  screen.getByText('(Asia/Kolkata)');
  jest.restoreAllMocks();
});

it('counts what is still being typed, and keeps it when the same is chosen again', async () => {
  await open();
  await choose('Period', 'month');
  type('Every', '3');
  type('On day', '40');
  await choose('Preset', 'Custom');
  await choose('Period', 'months');
  await press('on date', 'radio');
  await press('Set Recurring');
  const schedule = { M: [1, 4, 7, 10], D: [31], t: [9 * 3600] };
  expect(onSubmit).toHaveBeenCalledWith({ type: 'date', schedule, till: null });
});

it.each<[string, RecurrenceSchedule, () => unknown, RecurrenceSchedule]>([
  [
    'an occurrence takes the place of a week',
    { M: [1, 7], wm: [3], d: [2], t: [0] },
    () => type('Week', '2'),
    { M: [1, 7], dc: [2], d: [2], t: [0] },
  ],
  [
    'a date takes the place of a week',
    { M: [1, 7], wm: [3], d: [2], t: [0] },
    () => press('on date', 'radio'),
    { M: [1, 7], D: [1], t: [0] },
  ],
  [
    'Monday takes the place of the last chosen day',
    { dy: [1, 201], d: [6], t: [0] },
    () => press('Friday', 'checkbox'),
    { dy: [1, 201], d: [2], t: [0] },
  ],
  [
    'no day lies before all months',
    { M: [1, 7], D: [1], t: [0] },
    () => type('On day', '-400'),
    { M: [1, 7], D: [-31], t: [0] },
  ],
  [
    '"Custom" is what an existing rule is already',
    { M: [1, 7], D: [1], t: [0] },
    () => choose('Preset', 'Custom'),
    { M: [1, 7], D: [1], t: [0] },
  ],
])('makes schedules that fall due: %s', async (_case, schedule, change, sent) => {
  await open(ID, schedule);
  await screen.findByRole('button', { name: 'Disable' });
  await change();
  await press('Set Recurring');
  expect(onSubmit).toHaveBeenCalledWith({ type: 'date', schedule: sent, till: null });
});

it('waits for the rule, and offers another try when it cannot be read', async () => {
  const { team } = await open(ID);
  await screen.findByText('This could not be loaded.');
  expect(screen.queryByRole('button', { name: 'Set Recurring' })).toBeNull();

  const schedule = { d: [3], t: [0] };
  team.rules.set(ID, makeRule(schedule));
  await press('Try again');
  await press('Set Recurring');
  expect(onSubmit).toHaveBeenCalledWith({ type: 'date', schedule, till: null });
});
