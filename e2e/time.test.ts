import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openMenu, openTask } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

async function enter(name = 'demo', timeZone?: string) {
  const page = await app.newPage(timeZone);
  await enterTeam(page, name);
  return page;
}

const PHOTOS = 'Choose photos for the home page';
const LAUNCH = 'Read the launch text once more';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

async function choose(page: Page, select: string, option: string) {
  await page.getByRole('combobox', { name: select }).click();
  const row = page.getByRole('option', { name: option });
  await row.or(page.getByRole('checkbox', { name: option })).click();
}

async function pickDate(page: Page, button: RegExp, field: string, value: string) {
  await press(page, button);
  await page.getByLabel(field, { exact: true }).fill(value);
  await press(page, 'Confirm');
}

test('a task repeats until a date, and a colleague in another time zone changes only the end', async () => {
  const { service } = app;
  const [mara, ana] = await Promise.all([enter(), enter('ana', 'America/New_York')]);
  const call = await actAs(service, 'ana');
  const getRule = async () => call(`GET rules/${(await call('GET tasks/WEB-1')).rule}`);
  await openTask(ana, PHOTOS);
  await openTask(mara, PHOTOS);

  await press(mara, /^Recurring/);
  await choose(mara, 'Preset', 'Every Friday');
  await checkAccess(mara);
  await pickDate(mara, /^At:/, 'Time', '00:00');
  await pickDate(mara, /^Ends:/, 'Date and time', '2026-06-30T12:00');
  await press(mara, 'Set Recurring');
  await press(ana, 'Recurring Every week on Friday at 0:00 (UTC)');

  await pickDate(ana, /^Ends:/, 'Date and time', '2026-07-31T12:00');
  const { schedule } = await getRule();
  await press(ana, 'Set Recurring');
  await mara.getByRole('button', { name: 'Recurring Every week on Friday at 0:00' }).waitFor();
  await assertSoon(async () => {
    const rule = await getRule();
    assert.equal(rule.till, '2026-07-31T16:00:00.000Z');
    assert.deepEqual(rule.schedule, schedule);
  });

  // Refused, neither a change nor the end may look as if it had worked.
  await disturb(service, { method: 'DELETE', path: 'rules/{id}', status: 500 });
  await press(mara, /^Recurring/);
  await press(mara, 'Disable');
  await mara.getByRole('button', { name: 'Recurring Every week on Friday at 0:00' }).waitFor();
  await disturb(service, { method: 'PUT', path: 'rules/{id}', status: 500 });
  await press(mara, /^Recurring/);
  await choose(mara, 'Based on', 'completion');
  await press(mara, 'Set Recurring');
  await mara.getByRole('button', { name: 'Recurring Every week on Friday at 0:00' }).waitFor();

  await press(mara, /^Recurring/);
  await press(mara, 'Disable');
  await mara.getByRole('button', { name: 'Recurring Set recurring...' }).waitFor();
  await ana.getByRole('button', { name: 'Recurring Set recurring...' }).waitFor();
  await disturb(service, { method: 'POST', path: 'rules', status: 500 });
  await press(mara, /^Recurring/);
  await press(mara, 'Set Recurring');
  await mara.getByRole('button', { name: 'Recurring Set recurring...' }).waitFor();
  assert.equal((await call('GET tasks/WEB-1')).rule, null);
});

