import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, enterTeam, getDocText, openMenu, openProject, seeMyWork } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const MOST_STEPS = 80;
const DRAWN_MS = 5_000;

/** Goes on with the Tab key until the focus is on the control with such a name, which may not be drawn yet. */
async function tabTo(page: Page, name: RegExp) {
  const passed: string[] = [];
  const start = Date.now();
  while (passed.length < MOST_STEPS || Date.now() < start + DRAWN_MS) {
    await page.keyboard.press('Tab');
    const focused = await page.evaluate(() => {
      const element = document.activeElement as HTMLElement;
      if (element === document.body) return ''; // between the last control and the first
      return element.ariaLabel || element.getAttribute('placeholder') || element.innerText || '';
    });
    if (name.test(focused)) return;
    passed.push(focused);
  }
  throw new Error(`No Tab leads to ${name}, only to ${JSON.stringify(passed)}`);
}

async function press(page: Page, name: RegExp, key = 'Enter') {
  await tabTo(page, name);
  await page.keyboard.press(key);
}

const waitForFocus = (page: Page, name: string) =>
  page.waitForFunction((start) => document.activeElement?.ariaLabel?.startsWith(start), name);

test('sign in, find a task and change it by the keyboard alone', async () => {
  const { page, service } = app;
  await page.getByPlaceholder('Work email').waitFor();
  await checkAccess(page);
  await tabTo(page, /^Work email/);
  await page.keyboard.type('demo@zidorizu.test');
  await tabTo(page, /^Password/);
  await page.keyboard.type('demo');
  await page.keyboard.press('Enter');
  await press(page, /^Tidewater Coffee/);
  await seeMyWork(page);
  await page.getByRole('button', { name: /^Book the train/ }).waitFor();
  await checkAccess(page);

  await press(page, /^Menu/);
  await page.getByRole('button', { name: 'Close menu' }).waitFor();
  await checkAccess(page);
  await press(page, /^Website relaunch$/m);
  await press(page, /^Filter$/);
  await checkAccess(page);
  await page.getByRole('button', { name: /^Choose photos/ }).waitFor({ state: 'detached' }); // it is covered
  await tabTo(page, /^Hide Completed$/);
  await page.keyboard.press('Escape');
  await waitForFocus(page, 'Filter');
  await press(page, /^Choose photos for the home page/);
  await page.getByRole('heading', { name: 'Choose photos for the home page' }).waitFor();
  await checkAccess(page);

  await press(page, /^Correct the elapsed time$/);
  await page.locator('[aria-label="Elapsed time"]:focus').waitFor();
  await page.keyboard.press('Escape');
  await waitForFocus(page, 'Correct the elapsed time');

  await press(page, /^Task menu$/);
  await page.getByRole('dialog', { name: 'Task menu' }).waitFor();
  await checkAccess(page);
  await press(page, /^Edit Task Name$/);
  await page.locator('[placeholder="Give it a name..."]:focus').waitFor();
  await page.keyboard.press('Control+A');
  await page.keyboard.type('Choose five photos');
  await press(page, /^Update$/);
  await page.getByRole('heading', { name: 'Choose five photos' }).waitFor();
  // On the way back the user is where they were.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Choose five photos/ }).waitFor();
  await waitForFocus(page, 'Choose five photos');

  const ana = await actAs(service, 'ana');
  const { items = [], tasks = items } = await ana('GET tasks?project_id=p_website&limit=200');
  if (!tasks.some(({ name }: { name: string }) => name === 'Choose five photos'))
    throw new Error('The service has not heard of the new name');
});

test('write a doc and begin a project by the keyboard alone', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await press(page, /^Menu/);
  await page.waitForFunction(() => document.activeElement?.querySelector('[aria-label$="switch workspace"]'));
  await press(page, /^Website relaunch$/m);
  await press(page, /^Docs$/);
  await press(page, /^Search$/);
  await page.locator('input:focus').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Search' }).and(page.locator(':focus')).waitFor();
  await press(page, /^How we sound/);
  const text = getDocText(page);
  await text.getByText('Like the person behind the counter').waitFor();
  await tabTo(page, /^Name of the doc$/);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Control+A');
  await press(page, /^Bold$/);
  await page.waitForFunction(() => document.activeElement?.tagName === 'IFRAME');
  await text.locator('b').first().waitFor();
  await page.keyboard.press('Shift+Tab'); // out of the text, where Escape is the editor's
  const name = page.getByRole('textbox', { name: 'Name of the doc' });
  await name.and(page.locator(':focus')).waitFor();
  await page.keyboard.press('Escape');
  await name.waitFor({ state: 'detached' });

  await press(page, /^Menu/);
  await press(page, /^Create a project or a portfolio$/);
  await press(page, /^Create a Project$/);
  await page.locator('[aria-label="Give it a name"]:focus').waitFor(); // once the menu has gone
});

