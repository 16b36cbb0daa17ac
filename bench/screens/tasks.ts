import { openApp } from '../../e2e/browser';
import { actAs, disturb, enterTeam, openMenu, openProject } from '../../e2e/steps';
import {
  compare,
  countRedrawnTiles,
  findLongSteps,
  print,
  ROUNDS,
  SLOW,
  slowDown,
  swipe,
  tile,
  timeTap,
  watchFor,
} from '../browser';

const TASKS = 5_000;
const COLUMNS = 20;

type Service = { address: string };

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
  await disturb(service, { method: 'GET', path: 'tasks/{id}', delay: 1_000, times: 4 * ROUNDS });
  const measureTask = (what: string, shown: string) =>
    compare(session, what, async () => {
      const task = page.locator(tile('A map of the farms that we buy from'));
      const time = await timeTap(page, shown, () => task.tap());
      await page.getByRole('button', { name: 'Back' }).tap();
      await page.waitForTimeout(400); // the way back is an animation
      return time;
    });
  await measureTask('From the tap on a task until its screen slides in', '[aria-label="Back"]');
  await measureTask('and until all of it is drawn', '[aria-label="Story Points"]');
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
    return timeTap(page, tile(name), () =>
      page.getByRole('button', { name: /^Website relaunch( \d+ unread)?$/ }).tap(),
    );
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
  const { id } = await mara(`GET tasks/${shown!.replace(/^Task (\d+).*/, 'X-$1')}`);
  const rename = () => mara(`PUT tasks/${id}`, { name: 'Renamed' });
  print('Tiles drawn again when one task changes', await countRedrawnTiles(page, 'Renamed', rename));
  await close();
}

export async function measure() {
  await measureDay();
  await measureBoard();
}
