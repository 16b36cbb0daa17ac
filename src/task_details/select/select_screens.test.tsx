import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { drawTeam, tell } from '../test_team';
import { TaskListSelectScreen, TaskSelectScreen } from './select_screens';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
jest.mock('@/navigation/openers', () => ({
  ...jest.requireActual('@/navigation/openers'),
  dismissModal: jest.fn(async () => undefined),
}));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));

const PROJECTS = [
  { id: 'p1', name: 'Shop' },
  { id: 'p2', name: 'Market' },
];
const GROUPS = [
  { id: 'g1', name: 'To do', project: 'p1', order: 0 },
  { id: 'g2', name: 'Done', project: 'p1', order: 1 },
  { id: 'g3', name: 'Stalls', project: 'p2', order: 0 },
];
const TASKS = [
  { id: 't1', name: 'Paint', project: 'p1', task_group: 'g1' },
  { id: 't2', name: 'Sweep', project: 'p1', task_group: 'g2' },
];

const addLists = async () => {
  await tell('PROJECTS_FETCH_SUCCEEDED', { projects: PROJECTS });
  await tell('TASK_GROUPS_FETCH_SUCCEEDED', { taskGroups: GROUPS });
};

async function choose(box: string, choice: string) {
  await userEvent.click(screen.getByRole('button', { name: new RegExp(`${box}$`) }));
  await userEvent.click(await screen.findByRole('button', { name: choice }));
}

it('gives the list with its project, and never the list of another project', async () => {
  const onSubmit = jest.fn();
  const element = (
    <TaskListSelectScreen componentId="c1" projectId="p1" taskGroupId="g2" onSubmit={onSubmit} />
  );
  await drawTeam('regular', TASKS, element);
  await addLists();
  expect(screen.getByRole('button', { name: /Done$/ })).toBeTruthy(); // the first list doesn't push it out

  await choose('Shop', 'Market');
  const submit = screen.getByRole('button', { name: 'Submit' });
  expect(submit).toHaveProperty('disabled', true);

  await choose('Select Status', 'Stalls');
  await userEvent.click(submit);
  expect(onSubmit.mock.calls).toEqual([[{ taskGroup: 'g3', project: 'p2' }]]);
});

it('offers the tasks of the chosen list', async () => {
  const onSubmit = jest.fn();
  await drawTeam('regular', TASKS, <TaskSelectScreen componentId="c1" projectId="p1" onSubmit={onSubmit} />);
  await addLists();
  await choose('Select Status', 'Done');
  await userEvent.click(screen.getByRole('button', { name: /Select Task$/ }));
  const sweep = await screen.findByRole('button', { name: 'Sweep' });
  expect(screen.queryByRole('button', { name: 'Paint' })).toBeNull();
  await userEvent.click(sweep);
  await userEvent.click(screen.getByRole('button', { name: 'Submit' }));
  expect(onSubmit.mock.calls).toEqual([[{ task: 't2', project: 'p1' }]]);
});
