import { fireEvent, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { getTask } from '@/domain/accessors';
import type { TaskRecord } from '@/store/records';
import { drawTeam, settle, team, tell, writes } from '../test_team';
import { TaskSingleScreen } from './task_screen';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));

const task: TaskRecord = {
  id: 't1',
  nice_id: 'WEB-1',
  name: 'Choose photos',
  description: 'Five pictures',
  project: 'p1',
  task_group: 'g1',
  created_by: 'ana',
  order: 1,
};
const other: TaskRecord = { id: 't2', name: 'Ask Priya', project: 'p1', task_group: 'g1', order: 2 };

const personal: TaskRecord = { id: 't3', name: 'Book the train' };

const draw = (shown: TaskRecord = task, role = 'regular', refusal?: typeof team.refusal) =>
  drawTeam(
    role,
    [shown, other, personal],
    <TaskSingleScreen componentId="c1" taskId={shown.id} dismissId="1" />,
    refusal,
  );

const FIELDS = [
  'Status',
  'List',
  'Assignees',
  'Due Date',
  'Start Date',
  'Reminder',
  'Task dependency',
  'Story Points',
  'Notifications',
  'Visibility',
];

it.each<[string, Partial<TaskRecord>, string, string[]]>([
  ['a task', {}, 'regular', FIELDS],
  ['a task for a guest', {}, 'client', FIELDS.filter((field) => field !== 'Visibility')],
  ['a subtask', { task: 't2', task_group: null }, 'regular', ['Assignees', 'Due Date']],
  [
    'a personal to-do',
    { project: null, task_group: null },
    'regular',
    ['Due Date', 'Start Date', 'Reminder'],
  ],
  ['a part of a personal to-do', { project: null, task_group: null, task: 't3' }, 'regular', ['Due Date']],
])('%s has the fields of its kind', async (_case, props, role, expected) => {
  await draw({ ...task, ...props }, role);
  expect(FIELDS.filter((field) => screen.queryByText(field))).toEqual(expected);
});

const press = (text: string) => userEvent.click(screen.getByText(text));
const getPoints = () => screen.getByLabelText<HTMLInputElement>('Story Points');

it('follows a colleague, and sends only what the user has changed', async () => {
  await draw();
  await tell('TASK_UPDATE_SOCKET', { taskId: 't1', task: { story_points: 5, description: 'Six pictures' } });
  expect(getPoints().value).toBe('5');
  fireEvent.focus(getPoints());
  fireEvent.blur(getPoints());
  await press('Six pictures');
  await press('Comments');
  await press('General');
  expect(writes).toEqual([]);

  fireEvent.change(getPoints(), { target: { value: '2,5' } });
  fireEvent.blur(getPoints());
  expect(writes).toEqual([['put tasks/t1', expect.objectContaining({ story_points: 2 })]]);
});

it('sends the description of a task without a name', async () => {
  await draw({ ...task, name: '', description: '' });
  const field = screen.getByLabelText('Description');
  fireEvent.focus(field);
  fireEvent.change(field, { target: { value: 'Seven pictures' } });
  fireEvent.blur(field);
  await settle();
  expect(writes).toEqual([['put tasks/t1', expect.objectContaining({ description: 'Seven pictures' })]]);
});

it('keeps the task that it holds when the service does not answer', async () => {
  await draw(task, 'regular', { status: 500, message: 'Down' });
  expect(screen.getByText('Choose photos')).toBeTruthy();
  expect(getTask('t1')).toEqual(task);
});

it('offers another try for a task that could not be fetched', async () => {
  const known: TaskRecord[] = [];
  const element = <TaskSingleScreen componentId="c1" taskId="WEB-1" dismissId="1" />;
  await drawTeam('regular', known, element, { status: 500, message: 'Down' });
  expect(screen.queryByLabelText('Description')).toBeNull();

  known.push(task);
  team.refusal = undefined;
  await press('Try again');
  await settle();
  expect(screen.getByText('Choose photos')).toBeTruthy();
});
