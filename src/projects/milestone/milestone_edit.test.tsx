import { fireEvent, screen, waitFor } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { milestoneEdit } from '@/navigation/layouts';
import { applyTemplateDates, getFirstDates } from './form_dates';

const at = (day: number, time = '00:00:00.000') => new Date(`March ${day}, 2026 ${time}`).getTime();
const now = new Date('2026-03-10T15:00');

it.each([
  ['both dates', { start: 0, end: 6 }, at(10), at(16, '23:59:59.999')],
  ['neither', {}, at(10), at(12, '23:59:59.999')],
  ['a start after the end', { start: 5 }, at(15), at(15, '23:59:59.999')],
  ['an end before the start', { end: -1 }, at(9), at(9, '23:59:59.999')],
])('takes from a template %s', (_case, template, start, end) =>
  expect(applyTemplateDates(getFirstDates(now), template, now)).toEqual({ start, end }),
);

const type = (placeholder: string, value: string) =>
  fireEvent.change(screen.getByPlaceholderText(placeholder), { target: { value } });

it('keeps a refused milestone in its form, and hands over one that has been made', async () => {
  const onComplete = jest.fn();
  const form = () => milestoneEdit({ projectId: 'p_website', isList: true, standalone: true, onComplete });
  const { team } = await openAs('m_mara_demo', form);
  const trouble = { method: 'POST', path: 'milestones', status: 500 };
  await AjaxService({ method: 'post', url: 'test/disturb', data: trouble });
  await screen.findByPlaceholderText('Give it a name...');
  expect(screen.queryByText('Start Date')).toBeNull();
  type('Give it a name...', 'Leftovers');
  type('Add a description...', 'For later');
  fireEvent.click(screen.getByRole('button', { name: 'Create' }));
  await waitFor(() => expect(screen.getByRole('button', { name: 'Create', busy: false })).toBeTruthy());

  fireEvent.click(screen.getByRole('button', { name: 'Create' }));
  await waitFor(() => expect(onComplete).toHaveBeenCalled());
  const [, id] = onComplete.mock.calls[0]!;
  expect(team.milestones.get(id)).toMatchObject({
    name: 'Leftovers',
    description: 'For later',
    is_list: true,
  });
});

it('changes only what the user has changed, also of a milestone without dates', async () => {
  const onComplete = jest.fn();
  const { team } = await openAs('m_mara_demo', () =>
    milestoneEdit({ milestoneId: 'ms_someday', onComplete }),
  );
  expect(await screen.findAllByText('Not set')).toHaveLength(2);
  const byColleague = { description: 'With a cooler', end: '2026-05-01T00:00:00.000Z' };
  Object.assign(team.milestones.get('ms_someday')!, byColleague);
  type('Give it a name...', 'A third van');
  fireEvent.click(screen.getByRole('button', { name: 'Update' }));
  await waitFor(() => expect(onComplete).toHaveBeenCalled());
  expect(team.milestones.get('ms_someday')).toMatchObject({
    ...byColleague,
    name: 'A third van',
    start: null,
  });
});

it('renames the task list that a milestone stands for', async () => {
  const onComplete = jest.fn();
  const { team } = await openAs(
    'm_mara_demo',
    () => milestoneEdit({ milestoneId: 'ms_someday', onComplete }),
    ({ milestones, task_groups }) => {
      const list = [...task_groups.values()].find(({ project }) => project === 'p_wholesale')!;
      Object.assign(list, { id: 'tg_wholesale', name: 'Calls' });
      task_groups.set('tg_wholesale', list);
      milestones.get('ms_someday')!.task_group = 'tg_wholesale';
    },
  );
  await screen.findByDisplayValue('Calls');
  type('Give it a name...', 'Visits');
  fireEvent.click(screen.getByRole('button', { name: 'Update' }));
  await waitFor(() => expect(onComplete).toHaveBeenCalled());
  expect(team.task_groups.get('tg_wholesale')!.name).toBe('Visits');
  expect(team.milestones.get('ms_someday')!.name).toBe('A second delivery van');
});