test('a timer follows its user, and a new one ends it', async () => {
  const { service } = app;
  const [page, other] = await Promise.all([enter(), enter()]);
  const call = await actAs(service, 'demo');
  const getRunning = async () => (await call('GET time?type=running&user_id=m_mara_demo')).records;

  await openTask(page, PHOTOS);
  await press(page, 'Stop timer');
  await page.getByRole('button', { name: 'Start timer' }).waitFor();
  await page.getByRole('img', { name: 'A timer is running' }).waitFor({ state: 'detached' });
  await press(page, 'Start timer');
  await page.getByRole('button', { name: /^00:00:0/ }).waitFor();
  await openMenu(other);
  await other.getByRole('button', { name: /^00:0.*Choose photos.*Website relaunch/ }).waitFor();

  await page.reload();
  await openMenu(page);
  await press(page, 'Correct the elapsed time');
  await page.getByRole('textbox', { name: 'Elapsed time' }).fill('1:30:00');
  await press(page, 'Save the elapsed time');
  await other.getByRole('button', { name: /^01:30:/ }).waitFor();
  const [{ id }] = await getRunning();

  await page.keyboard.press('Escape');
  await openTask(page, LAUNCH);
  await disturb(service, { method: 'POST', path: 'time/start', status: 500 });
  await press(page, 'Start timer');
  await page.getByRole('button', { name: 'Start timer' }).waitFor();
  assert.deepEqual(
    (await getRunning()).map((entry: any) => entry.id),
    [id],
  );

  await press(page, 'Start timer');
  await other.getByRole('button', { name: /^00:00.*Read the launch text/ }).waitFor();
  const [running, ...more] = await getRunning();
  assert.equal(more.length, 0);

  // Refused, the timer goes on as it was.
  await disturb(service, { method: 'PUT', path: 'time/{id}', status: 500 });
  await press(page, 'Correct the elapsed time');
  await page.getByRole('textbox', { name: 'Elapsed time' }).fill('5:00:00');
  await press(page, 'Save the elapsed time');
  await page.getByRole('button', { name: /^00:0/ }).waitFor();
  await disturb(service, { method: 'POST', path: 'time/{id}/stop', status: 500 });
  await press(page, 'Stop timer');
  await page.getByRole('button', { name: 'Stop timer' }).waitFor();
  assert.deepEqual((await getRunning())[0], running);
});

const FRAME_MS = 16;

/** Lays a finger on the screen, and takes it away at once, after a while, or elsewhere. */
async function touch(page: Page, from: { x: number; y: number }, { by = 0, ms = 0 }) {
  const session = await page.context().newCDPSession(page);
  // A finger moves as fast on any machine: by the real times one swipe could be so quick that it passes two days.
  let time = Date.now();
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      timestamp: (time += FRAME_MS) / 1000,
      touchPoints: x === undefined ? [] : [{ x, y: from.y }],
    });
  await send('touchStart', from.x);
  for (let step = 1; by && step <= 10; step++) await send('touchMove', from.x + (by * step) / 10);
  await page.waitForTimeout(ms);
  time += ms;
  await send('touchEnd');
}

const openCalendar = async (page: Page) => {
  await openMenu(page);
  await press(page, 'Calendar');
  await page
    .getByRole('button', { name: /hold an hour/ })
    .first()
    .waitFor(); // a swipe before that is lost
};

