import type { Page } from 'playwright-core';
import { openApp } from '../../e2e/browser';
import { actAs, enterTeam, openProject } from '../../e2e/steps';
import { compare, print, timeTap } from '../browser';

const SIZE = { projects: 200, members: 500, milestones: 200, milestoneTasks: 1_000, folderFiles: 5_000 };

const button = (text: string) => `//*[@role='button'][contains(., '${text}')]`;
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).tap();
const openTab = (page: Page, name: RegExp) => page.getByRole('tab', { name }).tap();

/** How many rows of files are drawn again by a change. React keeps at each element what it was drawn with last. */
async function countRedrawnRows(page: Page, change: () => Promise<unknown>): Promise<number> {
  await page.evaluate(() => {
    const rows: any[] = [...document.querySelectorAll('[aria-label^="Invoice"]')];
    const key = Object.keys(rows[0]).find((name) => name.startsWith('__reactProps'))!;
    const drawn = rows.map((row) => row[key]);
    (window as any).countRedrawn = () => rows.filter((row, index) => row[key] !== drawn[index]).length;
  });
  await change();
  await page.waitForFunction(() => (window as any).countRedrawn() > 0);
  await page.waitForTimeout(500);
  return page.evaluate(() => (window as any).countRedrawn());
}

/** From a key press to the first frame after it. */
async function timeKey(page: Page, key: string): Promise<number> {
  const field = page.getByPlaceholder('Search by name…');
  await field.fill('');
  await page.waitForTimeout(500);
  await page.evaluate(() => {
    (window as any).typed = new Promise<number>((resolve) => {
      let start = 0;
      addEventListener('keydown', ({ timeStamp }) => (start = timeStamp), { capture: true, once: true });
      addEventListener(
        'input',
        () => requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - start))),
        { capture: true, once: true },
      );
    });
  });
  await field.press(key);
  return page.evaluate(() => (window as any).typed);
}

export async function measure() {
  const { page, service, close } = await openApp(SIZE);
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await openProject(page, 'Wholesale');

  console.log(`\nA project with ${SIZE.members} people, in a team with ${SIZE.projects} projects`);
  await compare(session, `From the tap on "Roadmap" to its ${SIZE.milestones} cards`, async () => {
    await openTab(page, /^Files/);
    await page.waitForTimeout(500);
    return timeTap(page, button('Milestone 1'), () => openTab(page, /^Roadmap/));
  });
  await compare(session, `From a card to its ${SIZE.milestoneTasks} tasks`, async () => {
    const card = page.getByRole('button', { name: /^Milestone 1\s?0%/ });
    const time = await timeTap(page, '[placeholder="Add a new task…"]', () => card.tap());
    await page.getByText('Step 1', { exact: true }).waitFor();
    await press(page, 'Back');
    await page.waitForTimeout(500); // the way back is an animation
    return time;
  });
  await compare(session, "From the tap on the project's name to its home", async () => {
    const time = await timeTap(page, button('Manage Members'), () => press(page, /open the project's home/));
    await page.goBack();
    await page.waitForTimeout(500);
    return time;
  });

  await openTab(page, /^Files/);
  await compare(session, `From the tap on a folder to its ${SIZE.folderFiles} files`, async () => {
    const time = await timeTap(page, '[aria-label="Invoice 1.pdf"]', () => press(page, /^Archive/));
    await page.getByRole('link', { name: 'Files' }).tap();
    await page.waitForTimeout(500);
    return time;
  });
  await press(page, /^Archive/);
  await page.getByText('Invoice 1.pdf').waitFor();
  const mara = await actAs(service, 'demo');
  const { files } = await mara('GET files?project_id=p_wholesale&limit=6000');
  const { id } = files.find(({ name }: { name: string }) => name === 'Invoice 2.pdf');
  const { items: labels } = await mara('GET labels');
  const tag = () => mara(`PUT files/${id}/labels`, { labels: [labels[0].id] });
  print('Rows drawn again when one file changes', await countRedrawnRows(page, tag));

  await press(page, /open the project's home/);
  await press(page, 'Manage Members');
  await compare(session, 'From a key in the search for people to its letter', () => timeKey(page, 'm'));
  await close();
}
