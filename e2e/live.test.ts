import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openTask, reload } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const TASK = 'Choose photos for the home page';

test('two members see at once what the other one changes', async () => {
  const mara = app.page;
  const ana = await app.newPage();
  await Promise.all([enterTeam(mara), enterTeam(ana, 'ana')]);
  await openTask(mara, TASK);

  await mara.getByRole('button', { name: 'Task menu' }).click();
  await mara.getByRole('button', { name: 'Edit Task Name' }).click();
  await mara.getByPlaceholder('Give it a name...').fill('Choose five photos');
  await mara.getByRole('button', { name: 'Update' }).click();
  await openTask(ana, 'Choose five photos');

  await ana.getByRole('checkbox', { name: 'Mark task complete' }).first().click();
  await mara.getByRole('checkbox', { name: 'Mark task complete', checked: true }).first().waitFor();
});

test('changes made during a break are caught up, each of them once', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await enterTeam(page);
  await openTask(page, 'Read the launch text once more');
  const { id } = await ana('GET tasks/WEB-2');
  await ana('POST tasks', { name: 'Ask Jonas', task_id: id });
  await page.getByRole('tab', { name: 'Subtasks (0/1)' }).waitFor();

  const reconnected = page.waitForEvent('websocket');
  await ana('POST test/drop-sockets');
  await ana('POST tasks', { name: 'Ask Priya', task_id: id });
  await reconnected;
  await ana(`PUT tasks/${id}`, { name: 'Read the launch text aloud' });
  await page.getByRole('heading', { name: 'Read the launch text aloud' }).waitFor();
  await page.getByRole('tab', { name: 'Subtasks (0/2)' }).waitFor();
  await page.waitForTimeout(1500); // what comes late must not count again
  assert.equal(await page.getByRole('tab', { name: /^Subtasks/ }).textContent(), 'Subtasks (0/2)');
});

test('what a colleague does while the app starts isn’t lost', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await enterTeam(page);
  const menu = page.getByRole('button', { name: /^Menu, / });
  const countUnread = async () => Number(/\d+/.exec((await menu.getAttribute('aria-label'))!));
  const before = await countUnread();

  // The badges are asked for at once, and the connection waits until the user may enter.
  await disturb(app.service, { path: 'teams/access/tidewater', delay: 4000 });
  const badges = page.waitForResponse(/\/notifications\?/);
  await reload(page);
  await badges;
  await ana('POST tasks', { name: 'Call the printer', project_id: 'p_website', assignees: ['m_mara_demo'] });
  await page.getByRole('button', { name: `Menu, ${before + 1} unread` }).waitFor();
});
