import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openMenu, openTask } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const close = (page: Page) => page.getByRole('button', { name: 'Close', exact: true }).last().click();

async function openNotifications(page: Page) {
  await openMenu(page);
  await page.getByRole('button', { name: /^Notifications/ }).click();
  await page.getByRole('heading', { name: 'Notifications' }).waitFor();
}

/** Opens what the back of the side menu offers, such as "Profile Settings". */
async function openSettings(page: Page, name: string) {
  await openMenu(page);
  const entry = page.getByRole('button', { name });
  const workspace = page.getByRole('button', { name: /^(Tidewater|Harbour)/ }).first();
  await entry.or(workspace).first().waitFor();
  if (!(await entry.isVisible())) await workspace.click();
  await entry.click();
  await page.getByRole('heading', { name }).waitFor();
}

test('a mention counts at once, and is read after it has led to its task', async () => {
  const { page, service } = app;
  const ana = await actAs(service, 'ana');
  await enterTeam(page);
  await openMenu(page);
  const bell = page.getByRole('button', { name: /^Notifications/ });
  await bell.waitFor();
  const count = Number.parseInt((await bell.getAttribute('aria-label'))!.replace(/\D/g, ''), 10);
  await ana('POST messages', { task_id: 't_launch_demo', text: '<@m_mara_demo> is this **final**?' });
  await page.getByRole('button', { name: `Notifications, ${count + 1} unread` }).click();

  const row = page
    .getByRole('button', { name: /^Ana Ferreira mentioned you in Read the launch text/ })
    .first();
  await row.getByRole('img', { name: 'Unread' }).waitFor();
  await checkAccess(page);
  await row.click();
  await page.getByRole('heading', { name: 'Read the launch text once more' }).waitFor();
  await close(page);
  await row.waitFor();
  assert.equal(await row.getByRole('img', { name: 'Unread' }).count(), 0);

  const { items } = await ana('GET chats');
  const { id: chat_id } = items.find(({ name }: any) => name === 'Saturday shift');
  await ana('POST messages', { chat_id, text: `<@m_mara_demo> ${'Read it aloud. '.repeat(30)}` });
  await page.getByRole('button', { name: /Read it aloud.*…/ }).waitFor(); // it shows that there is more
  await close(page);
});

test('older notifications come until the very last one, also after all are marked as read', async () => {
  const { page } = app;
  await openNotifications(page);
  await page.getByRole('button', { name: 'Mark as read' }).click();
  await page.getByRole('button', { name: 'Mark as read' }).waitFor({ state: 'detached' });
  const older = page.getByRole('button', { name: 'View previous notifications' });
  const scroll = () => page.mouse.wheel(0, 100_000);
  await page.mouse.move(200, 400);
  // Over 300 in pages of 100, and then none that offers more.
  for (let pages = 1; pages < 4; pages++) {
    while (!(await older.isVisible())) {
      await scroll();
      await page.waitForTimeout(100);
    }
    await older.click();
    await older.waitFor({ state: 'detached' });
  }
  await page.getByText('5 months ago').last().waitFor();
  for (let tries = 0; tries < 20; tries++) await scroll();
  assert.equal(await older.count(), 0);
  await close(page);
});

