import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, canBeScrolled, disturb, enterTeam, openProject } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const PROJECT = 'Website relaunch';
const SKETCH = 'Sketch the checkout in three steps';
const COLOURS = 'Colours and type for small screens';

const getRow = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function openAsList(page: Page, user?: string) {
  await enterTeam(page, user);
  await openProject(page, PROJECT);
  await page.getByRole('heading', { name: 'To do' }).waitFor();
  const toList = page.getByRole('button', { name: 'Show as list' });
  if (await toList.isVisible()) await toList.click(); // else it was left as one
  await page.getByRole('button', { name: 'Show as board' }).waitFor();
}

/** Presses long on the row of a task, and chooses from the menu. */
async function chooseFor(page: Page, task: string, entry: string) {
  await getRow(page, task).click({ delay: 700 });
  await press(page, entry);
}

async function rename(page: Page, task: string, name: string) {
  await chooseFor(page, task, 'Edit Name');
  const field = page.getByRole('textbox', { name: 'Name', exact: true });
  await field.fill(name);
  await field.press('Enter');
}

/** The checkbox of a task's row. */
const getToggle = (page: Page, task: string) =>
  getRow(page, task).locator('xpath=..').getByRole('checkbox').first();

async function filterBy(page: Page, pill: string, choice: string) {
  await page.getByRole('combobox', { name: pill, exact: true }).click();
  await page.getByRole('checkbox', { name: choice, exact: true }).click();
  await page.keyboard.press('Escape');
  await page.getByRole('checkbox', { name: choice, exact: true }).waitFor({ state: 'detached' });
}

test('change tasks from their rows, fold and filter the list, and find it again', async () => {
  const { page, service } = app;
  const day = new Date(Date.now() + 5 * 86_400_000).toISOString().slice(0, 10);
  await openAsList(page);
  await getRow(page, SKETCH).waitFor();
  await checkAccess(page);

  await rename(page, SKETCH, ' Sketch the checkout ');
  await getRow(page, 'Sketch the checkout, WEB-3').waitFor();
  await chooseFor(page, 'Sketch the checkout', 'Set Due Date');
  await page.getByLabel('Date and time').fill(`${day}T10:00`);
  await press(page, 'Confirm');
  await getRow(page, `Sketch the checkout, WEB-3, due ${Number(day.slice(8))} `).waitFor();
  await getToggle(page, 'Sketch the checkout').click();
  await page.getByText('Task completed.').waitFor();
  const ana = await actAs(service, 'ana');
  const { name, completed, due_date } = await ana('GET tasks/WEB-3');
  assert.deepEqual([name, completed, due_date.slice(0, 10)], ['Sketch the checkout', true, day]);

  await page.getByRole('button', { name: 'Collapse group' }).first().click();
  await getRow(page, 'Decide on the shop software').waitFor({ state: 'detached' });

  await press(page, 'Filter');
  assert.ok(await canBeScrolled(page.getByRole('combobox', { name: 'Assignees', exact: true })));
  const upright = page.viewportSize()!;
  await page.setViewportSize({ width: 800, height: 336 }); // a phone that lies on its side
  await page.getByRole('button', { name: 'Show Archived' }).click({ trial: true });
  await page.setViewportSize(upright);
  await filterBy(page, 'Assignees', 'Ana Ferreira');
  await filterBy(page, 'Tags', 'Design');
  await checkAccess(page);
  await page.getByRole('button', { name: 'Close filter' }).first().click();
  await getRow(page, 'Read the launch text').waitFor({ state: 'detached' });
  await getRow(page, COLOURS).waitFor();
  await press(page, 'Clear');
  await getRow(page, 'Read the launch text').waitFor();

  const saved = page.waitForResponse(
    (response) => !!response.request().postData()?.includes('"groupBy":"assignees"'),
  );
  await page.getByRole('button', { name: /^Group By/ }).click();
  await press(page, 'Assignees');
  await page.getByRole('heading', { name: 'Not Assigned' }).waitFor();
  await saved;
  await page.reload();
  await openProject(page, PROJECT);
  await page.getByRole('heading', { name: 'Not Assigned' }).waitFor();
  await page.getByRole('button', { name: 'Show as board' }).waitFor();
});

