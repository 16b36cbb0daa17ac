import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openMenu, openProject, openTask, reload } from './steps';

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

test('what is hidden from somebody, or lost with a project, leaves their open screens at once', async () => {
  const [guest, ana] = [await app.newPage(), await app.newPage()];
  const mara = await actAs(app.service, 'demo');
  const { id } = await mara('GET tasks/WEB-4');
  const name = 'Set up the shop for the first hundred orders';
  await mara(`PUT tasks/${id}/assignees`, { assignees: ['m_guest_demo'] });
  for (const [page, who] of [
    [guest, 'guest'],
    [ana, 'ana'],
  ] as const) {
    await enterTeam(page, who);
    await openProject(page, 'Website relaunch');
    await openTask(page, name);
  }
  const isGone = (page: typeof ana) => page.getByText('This task is no longer available').waitFor();

  await mara(`POST tasks/${id}/hide`, { roles: ['client'] });
  await isGone(guest);
  await guest.getByRole('button', { name: 'Back' }).click();
  await guest.getByRole('button', { name: /^Subscriptions with a pause/ }).waitFor();
  assert.equal(await guest.getByRole('button', { name }).count(), 0);
  await openMenu(guest);
  await guest.getByRole('button', { name: 'Notifications' }).click();
  await guest.getByText('No notifications.').waitFor();
  await mara(`POST tasks/${id}/reveal`, { roles: ['client'] });
  await guest.getByRole('button', { name: `assigned you to ${name}` }).waitFor();

  await ana.getByRole('heading', { name }).waitFor();
  await mara('DELETE members/m_ana_demo?project_id=p_website');
  await isGone(ana);
});

test('a changed role shows at once what it may see and do', async () => {
  const page = await app.newPage();
  const mara = await actAs(app.service, 'demo');
  const hidden = page.getByRole('button', { name: 'Buy the second grinder' });
  const menu = page.getByRole('button', { name: /^Status menu of/ }).first();
  const { id } = await mara('GET tasks/ROA-1');
  await mara(`PUT tasks/${id}`, { name: 'Buy the second grinder' });
  await mara(`POST tasks/${id}/hide`, { roles: ['client'] });
  await mara('PUT members/m_ana_demo', { role: 'client' });
  await enterTeam(page, 'ana');
  await openProject(page, 'New roastery');
  await page.getByRole('button', { name: 'Add task' }).first().waitFor();
  assert.deepEqual([await hidden.count(), await menu.count()], [0, 0]);
  await mara('PUT members/m_ana_demo', { role: 'regular' });
  await Promise.all([hidden.waitFor(), menu.waitFor()]);
  await mara('PUT members/m_ana_demo', { role: 'client' });
  await Promise.all([hidden.waitFor({ state: 'hidden' }), menu.waitFor({ state: 'hidden' })]);
});
