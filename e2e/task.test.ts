import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openProject, openTask } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const PROJECT = 'Website relaunch';
const TASK = 'Product pages: one layout for beans and mugs';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const row = (page: Page, name: string) => page.getByText(name, { exact: true });

async function openIn(page: Page, task: string, member?: string) {
  await enterTeam(page, member);
  await openProject(page, PROJECT);
  await openTask(page, task);
}

async function add(page: Page, placeholder: string, text: string) {
  await page.getByPlaceholder(placeholder).fill(text);
  await page.keyboard.press('Enter');
}

/** Lifts a row and drops it over another. */
async function drag(page: Page, name: string, over: string) {
  const [from, to] = await Promise.all([name, over].map((each) => row(page, each).boundingBox()));
  await page.mouse.move(from!.x + 10, from!.y + 8);
  await page.mouse.down();
  await page.waitForTimeout(700); // the row is lifted by then
  for (const part of [0.25, 0.5, 0.75, 1, 1.1]) {
    await page.mouse.move(from!.x + 10, from!.y + 8 + part * (to!.y - from!.y), { steps: 3 });
    await page.waitForTimeout(60);
  }
  await page.mouse.up();
}

async function seeOrder(page: Page, first: string, second: string) {
  for (let tries = 0; tries < 100; tries += 1) {
    const [above, below] = await Promise.all([first, second].map((name) => row(page, name).boundingBox()));
    if (above && below && above.y < below.y) return;
    await page.waitForTimeout(100);
  }
  assert.fail(`"${first}" doesn't stand above "${second}"`);
}

test('tag a task, split it and tick off a checklist, while a colleague looks on', async () => {
  const { page, newPage } = app;
  await openIn(page, TASK);
  const other = await newPage();
  await openIn(other, TASK, 'ana');

  await button(page, /^Tags/).click();
  await button(page, '+ Create a new tag').click();
  await page.getByPlaceholder('Type a name…').fill('Beans');
  await button(page, 'Save').click();
  await page.getByRole('checkbox', { name: 'Beans', checked: true }).waitFor();
  await checkAccess(page);
  await button(page, 'Done').click();
  await Promise.all([page, other].map((each) => button(each, 'Tags Beans').waitFor()));

  await Promise.all([page, other].map((each) => each.getByRole('tab', { name: /^Subtasks/ }).click()));
  await add(page, 'Add a new subtask…', 'Draw it');
  await add(page, 'Add a new subtask…', 'Measure it');
  await Promise.all([page, other].map((each) => each.getByRole('tab', { name: 'Subtasks (0/2)' }).waitFor()));
  const isSaved = page.waitForResponse(/moveOrder/);
  await drag(page, 'Measure it', 'Draw it');
  await isSaved;
  await Promise.all([page, other].map((each) => seeOrder(each, 'Measure it', 'Draw it')));

  await page.getByRole('checkbox', { name: 'Mark task complete' }).nth(1).click(); // the first is the task's own
  await Promise.all([page, other].map((each) => each.getByRole('tab', { name: 'Subtasks (1/2)' }).waitFor()));

  await Promise.all([page, other].map((each) => row(each, 'Draw it').click()));
  await button(page, 'Add a checklist').click();
  await Promise.all([page, other].map((each) => button(each, 'Untitled').waitFor()));
  await add(page, 'Add checklist item…', 'With a pencil');
  await row(other, 'With a pencil').waitFor();
  await page.getByRole('checkbox', { name: 'Mark task complete' }).nth(1).click();
  await row(other, '1 / 1').waitFor();
  await checkAccess(page);
  await other.close();

  await page.reload();
  await openProject(page, PROJECT);
  await openTask(page, TASK);
  await button(page, 'Tags Beans').waitFor();
  await page.getByRole('tab', { name: 'Subtasks (1/2)' }).click();
  await row(page, 'Show 1 completed subtask').waitFor();
  await checkAccess(page);
});

test('carry a subtask below the last one of a long list', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  for (let number = 1; number <= 16; number += 1)
    await ana('POST tasks', { task_id: 't_photos_demo', name: `Step ${number}` });
  await openIn(page, 'Choose photos for the home page');
  const visibility = button(page, /^Visibility/);
  await visibility.scrollIntoViewIfNeeded();
  const place = await visibility.boundingBox();
  await page.getByRole('tab', { name: /^Subtasks/ }).click();

  const first = await row(page, 'Step 1').boundingBox();
  await page.mouse.move(first!.x + 10, first!.y + 8);
  await page.mouse.down();
  await page.waitForTimeout(700); // the row is lifted by then
  await page.mouse.move(first!.x + 10, 780, { steps: 25 });
  await page.waitForTimeout(2500); // it scrolls to the end, and no further
  const last = await row(page, 'Step 16').boundingBox();
  assert.ok(last && last.y > 600, `the last row stands at ${last?.y}`);
  const drop = () => Promise.all([page.waitForResponse(/moveOrder/), page.mouse.up()]);
  await drop();
  await seeOrder(page, 'Step 16', 'Step 1');

  // A swift finger, or a busy phone: the browser tells of the whole way at once.
  const [from, to] = await Promise.all(['Step 16', 'Step 10'].map((name) => row(page, name).boundingBox()));
  await page.mouse.move(from!.x + 10, from!.y + 8);
  await page.mouse.down();
  await page.waitForTimeout(700);
  await page.mouse.move(from!.x + 10, to!.y + 8);
  await drop();
  await seeOrder(page, 'Step 16', 'Step 10');
  await seeOrder(page, 'Step 9', 'Step 16');

  // By the keyboard, which stays on the row.
  await page.getByRole('button', { name: /^Step 16/ }).focus();
  await page.keyboard.press('Alt+ArrowUp');
  await seeOrder(page, 'Step 16', 'Step 9');
  await page.keyboard.press('Alt+ArrowUp');
  await seeOrder(page, 'Step 16', 'Step 8');
  await page.keyboard.press('Alt+ArrowDown');
  await seeOrder(page, 'Step 8', 'Step 16');

  await page.getByRole('tab', { name: 'General' }).click();
  assert.deepEqual(await visibility.boundingBox(), place); // the page is where it was left
});