test('a status is renamed, emptied and deleted, while others watch on a board and a list', async () => {
  const [mara, board, list] = [app.page, await app.newPage(), await app.newPage()];
  await press(mara, 'Show as board');
  await Promise.all(
    [board, list].map(async (page) => {
      await enterTeam(page, 'ana');
      await openProject(page, PROJECT);
      await page.getByRole('heading', { name: 'Ideas' }).waitFor();
    }),
  );
  await press(list, 'Show as list');
  await list.getByRole('button', { name: /^Group By/ }).click();
  await press(list, 'Status');
  const everywhere = (see: (page: Page) => Promise<unknown>) => Promise.all([mara, board, list].map(see));
  const openMenu = (name: string) => press(mara, `Status menu of ${name}`);

  await openMenu('Ideas');
  await press(mara, 'Rename');
  await mara.getByRole('textbox', { name: 'Name' }).fill('Wishes');
  await press(mara, 'Submit');
  await everywhere((page) => page.getByRole('heading', { name: 'Wishes' }).waitFor());

  await openMenu('Wishes');
  await press(mara, 'Move tasks');
  await press(mara, 'To do');
  await everywhere((page) => page.getByRole('heading', { name: /^Wishes$/ }).waitFor());

  mara.on('dialog', (dialog) => void dialog.accept());
  await disturb(app.service, { method: 'DELETE', path: 'task_groups/{id}', status: 500, times: 1 });
  for (const isRefused of [true, false]) {
    await openMenu('Wishes');
    await press(mara, 'Delete Status and Archive Tasks');
    if (isRefused) await mara.getByRole('alert').first().waitFor();
    const state = isRefused ? 'visible' : 'detached';
    await everywhere((page) => page.getByRole('heading', { name: 'Wishes' }).waitFor({ state }));
  }
  const ana = await actAs(app.service, 'ana');
  const { archived } = await ana('GET tasks/WEB-5');
  assert.equal(archived, false);
});

test('what the service refuses is as it was, and a typed name waits for the connection', async () => {
  const page = await app.newPage();
  await openAsList(page, 'ana');
  await disturb(app.service, { method: 'POST', path: 'tasks/{id}/complete', status: 500, times: 1 });
  await disturb(app.service, { method: 'DELETE', path: 'tasks/{id}', status: 500, times: 1 });
  await getToggle(page, COLOURS).click();
  await page.getByRole('alert').first().waitFor();
  await getRow(page, `${COLOURS}, WEB-6, due`).waitFor();
  await chooseFor(page, COLOURS, 'Delete');
  await getRow(page, COLOURS).waitFor();

  await chooseFor(page, COLOURS, 'Edit Name');
  const field = page.getByRole('textbox', { name: 'Name', exact: true });
  await field.fill('Two colours');
  await page.context().setOffline(true);
  await page.getByText('Not saved yet').waitFor(); // a notice has covered the field
  await page.context().setOffline(false);
  assert.equal(await field.inputValue(), 'Two colours');
  await field.focus();
  await field.press('Enter');
  await getRow(page, 'Two colours, WEB-6').waitFor();
});

test('a guest manages no groups, and tasks only as far as on their own screen', async () => {
  const page = await app.newPage();
  await openAsList(page, 'guest');
  assert.equal(await page.getByRole('button', { name: /menu of/ }).count(), 0);
  await getRow(page, 'Photo shoot').click({ delay: 700 });
  await page.getByRole('button', { name: 'Edit Name' }).waitFor();
  for (const entry of ['Manage Assignees', 'Visibility', 'Delete'])
    assert.equal(await page.getByRole('button', { name: entry, exact: true }).count(), 0, entry);
});

test('a description shows its formatting, and a tap on it begins to edit it', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openProject(page, 'Autumn menu');
  await page.getByRole('button', { name: /^Write down how we make/ }).click();
  await page.getByRole('heading', { name: 'What belongs on a page' }).waitFor();
  await page.getByText('@Jonas Weber').waitFor();
  await page.getByRole('link', { name: 'AUT-1' }).waitFor();
  await checkAccess(page);
  await page.getByText('in grams, never in spoons').click();
  const text = await page.getByRole('textbox', { name: 'Description' }).inputValue();
  assert.match(text, /^# Autumn drinks/);
});

test('what a search finds is shown from the top, also in the middle of a list', async () => {
  const { page, close } = await openApp({ milestones: 60 });
  try {
    await enterTeam(page);
    await openProject(page, 'Wholesale');
    await page.getByRole('tab', { name: /^Roadmap/ }).click();
    await page.getByText('Milestone 1', { exact: true }).waitFor();
    await press(page, 'Search');
    await page.mouse.move(195, 500);
    await page.mouse.wheel(0, 3000);
    await page.getByText('Milestone 30', { exact: true }).waitFor();
    await page.keyboard.type('Mile');
    await page.getByText('Milestone 1', { exact: true }).waitFor({ timeout: 3000 });
  } finally {
    await close();
  }
});
