import type { CDPSession, Page } from 'playwright-core';
import { openApp } from '../e2e/browser';
import { actAs, disturb, enterTeam, openMenu, openProject } from '../e2e/steps';

// How long a user waits in the built app, in a browser on this machine: at its own speed, and 4 times slower, as a
// phone is.

const SLOW = 4;
const ROUNDS = 7;
const TASKS = 5_000;
const COLUMNS = 20;

type Service = { address: string };

const print = (what: string, ...figures: unknown[]) =>
  console.log(`  ${what.padEnd(56)} ${figures.map((figure) => String(figure).padStart(9)).join('')}`);

async function repeat(measure: () => Promise<number>): Promise<string> {
  const times = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await measure());
  return `${Math.round(times.sort((a, b) => a - b)[ROUNDS >> 1]!)} ms`;
}

const slowDown = (session: CDPSession, rate: number) =>
  session.send('Emulation.setCPUThrottlingRate', { rate });

/** Prints how long something takes at both speeds. */
async function compare(session: CDPSession, what: string, measure: () => Promise<number>) {
  await slowDown(session, 1);
  const ownSpeed = await repeat(measure);
  await slowDown(session, SLOW);
  print(what, ownSpeed, await repeat(measure));
  await slowDown(session, 1);
}

/** A task on a board. */
const tile = (name: string) => `button[aria-label="${name}"]`;

/** Runs in the page: the time at which the first frame with such an element has been painted. */
function watchFor(selector: string) {
  (window as any).painted = new Promise<number>((resolve) => {
    new MutationObserver((_changes, observer) => {
      if (!document.querySelector(selector)) return;
      observer.disconnect();
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
    }).observe(document, { subtree: true, childList: true, attributes: true });
    addEventListener('pointerup', ({ timeStamp }) => ((window as any).tapped = timeStamp), { capture: true });
  });
}

/** Milliseconds from a tap to the first frame with such an element. */
async function timeTap(page: Page, selector: string, tap: () => Promise<unknown>): Promise<number> {
  await page.evaluate(watchFor, selector);
  await tap();
  return page.evaluate(async () => (await (window as any).painted) - (window as any).tapped);
}

async function measureDay() {
  const { page, service, close } = await openApp();
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await page.addInitScript(watchFor, tile('Book the train to Gothenburg'));
  await compare(session, 'From the address to My Work', async () => {
    await page.reload({ waitUntil: 'commit' });
    return page.evaluate(() => (window as any).painted);
  });

  await openProject(page, 'Website relaunch');
  // What the service would add comes too late to help.
  await disturb(service, { method: 'GET', path: 'tasks/{id}', delay: 1_000, times: 2 * ROUNDS });
  await compare(session, 'From the tap on a task to its screen', async () => {
    const task = page.locator(tile('A map of the farms that we buy from'));
    const time = await timeTap(page, '[aria-label="Story Points"]', () => task.tap());
    await page.getByRole('button', { name: 'Back' }).tap();
    await page.waitForTimeout(400); // the way back is an animation
    return time;
  });
  await close();
}

/** Spreads the tasks of the website evenly over so many statuses. */
async function spreadTasks(service: Service) {
  const mara = await actAs(service, 'demo');
  const { items: groups } = await mara('GET task_groups?project_id=p_website');
  while (groups.length < COLUMNS) {
    const name = `Status ${groups.length + 1}`;
    groups.push((await mara('POST task_groups', { project_id: 'p_website', name })).task_group);
  }
  const { tasks } = await mara(`GET tasks?project_id=p_website&completed=false&limit=${2 * TASKS}`);
  const ids: string[] = tasks.map(({ id }: { id: string }) => id);
  const size = Math.ceil(ids.length / COLUMNS);
  for (const [index, { id }] of groups.entries()) {
    const task_ids = ids.slice(index * size, (index + 1) * size);
    await mara('POST tasks/move', { task_ids, to: { type: 'task_group', id }, order: 0 });
  }
}