test('create a task from a template, and open it from the notice', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  const choose = async (box: string, ...options: string[]) => {
    await page.getByRole('combobox', { name: box }).click();
    const isMany = box === 'Tags' || box === 'Assignees';
    for (const name of options) await page.getByRole('checkbox', { name }).click();
    if (isMany) await page.keyboard.press('Escape');
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  };
  await choose('Template', 'Order from a supplier');
  await page.getByText('Amount, price, delivery day.').waitFor();
  await page.getByRole('textbox', { name: 'Name' }).fill('Order mugs');
  await choose('Project', PROJECT);
  await choose('Tags', 'Blocked');
  await choose('Assignees', 'Ana Ferreira');
  await button(page, 'More fields').click();
  await choose('Channel', 'Café');

  await disturb(app.service, { method: 'POST', path: 'tasks', status: 500, times: 1 });
  await button(page, 'Create Task').click();
  await page.getByRole('alert').first().waitFor();
  assert.equal(await page.getByRole('textbox', { name: 'Name' }).inputValue(), 'Order mugs');
  await button(page, 'Create Task').click();
  await page.getByText('Task created successfully. Press here to open.').click();
  await page.getByRole('heading', { name: 'Order mugs' }).waitFor();
  await button(page, 'Tags Blocked').waitFor();
  await button(page, 'Channel Café').waitFor();
  await button(page, /^Assignees.*Ana Ferreira/).waitFor();
});

test('link a task to another, and see what the service holds after a refusal', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await openIn(page, TASK);
  await button(page, 'Link a task').click();
  await button(page, 'Select Task').click();
  await button(page, 'A map of the farms that we buy from').click();
  await button(page, 'Submit').click();
  await button(page, 'Unlink A map of the farms that we buy from').waitFor();
  const { tasks } = await ana('GET tasks?project_id=p_website&completed=false&limit=100');
  const [map, pages] = ['A map of the farms that we buy from', TASK].map((name) =>
    tasks.find((task: { name: string }) => task.name === name),
  );
  assert.deepEqual((await ana(`GET tasks/${map.id}`)).linked_tasks, [pages.id]);

  await disturb(app.service, { method: 'DELETE', path: 'tasks/{id}/link_task', status: 500, times: 1 });
  await button(page, /^Unlink A map/).click();
  await page.getByRole('alert').first().waitFor();
  await button(page, /^Unlink A map/).waitFor();
  await button(page, /^Unlink A map/).click();
  await button(page, /^Unlink A map/).waitFor({ state: 'detached' });
});

test('keep what is being typed while the connection is lost', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await openIn(page, 'Choose photos for the home page');
  const loseConnection = async () => {
    const notice = page.getByText('Network error.');
    await page.context().setOffline(true);
    await notice.waitFor();
    await page.context().setOffline(false);
    await notice.waitFor({ state: 'detached' });
  };

  const contact = page.getByRole('textbox', { name: 'Contact' });
  await contact.fill('ana@zidorizu.test');
  await loseConnection();
  assert.equal(await contact.inputValue(), 'ana@zidorizu.test');
  const isSaved = page.waitForResponse(/\/fields\//);
  await contact.focus();
  await contact.blur();
  await isSaved;
  const { fields } = await ana('GET tasks/t_photos_demo');
  assert.ok(fields.some(({ value }: { value: unknown }) => value === 'ana@zidorizu.test'));

  await page.getByRole('tab', { name: /^Subtasks/ }).click();
  await page.getByPlaceholder('Add a new subtask…').fill('Ask Priya');
  await loseConnection();
  // A tap on its row counts also before the service has answered.
  await disturb(app.service, { method: 'POST', path: 'tasks', delay: 1500, times: 1 });
  await page.getByPlaceholder('Add a new subtask…').press('Enter');
  await row(page, 'Ask Priya').click();
  await button(page, 'Add a checklist').click();
  await page.getByPlaceholder('Add checklist item…').fill('By phone');
  await loseConnection();
  await page.getByPlaceholder('Add checklist item…').press('Enter');
  await row(page, 'By phone').waitFor();
});

test("a project's own budget shows its hours and takes new ones", async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await enterTeam(page);
  await openProject(page, PROJECT);
  await button(page, /open the project's home/).click();
  const hours = page.getByRole('textbox', { name: 'Budget, hours' });
  assert.equal(await hours.inputValue(), '12000');
  await hours.fill('40');
  const isSaved = page.waitForResponse(/\/fields\//);
  await hours.blur();
  await isSaved;
  const { fields } = await ana('GET projects/p_website');
  assert.ok(fields.some(({ value }: { value: unknown }) => String(value) === '40'));
});