test('the calendar shows a day at a time, follows colleagues, and takes new tasks', async () => {
  const page = await enter();
  const ana = await actAs(app.service, 'ana');
  await disturb(app.service, { method: 'GET', path: 'google/calendars/primary/events', delay: 3000 });
  await openCalendar(page);
  // Whoever looks around while it loads stays where they are.
  await page.getByText('Loading…').first().waitFor();
  await page.mouse.move(200, 600);
  await page.mouse.wheel(0, 200);
  await page.waitForTimeout(500);
  const today = page.getByRole('button', { name: /hold an hour/ });
  const place = await today.boundingBox();
  await page.getByRole('img', { name: 'Early shift at the counter, week 3 5:30 - 9:00' }).waitFor();
  assert.deepEqual(await today.boundingBox(), place);

  await checkAccess(page);

  // Quick taps and a turned phone keep the day.
  const seeDay = (name: string) => page.getByRole('button', { name: `${name}: hold an hour` }).waitFor();
  await page.getByRole('button', { name: 'Next week' }).dblclick();
  await seeDay('Wednesday, 25 March');
  await page.setViewportSize({ width: 844, height: 390 });
  await page.setViewportSize({ width: 390, height: 844 });
  await touch(page, { x: 100, y: 140 }, { by: 150 });
  await seeDay('Wednesday, 18 March');
  await press(page, 'Today');
  await seeDay('Wednesday, 11 March');

  await touch(page, { x: 340, y: 600 }, { by: -300 });
  const tasting = page.getByRole('button', { name: 'Second tasting: pumpkin or plum? 10:45 - 11:00' });
  await tasting.waitFor();
  await page.getByRole('img', { name: 'Stocktaking all day' }).waitFor();

  const { tasks } = await ana('GET tasks?user_id=m_mara_demo');
  const { id } = tasks.find(({ name }: any) => name.startsWith('Second tasting'));
  await ana(`PUT tasks/${id}`, { due_date: '2026-03-12T15:00:00.000Z' });
  await press(page, 'Second tasting: pumpkin or plum? 14:45 - 15:00');
  await page.getByRole('heading', { name: 'Second tasting: pumpkin or plum?' }).waitFor();
  await press(page, 'Close');

  await press(page, /^March 2026$/);
  await checkAccess(page);
  await press(page, 'Next month');
  await press(page, /^April 2026$/);
  await press(page, /^March 2026$/);
  await press(page, 'Next month');
  await press(page, /Wednesday 15 April 2026/);
  // The day before may still be on its way out.
  await page.getByText('Nothing planned. Hold an hour to add a task.').last().waitFor();
  const hours = await page.getByRole('button', { name: /^Wednesday, 15 April: hold/ }).boundingBox();
  const y = hours!.y + (hours!.height / 24) * 14.7;
  await touch(page, { x: 200, y }, { ms: 1_500 });
  await page.getByRole('textbox', { name: 'Name' }).fill('Pick the summer menu');
  await choose(page, 'Project', 'Autumn menu');
  await press(page, 'Create Task');
  await press(page, 'Pick the summer menu 14:15 - 14:30');
  await page.getByRole('button', { name: 'Due Date 15 Apr, 2026 at 14:30' }).waitFor();
});

test('the calendar offers another try, and catches up after a break', async () => {
  const page = await enter();
  const ana = await actAs(app.service, 'ana');
  await disturb(app.service, { method: 'GET', path: 'microsoft/calendars/office/events', status: 500 });
  await openCalendar(page);
  await page.getByRole('img', { name: /^Early shift at the counter/ }).waitFor();
  await press(page, 'Try again');
  await page.getByRole('img', { name: 'Numbers of the week 14:00 - 14:45' }).waitFor();

  await page.context().setOffline(true);
  await page.getByText('Network error.').waitFor();
  await ana('POST tasks', {
    name: 'Call the plumber',
    task_group_id: (await ana('GET task_groups?project_id=p_website')).items[0].id,
    assignees: ['m_mara_demo'],
    due_date: '2026-03-11T12:00:00.000Z',
  });
  await page.context().setOffline(false);
  await page.getByRole('button', { name: 'Call the plumber 11:45 - 12:00' }).waitFor();
});

test('whole days keep their dates when the phone comes into another time zone', async () => {
  const page = await enter('demo', ''); // the browser's own, since one that a page begins with stays
  const seeDay = () => page.getByRole('img', { name: 'Stocktaking all day' }).waitFor();
  await openCalendar(page);
  await press(page, /^Thursday 12 March/);
  await seeDay();

  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setTimezoneOverride', { timezoneId: 'America/New_York' });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.getByRole('img', { name: 'Dentist 4:00 - 5:00' }).waitFor();
  await press(page, 'Next week');
  await page.getByRole('button', { name: 'Thursday, 19 March: hold an hour' }).waitFor();
  await press(page, 'Previous week');
  await seeDay();
});

test('a guest has a calendar, and sees who has worked on a task', async () => {
  const guest = await enter('guest');
  await openCalendar(guest);
  await touch(guest, { x: 340, y: 600 }, { by: -300 });
  await press(guest, /^Photo shoot: final selection/);
  await guest.getByText('No time tracked yet').waitFor();
  assert.equal(await guest.getByRole('button', { name: 'Start timer' }).count(), 0);
});

/** What is sent after a tap takes a moment to arrive. */
async function assertSoon(check: () => Promise<void>) {
  for (let tries = 0; tries < 100; tries++) {
    if (
      await check().then(
        () => true,
        () => false,
      )
    )
      return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  await check();
}
