import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { taskCreate } from '@/navigation/layouts';
import { host, type ComponentLayout } from '@/navigation';
import { store } from '@/store';
import type { Row, Team } from '../../../service/world';

const openForm = (values: Parameters<typeof taskCreate>[0], member = 'm_mara_demo') =>
  openAs(member, () => taskCreate(values));
const typeName = async (value: string) =>
  fireEvent.change(await screen.findByLabelText('Name'), { target: { value } });
const isDisabled = (button: string) =>
  screen.getByText(button).closest('[role="button"], button')!.getAttribute('aria-disabled') === 'true';
const press = () => userEvent.click(screen.getByText('Create Task'));
const findTask = (team: Team, name: string): Row => {
  const task = [...team.tasks.values()].find((one) => one.name === name);
  expect(task).toBeDefined();
  return task!;
};

it('puts the task where the column of the board says', async () => {
  const { team } = await openForm({ defaultValues: {} });
  const group = [...team.task_groups.values()].find(
    ({ project, name }) => project === 'p_website' && name === 'Review',
  )!;
  const channel = [...team.fields.values()].find(({ name }) => name === 'Channel')!;
  const fields = [{ id: channel.id, value: 'Café' }];
  const { stack } = taskCreate({
    defaultValues: { project: 'p_website', task_group: group.id, milestone: 'ms_design', fields },
  });
  await host.setRoot({ root: { stack: { children: [stack.children[0] as ComponentLayout] } } });
  await typeName('Paint the door');
  await screen.findByText('Review');
  await press();
  await waitFor(() =>
    expect(findTask(team, 'Paint the door')).toMatchObject({
      project: 'p_website',
      task_group: group.id,
      milestone: 'ms_design',
      fields,
    }),
  );
});

it('takes no value of a field that the task’s own row would refuse', async () => {
  const { team } = await openForm({ defaultValues: { project: 'p_website' } });
  await typeName('Paint the door');
  await userEvent.click(await screen.findByText('More fields'));
  const type = async (label: string, value: string) =>
    fireEvent.change(await screen.findByLabelText(label), { target: { value } });
  await type('Effort in days', 'abc');
  await type('Cost', '12.5 EUR');
  await type('Page', 'example.com');
  await type('Contact', 'nobody'); // still in the box
  await waitFor(() => expect(isDisabled('Create Task')).toBe(false));
  await press();
  await waitFor(() => findTask(team, 'Paint the door'));
  expect(
    findTask(team, 'Paint the door')
      .fields.map(({ value }: Row) => value)
      .sort(),
  ).toEqual([12.5, 'example.com']);
});

it.each([
  ['deletes', { type: 'PROJECT_REMOVE_SOCKET', payload: { projectId: 'p_website' } }],
  [
    'archives',
    { type: 'PROJECT_UPDATE_SOCKET', payload: { projectId: 'p_website', project: { archived: true } } },
  ],
])('keeps what was typed and asks for another project when a colleague %s the one', async (_case, event) => {
  const { team } = await openForm({ defaultValues: { project: 'p_website' }, hiddenFields: ['project'] });
  await typeName('Paint the door');
  await waitFor(() => expect(isDisabled('Create Task')).toBe(false));
  act(() => void store.dispatch(event));
  await waitFor(() => expect(isDisabled('Create Task')).toBe(true));
  await userEvent.click(screen.getByRole('combobox', { name: 'Project' }));
  await userEvent.click(await screen.findByText('New roastery'));
  await waitFor(() => expect(isDisabled('Create Task')).toBe(false));
  await press();
  await waitFor(() => expect(findTask(team, 'Paint the door').project).toBe('p_roastery'));
});

it('makes the first list of a project', async () => {
  await openAs(
    'm_mara_demo',
    () => taskCreate({ defaultValues: { project: 'p_website' } }),
    ({ milestones }) => milestones.clear(),
  );
  await userEvent.click(await screen.findByText('Create a List'));
  const name = await screen.findByPlaceholderText('Give it a name...');
  fireEvent.change(name, { target: { value: 'Backlog' } });
  await userEvent.click(screen.getByRole('button', { name: 'Create' }));
  await screen.findByText('Backlog');
});

it('makes a personal task without a project, and offers no template to a guest', async () => {
  const { team } = await openForm({ hiddenFields: ['project'], withPersonal: true }, 'm_guest_demo');
  await typeName('Buy bread');
  expect(screen.queryByText('Template')).toBeNull();
  await press();
  await waitFor(() => expect(findTask(team, 'Buy bread').project).toBeNull());
});

it('makes a personal task where there is no project yet', async () => {
  const { team } = await openAs(
    'm_mara_demo',
    () => taskCreate({ defaultValues: {} }),
    ({ projects }) => projects.clear(),
  );
  await typeName('Call the dentist');
  expect(screen.queryByText('Project')).toBeNull();
  await press();
  await waitFor(() => expect(findTask(team, 'Call the dentist').project).toBeNull());
});

it('fetches a project’s lists once more when they could not be loaded', async () => {
  const trouble = { method: 'GET', path: 'milestones', status: 500 };
  await openAs(
    'm_mara_demo',
    () => taskCreate({ defaultValues: { project: 'p_website' } }),
    () => AjaxService({ method: 'post', url: 'test/disturb', data: trouble }),
  );
  await userEvent.click(await screen.findByText('Try again'));
  await screen.findByText('Concept');
});