/** Draws a finger over the screen, as quickly as people do. */
async function swipe(
  page: Page,
  session: CDPSession,
  from: { x: number; y: number },
  to: { x: number; y: number },
) {
  const steps = 12;
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  for (let step = 1; step <= steps; step++) {
    const x = from.x + ((to.x - from.x) * step) / steps;
    const y = from.y + ((to.y - from.y) * step) / steps;
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x, y }] });
    await page.waitForTimeout(10);
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** The steps of the script that took longer than 50 ms. */
async function findLongSteps(page: Page, work: () => Promise<unknown>): Promise<string> {
  await page.evaluate(() => {
    const steps: number[] = ((window as any).steps = []);
    (window as any).observer = new PerformanceObserver((list) => {
      steps.push(...list.getEntries().map(({ duration }) => duration));
    });
    (window as any).observer.observe({ type: 'longtask' });
  });
  await work();
  await page.waitForTimeout(500);
  const steps: number[] = await page.evaluate(() => {
    (window as any).observer.disconnect();
    return (window as any).steps;
  });
  return steps.length ? `${steps.length}, ${Math.round(Math.max(...steps))} ms` : 'none';
}

/** How many tiles are drawn again by a change. React keeps at each element what it was drawn with last. */
async function countRedrawnTiles(page: Page, changed: string, change: () => Promise<unknown>) {
  await page.evaluate(() => {
    const tiles: any[] = [...document.querySelectorAll('button[aria-label^="Task "]')];
    const key = Object.keys(tiles[0]).find((name) => name.startsWith('__reactProps'))!;
    const drawn = tiles.map((element) => element[key]);
    (window as any).countRedrawn = () =>
      tiles.filter((element, index) => element[key] !== drawn[index]).length;
  });
  await change();
  await page.locator(tile(changed)).waitFor();
  const count: number = await page.evaluate(() => (window as any).countRedrawn());
  return count;
}

async function measureBoard() {
  const { page, service, close } = await openApp({ extraTasks: TASKS });
  const session = await page.context().newCDPSession(page);
  await spreadTasks(service);
  await enterTeam(page);
  await openProject(page, 'Website relaunch');
  const name = 'Colours and type for small screens'; // the last that the first column shows at once, and not the user's own
  await page.locator(tile(name)).waitFor();

  console.log(`\nA board of ${TASKS} tasks in ${COLUMNS} columns, which the store holds`);
  await compare(session, 'From the tap on its project to its tasks', async () => {
    await openMenu(page);
    await page.getByRole('button', { name: 'My Work' }).tap();
    await page.locator(tile('Book the train to Gothenburg')).waitFor();
    await page.waitForTimeout(1_500); // until nothing of it is drawn any more
    await openMenu(page);
    await page.waitForTimeout(500);
    return timeTap(page, tile(name), () => page.getByRole('button', { name: 'Website relaunch' }).tap());
  });

  await slowDown(session, SLOW);
  const [top, bottom, left, right] = [
    { x: 180, y: 250 },
    { x: 180, y: 650 },
    { x: 60, y: 400 },
    { x: 340, y: 400 },
  ];
  const scroll = async (from: typeof top, to: typeof top) => {
    for (let time = 0; time < 8; time++) await swipe(page, session, from, to);
  };
  print('Steps over 50 ms while it scrolls down', '', await findLongSteps(page, () => scroll(bottom, top)));
  print('and while it scrolls to the right', '', await findLongSteps(page, () => scroll(right, left)));

  const mara = await actAs(service, 'demo');
  const shown = await page.locator('button[aria-label^="Task "]').last().getAttribute('aria-label');
  const { id } = await mara(`GET tasks/${shown!.replace('Task ', 'X-')}`);
  const rename = () => mara(`PUT tasks/${id}`, { name: 'Renamed' });
  print('Tiles drawn again when one task changes', await countRedrawnTiles(page, 'Renamed', rename));
  await close();
}

async function measure() {
  console.log(`\nThe app in a browser, at this machine's speed and ${SLOW} times slower`);
  await measureDay();
  await measureBoard();
}

void measure();
