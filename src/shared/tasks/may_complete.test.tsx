import { fireEvent, screen } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { taskSingle } from '@/navigation/layouts';

const isShut = (checkbox: HTMLElement) => checkbox.getAttribute('aria-disabled') === 'true';

it.each<[string, object, string[], boolean]>([
  ['that is nobody’s', {}, [], true],
  ['that they have made', { created_by: 'm_jonas_demo' }, [], false],
  ['that they do', { assignees: ['m_ana_demo', 'm_jonas_demo'] }, [], false],
  ['while their role has the right', {}, ['completeTask'], false],
  ['while their role has the right for subtasks alone', {}, ['completeSubtask'], true],
])('shuts the ticks of a task %s', async (_case, values, permissions, expected) => {
  await openAs(
    'm_jonas_demo',
    () => taskSingle({ taskId: 't_photos_demo' }),
    (team) => {
      const role = [...team.roles.values()].find(({ name }) => name === 'Bookkeeper')!;
      role.permissions = permissions;
      Object.assign(team.members.get('m_jonas_demo')!, { role: 'custom', role_id: role.id });
      const task = team.tasks.get('t_photos_demo')!;
      Object.assign(task, { created_by: 'm_mara_demo', assignees: ['m_ana_demo'], ...values });
      for (const subtask of team.tasks.values())
        if (subtask.task === task.id) Object.assign(subtask, { created_by: 'm_mara_demo', assignees: [] });
    },
  );
  const ticks = await screen.findAllByRole('checkbox', { name: 'Mark task complete' });
  expect(ticks.map(isShut)).toEqual(ticks.map(() => expected));

  fireEvent.click(await screen.findByRole('tab', { name: /^Subtasks/ }));
  const [subtask] = await screen.findAllByRole('checkbox', { name: /^Mark task complete: / });
  expect(isShut(subtask!)).toBe(!permissions.includes('completeSubtask'));
});
