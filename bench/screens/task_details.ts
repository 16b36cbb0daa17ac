import type { Page } from 'playwright-core';
import { openApp } from '../../e2e/browser';
import { enterTeam, openProject } from '../../e2e/steps';
import { compare, print, slowDown, tile, timeTap } from '../browser';

const SIZE = { extraTasks: 10_000, projects: 200, members: 500, labels: 1_000, subtasks: 200 };
const TASK = 'A map of the farms that we buy from';

/** React keeps at each element what it was drawn with last. */
async function countRedrawnRows(page: Page): Promise<number> {
  await page.evaluate(() => {
    const rows: any[] = [...document.querySelectorAll('[aria-label^="Step "]')];
    const key = Object.keys(rows[0]).find((name) => name.startsWith('__reactProps'))!;
    const drawn = rows.map((element) => element[key]);
    (window as any).countRedrawn = () =>
      rows.filter((element, index) => element.isConnected && element[key] !== drawn[index]).length;
  });
  await page
    .getByRole('checkbox', { name: /^Mark task complete/ })
    .nth(3)
    .tap();
  await page.waitForTimeout(500);
  return page.evaluate(() => (window as any).countRedrawn());
}

/** Measures the form of a new task, the subtasks of a large one, and its tags. */
export async function measure() {
  console.log('\nA task of a team with 10,000 tasks, 200 projects, 500 members and 1,000 tags');
  const { page, close } = await openApp(SIZE);
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  const closeForm = async () => {
    await page.getByRole('button', { name: 'Close' }).tap();
    await page.waitForTimeout(400); // the way back is an animation
  };

  const plus = page.getByRole('button', { name: 'Create', exact: true });
  await compare(session, 'From the tap on the plus to the form of a new task', async () => {
    const time = await timeTap(page, '[aria-label="Description"]', () => plus.tap());
    await closeForm();
    return time;
  });
  await plus.tap();
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.focus();
  await compare(session, 'From a key press in it to the letter', () =>
    page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          const input = document.activeElement as HTMLInputElement;
          const start = performance.now();
          document.execCommand('insertText', false, 'a');
          requestAnimationFrame(() =>
            setTimeout(() => resolve(input.value ? performance.now() - start : NaN)),
          );
        }),
    ),
  );
  await closeForm();

  await openProject(page, 'Website relaunch');
  await page.locator(tile(TASK)).tap();
  await compare(session, 'From the tap on the tags to their picker', async () => {
    const tags = page.getByRole('button', { name: /^Tags/ });
    const time = await timeTap(page, '[role="checkbox"][aria-label="High Priority"]', () => tags.tap());
    await page.getByRole('button', { name: 'Done' }).tap();
    await page.waitForTimeout(400);
    return time;
  });

  await page.getByRole('tab', { name: /^Subtasks/ }).tap();
  await page.getByText('Step 2', { exact: true }).waitFor();
  await compare(session, 'From a tick to the row of a subtask that has gone', async () => {
    const count = await page.getByText(/^\d+ \/ 200$/).textContent();
    const next = `${parseInt(count!, 10) + 1} / 200`;
    const box = page.getByRole('checkbox', { name: /^Mark task complete/ }).nth(1); // the first is the task's own
    const time = await timeTap(page, `//*[text()="${next}"]`, () => box.tap());
    await page.waitForTimeout(400);
    return time;
  });
  await slowDown(session, 1);
  print('Rows drawn again by a tick', await countRedrawnRows(page));
  await close();
}
