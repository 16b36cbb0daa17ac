import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { openApp } from './browser';
import { actAs, enterTeam, openProject } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const PROJECT = 'Website relaunch';
const IDEA = 'Subscriptions with a pause button';
const [SKETCH, SHOP, PAGES] = [
  'Sketch the checkout in three steps',
  'Set up the shop for the first hundred orders',
  'Product pages: one layout for beans and mugs',
];

const getTile = (page: Page, name: string) => page.getByRole('button', { name });

async function groupBy(page: Page, name: string) {
  await page.getByRole('button', { name: /^Group By/ }).click();
  await page.getByRole('button', { name, exact: true }).click();
}

/** Waits until the tasks stand one below the other. */
const seeOrder = (page: Page, ...names: string[]) =>
  page.waitForFunction((labels) => {
    const tops = labels.map(
      (label) => document.querySelector(`[aria-label^="${label}"]`)?.getBoundingClientRect().top ?? NaN,
    );
    return tops.slice(1).every((top, index) => top > tops[index]!);
  }, names);

/** Puts a finger on the screen, moves it and, without a place, takes it away. */
async function getFinger(page: Page) {
  const session = await page.context().newCDPSession(page);
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number, y?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: x === undefined || y === undefined ? [] : [{ x, y }],
    });
}

/** Lifts a task with a finger and drops it where its neighbour is, once that has made room. */
async function dragToNeighbour(
  page: Page,
  name: string,
  neighbour: string,
  seeNewOrder: () => Promise<unknown>,
) {
  const touch = await getFinger(page);
  const [from, to] = await Promise.all([name, neighbour].map((each) => getTile(page, each).boundingBox()));
  const x = from!.x + 100;
  const start = from!.y + 20;

  await touch('touchStart', x, start);
  await page.waitForFunction(
    (label) => getComputedStyle(document.querySelector(`[aria-label^="${label}"]`)!).borderStyle === 'dashed',
    name,
  );
  // The finger leads the tile a moment after that looks lifted.
  await page.evaluate(() => new Promise((done) => setTimeout(done, 50)));
  for (const part of [0.2, 0.4, 0.6, 0.8]) await touch('touchMove', x, start + part * (to!.y - from!.y));
  await seeNewOrder();
  await touch('touchEnd');
}

/** Beyond the first column there is nothing; browsers may take it for the way back. */
async function swipeBeyondStart(page: Page) {
  const touch = await getFinger(page);
  await touch('touchStart', 60, 400);
  for (let x = 80; x <= 340; x += 20) await touch('touchMove', x, 400);
  await touch('touchEnd');
}

test('group, search, fold and drag on a board, which stays as it was left', async () => {
  const { page } = app;
  await enterTeam(page);
  await openProject(page, PROJECT);
  await getTile(page, IDEA).waitFor();
  await swipeBeyondStart(page);

  await groupBy(page, 'Assignees');
  await page.getByRole('heading', { name: 'Ana Ferreira' }).first().waitFor();
  await groupBy(page, 'Status');
  await page.getByRole('heading', { name: 'Ideas' }).waitFor();

  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const search = page.getByPlaceholder('Search tasks…');
  await search.fill('first hundred');
  await getTile(page, IDEA).waitFor({ state: 'detached' });
  await getTile(page, SHOP).waitFor();
  await search.fill('no such task');
  await page.getByText('No tasks match.').waitFor();
  await page.getByRole('button', { name: 'Clear search' }).click();
  await getTile(page, IDEA).waitFor();

  await page.getByRole('button', { name: 'Collapse group' }).first().click();
  await getTile(page, IDEA).waitFor({ state: 'detached' });

  await seeOrder(page, SKETCH, SHOP, PAGES);
  const isSaved = page.waitForResponse(/moveOrder/);
  await dragToNeighbour(page, SKETCH, SHOP, () => seeOrder(page, SHOP, SKETCH, PAGES));
  await isSaved;
  await page.reload();
  await openProject(page, PROJECT);
  await seeOrder(page, SHOP, SKETCH, PAGES);
  await page.getByRole('button', { name: 'Expand group' }).click();
  await getTile(page, IDEA).waitFor();
});

test('what a colleague changes arrives on the board', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await enterTeam(page);
  await openProject(page, PROJECT);
  await getTile(page, IDEA).waitFor();

  const { id, task_group } = await ana('GET tasks/WEB-9');
  await ana('POST tasks', { name: 'Gift cards', project_id: 'p_website', task_group_id: task_group });
  await getTile(page, 'Gift cards').waitFor();
  await ana(`PUT tasks/${id}`, { name: 'Pause a subscription' });
  await getTile(page, 'Pause a subscription').waitFor();
  await ana(`PUT tasks/${id}`, { completed: true });
  await getTile(page, 'Pause a subscription').waitFor({ state: 'detached' });

  // A new first column: browsers would stay with the one that was first.
  await groupBy(page, 'Due Date');
  const overdue = page.getByRole('heading', { name: /^Overdue/ });
  const { id: lateId, due_date } = await ana('GET tasks/WEB-1');
  await ana(`PUT tasks/${lateId}`, { due_date: null });
  await overdue.waitFor({ state: 'detached' });
  await ana(`PUT tasks/${lateId}`, { due_date });
  await overdue.waitFor();
  assert.ok((await overdue.boundingBox())!.x > 0);

  // Further on it stays where it is, also when the docs have been shown in its place.
  const column = page.getByRole('heading', { name: /^Due This Week/ });
  const seeColumn = async () =>
    page.waitForFunction(
      (heading) => {
        const { left } = heading!.getBoundingClientRect();
        return left > 0 && left < 100;
      },
      await column.elementHandle(),
    );
  await column.evaluate((heading) => heading.scrollIntoView({ inline: 'start' }));
  await seeColumn();
  await ana(`PUT tasks/${lateId}`, { due_date: null });
  await overdue.waitFor({ state: 'detached' });
  await seeColumn();
  await page.getByRole('tab', { name: /^Docs/ }).click();
  await column.waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: /^Tasks/ }).click();
  await seeColumn();
});
