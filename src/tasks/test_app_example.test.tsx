import { fireEvent, screen, waitFor } from '@testing-library/react';
import { allTasks, taskSingle } from '@/navigation/layouts';
import { openAs } from '@/frame/test_app';
import { editTask } from '../../service/calls/tasks';

it('saves the points of a task', async () => {
  const { team } = await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  const points = await screen.findByLabelText<HTMLInputElement>('Story Points');
  fireEvent.focus(points);
  fireEvent.change(points, { target: { value: '5' } });
  fireEvent.blur(points);
  await waitFor(() => expect(team.tasks.get('t_photos_demo')!.story_points).toBe(5));
});

it('hides the visibility from a guest', async () => {
  await openAs('m_guest_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  await screen.findByText('Due Date');
  expect(screen.queryByText('Visibility')).toBeNull();
});

it('shows on the board what a colleague changes', async () => {
  const { world, team } = await openAs('m_ana_demo', () => allTasks());
  await screen.findAllByText('Find a baker for the chestnut cake');
  const task = [...team.tasks.values()].find(({ name }) => name.startsWith('Find a baker'))!;
  const mara = { world, team, me: team.members.get('m_mara_demo') };
  editTask(mara as Parameters<typeof editTask>[0], task, { name: 'Bake it ourselves' });
  await screen.findAllByText('Bake it ourselves');
});
