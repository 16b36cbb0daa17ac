import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { subscribeToAlerts } from '@/core/alerts';
import { config } from '@/core/config';
import { AjaxService } from '@/core/request';
import { Providers } from '@/frame/providers';
import { openAs } from '@/frame/test_app';
import { myWork, taskSingle } from '@/navigation/layouts';
import { links } from '@/platform/links';
import type { Team } from '../../../service/world';
import { TimeTrackerCta } from './timer';

// A timer of Mara's runs on this task of the demo team.
const PHOTOS = 't_photos_demo';
const openTask = (memberId: string, taskId = PHOTOS, prepare?: (team: Team) => unknown) =>
  openAs(memberId, () => taskSingle({ taskId }), prepare);

const findTimer = (team: Team) => [...team.time.values()].find(({ end }) => !end);
const press = async (label: string) => fireEvent.click(await screen.findByLabelText(label));

async function correct(text: string) {
  await press('Correct the elapsed time');
  fireEvent.change(await screen.findByLabelText('Elapsed time'), { target: { value: text } });
  await press('Save the elapsed time');
}

it('corrects and stops a timer', async () => {
  const { team } = await openTask('m_mara_demo');
  await correct('1:90:07');
  await screen.findByText(/^02:30:0/);
  await waitFor(() =>
    expect(Math.round((Date.now() - Date.parse(findTimer(team)!.start)) / 60_000)).toBe(150),
  );
  await press('Stop timer');
  await waitFor(() => expect(findTimer(team)).toBeUndefined());
  await screen.findByLabelText('Start timer');
});

it.each([5, -5])('keeps the time on a device whose clock is %s minutes ahead', async (minutes) => {
  const { now } = Date;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + minutes * 60_000);
  const { team } = await openTask('m_mara_demo');
  const { id } = findTimer(team)!;
  await correct('0:01:00');
  await screen.findByText(/^00:01:0/);
  await press('Stop timer');
  await waitFor(() => expect(findTimer(team)).toBeUndefined());
  const { start, end } = team.time.get(id)!;
  expect(Math.round((Date.parse(end!) - Date.parse(start)) / 10_000)).toBe(6);
  await press('Start timer');
  await screen.findByText(/^00:00:0/);
  clock.mockRestore();
});

it('starts a timer, which ends the one on another task', async () => {
  const { team } = await openTask('m_mara_demo', 't_launch_demo');
  await press('Start timer');
  await screen.findByText(/^00:00:0/);
  await waitFor(() => expect(findTimer(team)).toMatchObject({ task: 't_launch_demo' }));
});

it.each(['01:02', ' 1:00:00', '99999999999999:00:00'])('refuses "%s" as a time', async (text) => {
  const tell = jest.fn();
  const stop = subscribeToAlerts(tell);
  const { team } = await openTask('m_mara_demo');
  const { start } = findTimer(team)!;
  await correct(text);
  expect(tell).toHaveBeenCalledWith(
    expect.objectContaining({ kind: 'error', text: 'The time format is invalid' }),
  );
  expect(findTimer(team)!.start).toBe(start);
  stop();
});

it('shows a guest who has worked on a task, and no way to start a timer', async () => {
  await openTask('m_guest_demo');
  await screen.findByText('00:00:00');
  expect(screen.queryByLabelText('Start timer')).toBeNull();
});

it('hands the task to the outside timer of a team that has one', async () => {
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  Object.assign(config, { HARVEST_HOST: 'https://timer.test' });
  const { team } = await openTask('m_mara_demo', 't_launch_demo', ({ record }) => {
    record.time_tracking_provider = 'harvest';
  });
  fireEvent.click(await screen.findByText('Start timer'));
  const { origin, pathname, searchParams } = new URL(open.mock.lastCall![0]);
  expect(origin + pathname).toBe('https://timer.test/platform/timer');
  expect(Object.fromEntries(searchParams)).toMatchObject({
    external_item_id: 't_launch_demo',
    external_group_name: 'Website relaunch',
  });
  expect(searchParams.has('default_project_code')).toBe(false);
  expect(findTimer(team)).toMatchObject({ task: PHOTOS });
  Object.assign(config, { HARVEST_HOST: '' });
});

it('shows the time alone when the task is deleted with its project', async () => {
  await openAs('m_mara_demo', myWork);
  cleanup();
  render(
    <Providers>
      <TimeTrackerCta />
    </Providers>,
  );
  await screen.findByText('Choose photos for the home page\u00a0•\u00a0Website relaunch', {
    normalizer: String,
  });
  await AjaxService({ method: 'delete', url: 'projects/p_website' });
  await waitFor(() => expect(screen.queryByText(/Choose|Website|•/)).toBeNull());
});
