import { act, fireEvent, screen } from '@testing-library/react';
import { post, restCall } from '@/api/requests/call';
import { fetchMilestone } from '@/domain/milestones/actions';
import { fetchTask } from '@/domain/tasks/actions';
import { openAs } from '@/frame/test_app';
import { milestoneSingle, projectMilestones, projectTabs, taskSingle } from '@/navigation/layouts';

const refuse = restCall((path: string) => post('test/disturb', { method: 'GET', path, status: 500 }));

const project = { projectId: 'p_website' };
const design = { milestoneId: 'ms_design' };
const photos = { taskId: 't_photos_demo', tab: 'subtasks' } as const;

const lists = [
  // Their folders come with another call.
  {
    what: 'files',
    path: 'files',
    layout: () => projectTabs(project),
    tab: /^Files/,
    other: /^Tasting notes/,
  },
  { what: 'docs', path: 'docs', layout: () => projectTabs(project), tab: /^Docs/, other: /^How we sound/ },
  // Of the others one record has been opened by itself.
  {
    what: 'milestones',
    path: 'milestones',
    layout: () => projectMilestones(project),
    fetchOne: () => fetchMilestone('ms_design'),
    other: /^Concept/,
  },
  {
    what: 'tasks',
    path: 'tasks',
    layout: () => milestoneSingle(design),
    fetchOne: () => fetchTask('t_photos_demo'),
    other: /^Sketch the checkout/,
  },
  {
    what: 'subtasks',
    path: 'tasks',
    layout: () => taskSingle(photos),
    fetchOne: () => fetchTask('t_opinion_demo'),
    other: /^Pick twelve/,
  },
];

it.each(lists)(
  'does not show some $what as if they were all',
  async ({ what, path, layout, tab, fetchOne, other }) => {
    await openAs('m_mara_demo', layout, (team) => {
      const [subtask] = [...team.tasks.values()].filter(({ task }) => task === photos.taskId);
      team.tasks.set('t_opinion_demo', { ...subtask!, id: 't_opinion_demo', name: 'Ask for an opinion' });
      return refuse(path);
    });
    if (tab) fireEvent.click(await screen.findByRole('tab', { name: tab }));
    if (fetchOne) {
      await screen.findByText(`The ${what} could not be loaded.`);
      await act(async () => void (await fetchOne()));
    }
    await screen.findByText(`Some ${what} could not be loaded.`);
    expect(screen.queryByText(other)).toBeNull();

    fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
    await screen.findByText(other);
    expect(screen.queryByText(/could not be loaded/)).toBeNull();
  },
);
