import { openApp } from '../../e2e/browser';
import { enterTeam, openMenu, openTask } from '../../e2e/steps';
import { compare, findLongSteps, print, SLOW, slowDown, swipe, timeTap } from '../browser';

const TASKS = 2_000;
const EVENTS = 5_000;
const TIME_ENTRIES = 20_000;

async function measureCalendar() {
  const { page, close } = await openApp({ ownTasks: TASKS, events: EVENTS });
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  const openCalendar = () => page.getByRole('button', { name: 'Calendar' }).tap();
  // On a board their labels say no hours.
  const piece = '[aria-label^="Own task"][aria-label*=" - "]';
  // The first time brings the tasks and events.
  await openMenu(page);
  await openCalendar();
  await page.locator('[aria-label^="Event "]').first().waitFor();
  await page.waitForTimeout(2_000);

  console.log(`\nA calendar of ${TASKS} tasks and ${EVENTS} events, which the store holds`);
  await compare(session, 'From the tap on "Calendar" to the day', async () => {
    await openMenu(page);
    await page.getByRole('button', { name: 'My Work' }).tap();
    await page.locator(piece).first().waitFor({ state: 'detached' });
    await page.waitForTimeout(1_500); // until nothing of My Work is drawn any more
    await openMenu(page);
    await page.waitForTimeout(500);
    return timeTap(page, piece, openCalendar);
  });

  await slowDown(session, SLOW);
  const pageDays = async () => {
    for (let time = 0; time < 8; time++) {
      await swipe(page, session, { x: 340, y: 600 }, { x: 60, y: 600 });
      await page.waitForTimeout(400);
    }
  };
  print('Steps over 50 ms while days are paged', '', await findLongSteps(page, pageDays));
  await page.getByRole('button', { name: /^[A-Z][a-z]+ 20\d\d$/ }).tap();
  const pageMonths = async () => {
    for (let time = 0; time < 8; time++) {
      await page.getByRole('button', { name: 'Next month' }).tap();
      await page.waitForTimeout(300);
    }
  };
  print('and while months are', '', await findLongSteps(page, pageMonths));
  await close();
}

async function measureTimer() {
  const { page, close } = await openApp({ timeEntries: TIME_ENTRIES });
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await openTask(page, 'Choose photos for the home page');
  const stop = page.getByRole('button', { name: 'Stop timer' });
  await stop.tap();
  await page
    .getByRole('img', { name: /^\d+ more$/ })
    .last()
    .waitFor(); // all have worked on it

  console.log(`\nA task with ${TIME_ENTRIES} time entries, which the app holds`);
  await compare(session, 'From the tap on play to the timer', async () => {
    await page.waitForTimeout(500);
    const play = page.getByRole('button', { name: 'Start timer' });
    const time = await timeTap(page, '[aria-label="Stop timer"]', () => play.tap());
    await page.waitForTimeout(500);
    await stop.tap();
    return time;
  });
  await close();
}

export async function measure() {
  await measureCalendar();
  await measureTimer();
}