test('the search pages on, changes its kind, and opens what it finds', async () => {
  const { page, service } = app;
  const demo = await actAs(service, 'demo');
  for (let index = 1; index <= 20; index++)
    await demo('POST tasks/personal', { name: `Zebra number ${index}` });
  await openMenu(page);
  await page.getByRole('button', { name: 'Search' }).click();
  const field = page.getByPlaceholder('Search anything...');
  await field.fill('Zebra');
  await page.getByRole('button', { name: 'Zebra number 1', exact: true }).waitFor();
  const last = page.getByRole('button', { name: 'Zebra number 20' });
  await page.mouse.move(200, 600);
  while (!(await last.isVisible())) {
    await page.mouse.wheel(0, 1000);
    await page.waitForTimeout(50);
  }
  await last.click(); // a to-do, which has no project
  await page.getByRole('heading', { name: 'Zebra number 20' }).waitFor();
  await close(page);

  const open = async (tab: string, term: string, hit: RegExp, title: string) => {
    await page.getByRole('tab', { name: tab }).click();
    await field.fill(term);
    await page.getByRole('link', { name: hit }).first().click();
    // The search is hidden beneath what has opened.
    await field.waitFor({ state: 'hidden' });
    await page.getByText(title).last().waitFor();
    await close(page);
    await field.waitFor();
  };
  const { files } = await demo('GET files?project_id=p_roastery');
  const { id: file_id } = files.find(({ name }: any) => name.startsWith('The hall'));
  await demo('POST messages', { file_id, text: 'Taller than a giraffe' });
  await page.getByRole('tab', { name: 'Comments' }).click();
  await field.fill('giraffe');
  await page.getByRole('link', { name: /Taller than a giraffe/ }).click();
  const comment = page.getByPlaceholder('Post a comment…');
  await comment.waitFor();
  await page.getByText('Taller than a giraffe').last().waitFor();
  await close(page);
  await comment.waitFor({ state: 'hidden' }); // which leaves the file beneath it
  await close(page);
  await open('Files', 'hall', /^The hall from outside/, 'The hall from outside.svg');
  await open('Docs', 'launch day', /^Launch day/, 'Launch day, hour by hour');
  await open('Comments', 'brick', /^.*Brick, of course/, 'Thread'); // a reply
  await close(page);
});

test('a shortcut made elsewhere appears at once, and folders stay folded', async () => {
  const { page, service } = app;
  const phone = await actAs(service, 'demo');
  await openMenu(page);
  await page.getByRole('button', { name: 'Relaunch', exact: true }).click();
  await page.getByRole('button', { name: 'How we sound' }).waitFor({ state: 'detached' });
  await phone('POST favorites', { type: 'module', project_id: 'p_autumn', resource_id: 'tasks' });
  await page.getByRole('button', { name: /^Autumn menu - Tasks/ }).waitFor();

  await page.reload();
  await openMenu(page);
  const added = page.getByRole('button', { name: /^Autumn menu - Tasks/ });
  await added.waitFor();
  assert.equal(await page.getByRole('button', { name: 'How we sound' }).count(), 0);
  await added.click();
  await page.getByRole('button', { name: /^Second tasting/ }).waitFor();
});

test('a search in the menu stays above the keyboard, however little it finds', async () => {
  const page = await app.newPage();
  await enterTeam(page, 'guest');
  await openMenu(page);
  const projects = page.getByPlaceholder('Go to project...');
  await projects.click();
  await projects.fill('nowhere');
  await page.getByText('No project has this in its name').waitFor();
  const place = (await projects.boundingBox())!;
  assert.ok(place.y < 100);
  // The chats are one page further.
  const chats = (await page.getByPlaceholder('Search…').boundingBox())!;
  assert.ok(chats.x > place.x + place.width);
  await page.context().close();
});

