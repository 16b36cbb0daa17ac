import { fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { confirm } from '@/platform/confirm';
import { store } from '@/store';
import type { MilestoneRecord, TaskRecord } from '@/store/records';
import { alerts, drawTeam, settle, writes } from '../test_team';
import { TaskDueDate, TaskStartDate } from './date_rows';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
jest.mock('@/platform/confirm', () => ({ confirm: jest.fn() }));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));

const may = (day: number, hour = 9) => new Date(2024, 4, day, hour).toISOString();
const milestone = (props?: Partial<MilestoneRecord>): MilestoneRecord => ({
  id: 'm1',
  name: 'Launch',
  project: 'p1',
  start: Date.parse(may(5)),
  end: Date.parse(may(20)),
  ...props,
});

interface Case {
  task?: Partial<TaskRecord>;
  milestone?: MilestoneRecord;
  hasAutoMilestones?: boolean;
  /** to the question that the date brings up */
  answer?: boolean;
}

async function pick(field: 'Due Date' | 'Start Date', day: number, hour: number, given: Case) {
  const task: TaskRecord = { id: 't1', name: 'Paint', project: 'p1', milestone: 'm1', ...given.task };
  const Row = field === 'Due Date' ? TaskDueDate : TaskStartDate;
  jest.mocked(confirm).mockReset().mockResolvedValue(!!given.answer);
  await drawTeam('regular', [task], <Row id="t1" />);
  if (given.milestone) {
    const payload = { projectId: 'p1', milestones: [given.milestone] };
    store.dispatch({ type: 'MILESTONES_FETCH_SUCCEEDED', payload });
  }
  const projectProps = { auto_milestones: !!given.hasAutoMilestones };
  store.dispatch({ type: 'PROJECT_UPDATE_SOCKET', payload: { projectId: 'p1', project: projectProps } });
  await settle();

  await userEvent.click(screen.getByText(field));
  const entry = `2024-05-${String(day).padStart(2, '0')}T${String(hour).padStart(2, '0')}:00`;
  fireEvent.change(await screen.findByLabelText('Date and time'), { target: { value: entry } });
  await userEvent.click(screen.getByText('Confirm'));
  await waitFor(() => expect(screen.queryByText('Confirm')).toBeNull());
  await settle();
  expect(confirm).toHaveBeenCalledTimes(given.answer === undefined ? 0 : 1);
  return writes.map(([call, body]) => [call, JSON.parse(JSON.stringify(body))]);
}

const dates = (props: object) => ['put tasks/t1', props];

describe('a due date', () => {
  it.each<[string, number, Case, unknown[]]>([
    [
      'takes a start along that lies a day or more after it',
      10,
      { task: { start_date: may(12) } },
      [dates({ due_date: may(10), start_date: may(8) })],
    ],
    [
      'leaves a start alone that lies less than a day after it',
      10,
      { task: { start_date: may(10, 20) } },
      [dates({ due_date: may(10) })],
    ],
    ['is not sent again', 10, { task: { due_date: may(10), start_date: may(12) } }, []],
    ['is refused before the start of the milestone', 2, { milestone: milestone() }, []],
    ['may not extend the milestone', 25, { milestone: milestone(), answer: false }, []],
    [
      'extends the milestone first',
      25,
      { milestone: milestone(), answer: true },
      [['put milestones/m1', { end: may(25) }], dates({ due_date: may(25) })],
    ],
    [
      'leaves automatic milestones to the service',
      25,
      { milestone: milestone(), hasAutoMilestones: true },
      [dates({ due_date: may(25) })],
    ],
    [
      'is free in a plain list',
      2,
      { milestone: milestone({ is_list: true }) },
      [dates({ due_date: may(2) })],
    ],
  ])('%s', async (_case, day, given, expected) => {
    expect(await pick('Due Date', day, 9, given)).toEqual(expected);
    const isRefused = !expected.length && !!given.milestone && given.answer === undefined;
    expect(alerts).toHaveLength(isRefused ? 1 : 0);
  });
});

describe('a start date', () => {
  const task = { due_date: may(10) };

  it.each<[string, number, Case, unknown[]]>([
    ['less than a day after the due date', 10, { task }, [dates({ start_date: may(10, 20) })]],
    ['a day after it, which the user takes back', 11, { task, answer: false }, []],
    [
      'a day after it, with a new due date',
      11,
      { task, answer: true },
      [dates({ start_date: may(11, 20), due_date: may(13, 20) })],
    ],
  ])('%s', async (_case, day, given, expected) => {
    expect(await pick('Start Date', day, 20, given)).toEqual(expected);
  });
});
