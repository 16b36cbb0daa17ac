import { fireEvent, screen } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { allTasks } from '@/navigation/layouts';

it('says whose a task is, its tags and what is unread in it, on a tile and in a row', async () => {
  await openAs(
    'm_mara_demo',
    () => allTasks(),
    ({ tasks, labels, notifications }) => {
      const task = [...tasks.values()].find(({ name }) => name === 'Colours and type for small screens')!;
      const tags = [...labels.values()].filter(({ name }) => ['Design', 'Texts'].includes(name!));
      Object.assign(task, {
        assignees: ['m_ana_demo', 'm_mara_demo'],
        labels: tags.map(({ id }) => id),
        due_date: '2020-05-04T10:00:00Z', // in the first column
      });
      tasks.forEach(({ id }) => id === task.id || tasks.delete(id));
      const news = [...notifications.values()].find(({ type }) => type === 'task')!;
      const association = { ...news.association!, id: task.id, task_id: undefined };
      Object.assign(news, { association, is_read: false, action: 'assign' });
      notifications.forEach(({ id }) => id === news.id || notifications.delete(id));
    },
  );
  const facts = 'tags Design, Texts, 1 unread$';
  await screen.findByLabelText(new RegExp(`^Colours.*, assigned to Ana Ferreira, Mara Lindholm, ${facts}`));
  fireEvent.click(screen.getByLabelText('Show as list'));
  await screen.findByLabelText(new RegExp(`^Colours.*, overdue, ${facts}`)); // its faces stand beside it
});