test('Escape ends an edit in place, and the focus stays there', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openProject(page, 'Website relaunch');
  await page.getByRole('button', { name: 'Show as list' }).click();
  await page.getByRole('button', { name: /^Photo shoot: final selection/ }).focus();
  await page.keyboard.press('Shift+F10');
  await press(page, /^Edit Name$/);
  await page.keyboard.press('Control+A'); // at once
  await page.keyboard.type('Choose the last pictures');
  await page.keyboard.press('Escape');
  await waitForFocus(page, 'Choose the last pictures');

  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Choose the last pictures' }).waitFor();
  await page.getByPlaceholder('Add a description...').fill('From the second day.');
  await page.getByRole('button', { name: 'Save', exact: true }).focus();
  await waitForFocus(page, 'Edit Description');
  await page.keyboard.press('Enter');
  await page.locator('[aria-label="Description"]:focus').waitFor();
  await page.keyboard.press('Escape');
  await waitForFocus(page, 'Edit Description');
});

test('write to a chat, search and look at next week by the keyboard alone', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await press(page, /^Menu/);
  await press(page, /^Chat(,|$)/, ' ');
  await press(page, /Saturday shift/); // while the pages still move
  await page.getByRole('log', { name: 'Messages' }).waitFor();
  await checkAccess(page);
  await tabTo(page, /^Post a message/);
  const names = page.getByRole('list', { name: 'Mention' });
  await page.keyboard.type('I bring the umbrella, @');
  await names.waitFor();
  await page.keyboard.press('Escape'); // leaves the names, not the chat
  await names.waitFor({ state: 'detached' });
  await page.keyboard.press('Backspace');
  await page.keyboard.type('@an');
  await names.waitFor();
  await press(page, /^Ana Ferreira$/);
  await page.keyboard.type('the scales');
  await press(page, /^Send$/);
  await page.getByRole('log').getByText('I bring the umbrella, @Ana Ferreira the scales').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('log').waitFor({ state: 'detached' });

  await press(page, /^Menu/);
  await press(page, /^Search$/);
  await page.getByPlaceholder('Search anything...').waitFor();
  await tabTo(page, /^Search anything/);
  await page.keyboard.type('grinder');
  await press(page, /^Answer the supplier/);
  await page.getByRole('heading', { name: /^Answer the supplier/ }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Answer the supplier/ }).waitFor();
  await checkAccess(page);
  await page.keyboard.press('Escape');

  await press(page, /^Menu/);
  await press(page, /^Calendar$/);
  await press(page, /^Next week$/);
  await press(page, /Monday 16 March 2026/);
  await page.getByRole('button', { name: /^Monday, 16 March/ }).waitFor();
  await press(page, /^Monday, 16 March/);
  await page.getByRole('button', { name: '16 Mar, 2026 at 9:00' }).waitFor();
});

test('of hundreds of projects the menu draws those near the window, in the order of the Tab key', async () => {
  const { page, close } = await openApp({ projects: 200 });
  try {
    await enterTeam(page);
    await openMenu(page);
    await page.getByRole('button', { name: /^\d+ more$/ }).tap();
    const end = page.getByRole('button', { name: 'Show less' });
    await page.mouse.move(150, 500);
    while (!(await end.isVisible())) {
      await page.mouse.wheel(0, 1000);
      await page.waitForTimeout(50);
    }
    await page.waitForFunction(() => {
      const rows = [...document.querySelectorAll('button')].filter((row) =>
        /Project \d+$/.test(row.innerText),
      );
      const tops = rows.map((row) => row.getBoundingClientRect().top);
      return tops.length < 60 && tops.every((top, index) => !index || top > tops[index - 1]!);
    });
  } finally {
    await close();
  }
});

test('after scrolling far, the Tab key still goes through a long list from row to row', async () => {
  const { page, close } = await openApp({ extraTasks: 300 });
  try {
    await enterTeam(page);
    await openMenu(page);
    await page.getByRole('button', { name: 'All Tasks' }).click();
    await page.getByRole('button', { name: 'Show as list' }).click();
    await page.getByRole('button', { name: 'Show as board' }).waitFor();
    const task = page.getByRole('button', { name: /^Task 1\d\d, / }).first();
    const lastRow = page.getByRole('button', { name: /^Task \d+, / }).last();
    while (!(await task.count())) {
      await lastRow.evaluate((row) => row.scrollIntoView());
      await page.waitForTimeout(50);
    }
    await task.focus();
    const first = Number(/\d+/.exec((await task.getAttribute('aria-label'))!)![0]);
    for (let next = first + 1; next < first + 20; next++) {
      await page.getByRole('button', { name: `Task ${next},` }).waitFor();
      await page.keyboard.press('Tab'); // its checkbox
      await page.keyboard.press('Tab');
      await waitForFocus(page, `Task ${next},`);
    }
  } finally {
    await close();
  }
});
