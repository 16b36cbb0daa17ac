import type { Page } from 'playwright-core';
import type { openApp } from './browser';
import { actAs, enterTeam, openProject } from './steps';

const CUTS = 60;
const MOST_TASKS = 7;
const PATIENCE_MS = 60_000;

/** The same numbers for the same seed, from 0 up to 1. */
function makeRandom(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** What the tiles of the first column say: number, name, subtasks and comments. Beside it are the completed tasks. */
const readBoard = (page: Page) =>
  page.locator('button[aria-label*=", STO-"]').evaluateAll((tiles) =>
    tiles.flatMap((tile) => {
      if (tile.getBoundingClientRect().left > 200) return [];
      const unread = tile.querySelector('[role=img][aria-label$=" unread"]')?.textContent ?? '';
      const text = tile.textContent ?? '';
      return text.slice(0, text.length - unread.length);
    }),
  );

/**
 * Two members have the same board open. Its tasks change all the while, from elsewhere and in their own apps, and the
 * network of one or the other is cut again and again. Gives the time that both boards take afterwards to show what the
 * service holds.
 */
export async function weatherStorm(app: Awaited<ReturnType<typeof openApp>>, seed: number): Promise<number> {
  const random = makeRandom(seed);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;

  const mara = await actAs(app.service, 'demo');
  const ana = await actAs(app.service, 'ana');
  const { project_id } = await mara('POST projects', { name: 'Storm', task_groups: [{ name: 'To do' }] });
  await mara(`POST projects/${project_id}/invite_existing`, { invitees: [{ email: 'ana@zidorizu.test' }] });
  const { items: groups } = await mara(`GET task_groups?project_id=${project_id}`);
  const readTasks = async (): Promise<any[]> =>
    (await mara(`GET tasks?project_id=${project_id}&completed=false&archived=false&limit=100`)).tasks;
  let names = 0;
  const add = (act: typeof mara, task_id?: string) =>
    act('POST tasks', { name: `Task ${++names}.`, project_id, task_group_id: groups[0].id, task_id });
  for (let count = 0; count < 4; count++) await add(mara);

  const pages = [app.page, await app.newPage()];
  await Promise.all([enterTeam(pages[0]!), enterTeam(pages[1]!, 'ana')]);
  for (const page of pages) {
    await openProject(page, 'Storm');
    await page.getByRole('button', { name: 'Task 1.' }).waitFor();
  }

  async function change() {
    const act = pick([mara, ana]);
    const tasks = (await readTasks()).filter(({ task }) => !task);
    const { id } = pick(tasks);
    const changes = [
      () => act(`PUT tasks/${id}`, { name: `Task ${++names}.` }),
      () => act('POST messages', { task_id: id, text: `${names}` }),
      () => add(act, id),
      () => (tasks.length < MOST_TASKS ? add(act) : act(`DELETE tasks/${id}`)),
      () => tasks.length > 2 && act(`POST tasks/${id}/complete`, { completed: true }),
    ];
    await pick(changes)();
  }

  /** What is added in the app itself may be refused for lack of a network, but then it must not stay. */
  async function addInApp(page: Page) {
    const timeout = 1000;
    const field = page.getByPlaceholder('Give it a name...');
    try {
      await page.getByText('Add task').first().click({ timeout });
      await field.fill(`Task ${++names}.`, { timeout });
      await field.press('Enter', { timeout });
    } catch {
      // The notice about the network stands before it.
    }
  }

  for (let cut = 0; cut < CUTS; cut++) {
    const page = pick(pages);
    const isOnDevice = random() < 0.5;
    if (isOnDevice) await page.context().setOffline(true);
    else await mara('POST test/drop-sockets');
    for (let count = Math.floor(random() * 3); count >= 0; count--) await change();
    await page.waitForTimeout(random() * 300);
    if (isOnDevice) await page.context().setOffline(false);
    if (cut % 10 === 5) await addInApp(pick(pages));
    if (random() < 0.3) await page.waitForTimeout(random() * 1500);
  }

  const start = performance.now();
  let report = '';
  while (performance.now() - start < PATIENCE_MS) {
    const tasks = await readTasks();
    const expected = tasks
      .filter(({ task }) => !task)
      .map(({ nice_id, name, total_subtasks, completed_subtasks, comments }) =>
        [nice_id, name, total_subtasks && `${completed_subtasks}/${total_subtasks}`, comments]
          .filter(Boolean)
          .join(''),
      );
    const shown = await Promise.all(pages.map(readBoard));
    const wrong = shown.filter((tiles) => tiles.toSorted().join('\n') !== expected.toSorted().join('\n'));
    if (!wrong.length) return performance.now() - start;
    report = `The service has\n${expected.toSorted().join('\n')}\nand a board shows\n${wrong[0]!.toSorted().join('\n')}`;
    await pages[0]!.waitForTimeout(100);
  }
  throw new Error(`Seed ${seed}. ${report}`);
}
