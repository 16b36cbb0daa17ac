/** @jest-environment node */
import { blank } from './blank';
import { addDemo } from './demo';
import { tellWhatIsDue } from './minute';
import { World } from './world';

it('tells once of reminders and of what has become overdue', () => {
  const world = new World();
  addDemo(world, {});
  const team = world.teams.get('team_tidewater')!;
  const add = (name: string, given: object) => {
    const task = blank.task({ name, project: 'p_website', assignees: ['m_mara_demo'], ...given });
    team.tasks.set(task.id, task);
  };
  const time = (minute: number) => `2040-05-01T10:0${minute}:00.000Z`;
  add('Due', { due_date: time(2) });
  add('Due before', { due_date: time(1) });
  add('Due later', { due_date: time(3) });
  add('Done', { due_date: time(2), completed: true });
  add('Archived', { reminder: time(2), archived: true });
  add('Reminder', { reminder: time(2), due_date: time(5) });
  add('To-do', { reminder: time(2), project: null, assignees: [], created_by: 'm_ana_demo' });

  team.notifications.clear();
  tellWhatIsDue(world, new Date(time(1)), new Date(time(2)));
  const told = [...team.notifications.values()];
  expect(told.map(({ title, action, receiver }) => [title, action, receiver.id])).toEqual([
    ['Due', 'overdue', 'm_mara_demo'],
    ['Reminder', 'alert', 'm_mara_demo'],
    ['To-do', 'alert', 'm_ana_demo'],
  ]);
});