test('settings show on every device at once, and a refused change goes back', async () => {
  const { page } = app;
  const other = await app.newPage();
  await enterTeam(other);
  await openSettings(other, 'Notification Settings');
  await openSettings(page, 'Notification Settings');
  // Where the system's colours replace the app's, what is on still looks unlike what is off.
  await page.emulateMedia({ forcedColors: 'active' });
  const getColor = (checked: boolean) =>
    page
      .getByRole('switch', { checked })
      .first()
      .evaluate(({ lastElementChild }) => getComputedStyle(lastElementChild!).backgroundColor);
  assert.notEqual(await getColor(true), await getColor(false));
  await page.emulateMedia({ forcedColors: null });
  const name = 'When a Task is marked complete';
  await page.getByRole('switch', { name }).click();
  await other.getByRole('switch', { name, checked: true }).waitFor();
  await checkAccess(other);
  await Promise.all([close(page), close(other)]);

  await openSettings(page, 'Workspace Settings');
  const longName = 'Tidewater Coffee Kaffeeröstereibetriebsgesellschaft';
  await page.getByLabel('Name').fill(longName);
  await page.getByRole('button', { name: 'Update' }).click();
  await openMenu(other);
  const workspace = other.getByRole('button', { name: `${longName}, switch workspace` });
  const [text, bell] = await Promise.all(
    [workspace.getByText(longName), other.getByRole('button', { name: /^Notifications/ })].map((one) =>
      one.boundingBox(),
    ),
  );
  assert.ok(text!.x + text!.width <= bell!.x, 'a long word covers the bell');

  await openSettings(page, 'Workspace Settings');
  await page.getByLabel('Name').fill(' ');
  await page.getByRole('button', { name: 'Update' }).click();
  await page.getByText('A workspace needs a name').waitFor();
  await checkAccess(page);
  await openMenu(page);
  await page.getByRole('button', { name: `${longName}, switch workspace` }).waitFor();
  await other.context().close();
});

test('a guest sees what guests may, and no settings of the workspace', async () => {
  const page = await app.newPage();
  await enterTeam(page, 'guest');
  await openMenu(page);
  await page.getByRole('button', { name: 'Overview' }).click();
  await page.getByRole('button', { name: /^Website relaunch/ }).waitFor();
  assert.equal(await page.getByRole('button', { name: /^New roastery/ }).count(), 0);
  await checkAccess(page);
  assert.equal(await page.getByRole('button', { name: 'Create a project' }).count(), 0);
  await openSettings(page, 'Profile Settings');
  await close(page);
  await openMenu(page);
  assert.equal(await page.getByRole('button', { name: 'Workspace Settings' }).count(), 0);
  await page.context().close();
});

test('what is being typed outlives a failed search and a lost network', async () => {
  const { page, service } = app;
  await page.reload();
  await openMenu(page);
  await page.getByRole('button', { name: 'Search' }).click();
  const field = page.getByPlaceholder('Search anything...');
  await field.fill('grin');
  await page.getByRole('button', { name: /^Answer the supplier/ }).waitFor();
  await disturb(service, { path: 'api/search', status: 500 });
  await field.fill('grinder');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: /^Answer the supplier/ }).waitFor();
  assert.equal(await field.inputValue(), 'grinder');

  const breakNetwork = async () => {
    await page.context().setOffline(true);
    await page.getByText('Network error.').waitFor();
    await page.context().setOffline(false);
    await page.getByText('Network error.').waitFor({ state: 'detached' });
  };
  await breakNetwork();
  await field.fill('first roast');
  await page.getByRole('button', { name: /^Invite the neighbours/ }).waitFor();
  await close(page);

  await openSettings(page, 'Profile Settings');
  const name = page.getByLabel('Name');
  await checkAccess(page);
  await name.fill('Mara L.');
  await breakNetwork();
  assert.equal(await name.inputValue(), 'Mara L.');
  await page.getByRole('button', { name: 'Update' }).click();
  await page.getByRole('button', { name: 'Update' }).waitFor({ state: 'detached' });
  await page.reload();
  await openSettings(page, 'Profile Settings');
  assert.equal(await name.inputValue(), 'Mara L.');
  await close(page);
});

test('deleting the workspace leads all its members to the sign-in screen', async () => {
  const { page } = app;
  const ana = await app.newPage();
  await enterTeam(ana, 'ana');
  await openTask(ana, 'Choose photos for the home page');
  await openSettings(page, 'Workspace Settings');
  await page.getByRole('button', { name: 'Delete workspace' }).click();
  await page.getByRole('button', { name: 'Yes, delete workspace' }).click();
  await Promise.all([page, ana].map((one) => one.getByPlaceholder('Work email').waitFor()));
  assert.equal(await page.getByText('You have been removed').count(), 0);
  await ana.getByText('You have been removed from the team tidewater').waitFor();
});
