import { fireEvent, screen, waitFor } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { setMotion } from '@/navigation';
import { milestoneSingle, projectMilestones } from '@/navigation/layouts';
import { store } from '@/store';
import { edit, remove } from '../../../service/resource';
import { kinds } from '../../../service/kinds';

const refuse = (method: string, path: string) =>
  AjaxService({ method: 'post', url: 'test/disturb', data: { method, path, status: 500 } });
const website = () => projectMilestones({ projectId: 'p_website' });

it('takes a milestone off the roadmap of those from whom a colleague hides it', async () => {
  const { world, team } = await openAs('m_guest_demo', website);
  const card = await screen.findByRole('button', { name: /^Design/ });
  expect(card.textContent).toMatch(/Open tasks/);
  expect(screen.queryByRole('button', { name: 'Create a milestone' })).toBeNull();
  const mara = { world, team, me: team.members.get('m_mara_demo') } as Parameters<typeof edit>[0];
  edit(mara, kinds.milestones, team.milestones.get('ms_design')!, { hidden: ['client'] });
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Design/ })).toBeNull());
  expect(screen.getByRole('button', { name: /^Concept/ })).toBeTruthy();
});

it('tells an empty roadmap from one that could not be loaded', async () => {
  const empty = () => projectMilestones({ projectId: 'p_everyday' });
  await openAs('m_mara_demo', empty, () => refuse('GET', 'milestones'));
  fireEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByRole('button', { name: 'Create a new milestone' });

  await openAs('m_guest_demo', empty, ({ projects }) =>
    projects.get('p_everyday')!.members.push('m_guest_demo'),
  );
  await screen.findByText('No milestones yet');
  expect(screen.queryByRole('button', { name: 'Create a new milestone' })).toBeNull();
});

it('finds a milestone by the name of the status that it stands for', async () => {
  await openAs('m_mara_demo', website, (team) => {
    const status = [...team.task_groups.values()].find(({ project }) => project === 'p_website')!;
    status.name = 'Paper work';
    Object.assign(team.milestones.get('ms_design')!, { name: '', task_group: status.id });
  });
  await screen.findAllByText('Paper work'); // it is also what the next one depends on
  fireEvent.click(screen.getByLabelText('Search'));
  fireEvent.change(await screen.findByPlaceholderText(/^Search/), { target: { value: 'paper' } });
  await waitFor(() => expect(screen.queryByText('Concept')).toBeNull());
  await screen.findByText('Paper work');
});

it('counts, completes and adds the tasks of a milestone', async () => {
  const { team } = await openAs('m_mara_demo', () => milestoneSingle({ milestoneId: 'ms_someday' }));
  await screen.findByText('No tasks yet');
  expect(screen.getByText('No dates')).toBeTruthy();
  expect(screen.queryByText('Duration')).toBeNull();

  const field = screen.getByPlaceholderText<HTMLInputElement>('Add a new task…');
  const add = (name: string) => {
    fireEvent.change(field, { target: { value: name } });
    fireEvent.keyDown(field, { key: 'Enter' });
  };
  await refuse('POST', 'tasks');
  add('Ask for offers');
  await waitFor(() => expect(field.value).toBe('Ask for offers')); // back after the refusal
  add('Ask for offers');
  await screen.findByText('Ask for offers');
  const find = () => [...team.tasks.values()].find(({ name }) => name === 'Ask for offers');
  await waitFor(() => expect(find()).toMatchObject({ milestone: 'ms_someday', project: 'p_wholesale' }));

  // Its row is drawn anew once it has its id.
  await waitFor(() => expect(store.getState().tasks.items.map(({ id }) => id)).toContain(find()!.id));
  fireEvent.click(screen.getByRole('checkbox'));
  fireEvent.click(await screen.findByRole('button', { name: 'Show 1 Completed Task' }));
  expect(screen.getByText('100%')).toBeTruthy();
  await screen.findByText('Ask for offers');
});

it('adds tasks that are typed while the lists of the project are still being loaded', async () => {
  const { team } = await openAs('m_mara_demo', () => milestoneSingle({ milestoneId: 'ms_someday' }));
  const field = await screen.findByPlaceholderText('Add a new task…');
  const names = ['Ask for offers', 'Compare them'];
  for (const name of names) {
    fireEvent.change(field, { target: { value: name } });
    fireEvent.keyDown(field, { key: 'Enter' });
  }
  const getAdded = () => [...team.tasks.values()].filter(({ milestone }) => milestone === 'ms_someday');
  await waitFor(() =>
    expect(
      getAdded()
        .map(({ name }) => name)
        .sort(),
    ).toEqual(names),
  );
});

it('says that a colleague has removed the milestone', async () => {
  const { world, team } = await openAs('m_mara_demo', () => milestoneSingle({ milestoneId: 'ms_design' }));
  await screen.findByText('Progress');
  const ana = { world, team, me: team.members.get('m_ana_demo') } as Parameters<typeof edit>[0];
  remove(ana, kinds.milestones, team.milestones.get('ms_design')!);
  await screen.findByText('This milestone has been removed.');
});

it('asks no more for a milestone that is removed from its own screen', async () => {
  const { team } = await openAs('m_mara_demo', website);
  setMotion(true); // the screen takes a moment to close
  fireEvent.click(await screen.findByRole('button', { name: /^Design/ }));
  fireEvent.click(await screen.findByRole('button', { name: 'Milestone menu' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Remove' }));
  await waitFor(() => expect(team.milestones.has('ms_design')).toBe(false));
  await waitFor(() => expect(screen.queryByText('Progress')).toBeNull());
  setMotion(false);
  expect(store.getState().milestones.items.map(({ id }) => id)).not.toContain('ms_design');
});
