import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, openMenu, openProject, reload, seeMyWork } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();
const choose = (page: Page, name: string | RegExp) => page.getByRole('checkbox', { name }).click();
const openTab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name }).click();
const openHome = (page: Page) => press(page, /open the project's home/);
const goneFrom = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).waitFor({ state: 'hidden' });

/** Another member, with the menu of projects open. */
async function watchAs(name: string) {
  const page = await app.newPage();
  await enterTeam(page, name);
  await openMenu(page);
  return page;
}

async function invite(page: Page, group: RegExp, member: RegExp, address?: string) {
  await press(page, group);
  await choose(page, member);
  if (address) {
    await page.getByPlaceholder(/enter email/).fill(address);
    await choose(page, address);
  }
  await press(page, 'Send Invites');
}

test('make a project with its people, who have it at once', async () => {
  const { service } = app;
  const [page, ana] = [await watchAs('demo'), await watchAs('ana')];
  await press(page, 'Create a project or a portfolio');
  await press(page, 'Create a Project');
  await page.getByRole('combobox', { name: 'Template' }).click();
  await page.getByText('Pop-up café').click();
  await page.getByPlaceholder('Add a project name...').fill('Kiosk at the pier');
  await invite(page, /^Invite Team Members/, /^Ana/, 'kim@zidorizu.test');
  await invite(page, /^Invite Guests/, /^Priya/);
  await checkAccess(page);

  await disturb(service, { method: 'POST', path: 'projects', status: 500 });
  await press(page, 'Create Project');
  await page.getByText('Refused by a test').waitFor();
  await press(page, 'Create Project');
  await press(page, /^Kiosk at the pier, open the project's home/);
  for (const name of ['Ana Ferreira', 'kim', 'Priya Nair'])
    await page.getByRole('dialog').getByText(name).waitFor();
  await page.getByRole('tab', { name: 'Tasks', selected: true, includeHidden: true }).waitFor();
  await press(ana, 'Kiosk at the pier');
  await ana.getByRole('button', { name: /^Rent a coffee cart/ }).waitFor(); // as the template says
  const { mails } = await (await fetch(`${service.address}/test/mails`)).json();
  assert.equal(mails.filter(({ to }: { to: string }) => to === 'kim@zidorizu.test').length, 1);
});

test('whoever is chosen for a project is invited when it is ready, also after a restart', async () => {
  const page = await app.newPage();
  const asMara = await actAs(app.service, 'demo');
  await enterTeam(page);
  await openMenu(page);
  await press(page, 'Create a project or a portfolio');
  await press(page, 'Create a Project');
  await page.getByRole('combobox', { name: 'Template' }).click();
  await page.getByText('New shop, from lease to opening').click();
  await page.getByPlaceholder('Add a project name...').fill('Shop at the station');
  await invite(page, /^Invite Team Members/, /^Ana/, 'sam@zidorizu.test');
  await press(page, 'Create Project');
  await page.getByText('The project is being created').waitFor();
  await reload(page);
  await seeMyWork(page);
  await openProject(page, 'Shop at the station');
  await openHome(page);
  for (const name of ['Ana Ferreira', 'sam']) await page.getByRole('dialog').getByText(name).waitFor();
  const { projects } = await asMara('GET projects?archived=false&limit=100&offset=0');
  const shop = projects.find(({ name }: { name: string }) => name === 'Shop at the station');
  assert.equal(shop.members.length, 2);
});

test('plan a milestone that a colleague follows, and hide it from guests', async () => {
  const page = await app.newPage();
  const [ana, guest] = await Promise.all([watchAs('ana'), watchAs('guest')]);
  await enterTeam(page);
  for (const one of [page, ana, guest]) {
    if (one === page) await openMenu(page);
    await press(one, /^Website relaunch( \d+ unread)?$/);
    await openTab(one, /^Roadmap/);
  }
  await press(page, 'Create a milestone');
  await page.getByPlaceholder('Give it a name...').fill('Opening party');
  await checkAccess(page);
  await press(page, 'Create');
  await press(page, /^Opening party/);
  const field = page.getByPlaceholder('Add a new task…');
  for (const name of ['Write invitations', 'Bake']) {
    await field.fill(name);
    await field.press('Enter');
    await page.getByText(name).waitFor();
  }
  await ana.getByRole('button', { name: /^Opening party.*2 Open tasks/ }).waitFor();
  await page.getByRole('checkbox').first().click();
  await page.getByText('50%').filter({ visible: true }).first().waitFor(); // the roadmap below has it, too
  await checkAccess(page);
  await ana.getByRole('button', { name: /^Opening party 50%.*1 Open task/ }).waitFor();
  await checkAccess(ana);

  await guest.getByRole('button', { name: /^Opening party/ }).waitFor();
  await press(page, /^Visibility/);
  await press(page, /^Guests/);
  await press(page, 'Done');
  await page.getByText('Milestone hidden from Guests').waitFor();
  await goneFrom(guest, /^Opening party/);
  assert.equal(await guest.getByRole('button', { name: 'Create a milestone' }).count(), 0);
});

test('walk through folders and back, and share a doc and a file', async () => {
  const page = await app.newPage();
  const ana = await watchAs('ana');
  await enterTeam(page);
  await openMenu(page);
  for (const one of [page, ana]) {
    await press(one, /^Website relaunch( \d+ unread)?$/);
    await openTab(one, /^Files/);
  }
  await press(page, /^Photos/);
  await press(page, /^Shoot in October/);
  await page.getByRole('link', { name: 'Shoot in October' }).waitFor();
  await page.getByRole('link', { name: 'Photos' }).click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Add files or a folder');
  await press(page, 'Other files');
  await (await chooser).setFiles({ name: 'Prices.txt', mimeType: 'text/plain', buffer: Buffer.from('8 €') });
  await page.getByRole('button', { name: /Prices\.txt/ }).waitFor();
  await press(ana, /^Photos/);
  await ana.getByRole('button', { name: /Prices\.txt/ }).waitFor();
  await page.getByRole('link', { name: 'Files' }).click();
  await page.getByRole('button', { name: /Tasting notes/ }).waitFor();
  await goneFrom(page, /Prices\.txt/);

  await openTab(ana, /^Docs/);
  await openTab(page, /^Docs/);
  await press(page, 'Create a doc or a folder');
  await press(page, 'Create Doc');
  await page.getByPlaceholder('Give it a name...').fill('House rules');
  await press(page, 'Add Doc');
  await ana.getByRole('button', { name: /House rules/ }).waitFor();
  await checkAccess(ana);
});

test('switch a module off, and take somebody out', async () => {
  const page = await app.newPage();
  const ana = await watchAs('ana');
  const asMara = await actAs(app.service, 'demo');
  await enterTeam(page);
  await openProject(page, 'New roastery');
  await press(ana, /^New roastery( \d+ unread)?$/);
  await openHome(page);
  await press(page, 'Project Modules');
  await page.getByRole('switch', { name: /Docs/ }).click();
  await checkAccess(page);
  await press(page, 'Close');
  for (const one of [page, ana]) await one.getByRole('tab', { name: 'Docs' }).waitFor({ state: 'hidden' });

  await openMenu(ana);
  await openHome(page);
  await press(page, 'Manage Members');
  await choose(page, /^Ana/);
  await checkAccess(page);
  // What is changed elsewhere meanwhile stays.
  await asMara('POST projects/p_roastery/invite_existing', { invitees: [{ email: 'lea@zidorizu.test' }] });
  await press(page, 'Update Project');
  await goneFrom(ana, /^New roastery( \d+ unread)?$/);
  const { members } = await asMara('GET projects/p_roastery');
  assert.deepEqual(members.sort(), ['m_jonas_demo', 'm_lea_demo']);
});

test('a refused deletion brings the project back, an archived one leaves every menu', async () => {
  const page = await app.newPage();
  const ana = await watchAs('ana');
  await enterTeam(page);
  await openProject(page, 'Autumn menu');
  await disturb(app.service, { method: 'DELETE', path: 'projects/{id}', status: 500 });
  await openHome(page);
  await page.getByRole('button', { name: 'Delete Project' }).dblclick(); // a slip deletes nothing
  await press(page, 'Do you really want to delete the project?');
  await page.getByText('Refused by a test').waitFor();
  await openProject(page, 'Autumn menu');
  await openHome(page);
  await press(page, 'Archive Project');
  await goneFrom(ana, /^Autumn menu/);
  await openMenu(page);
  await page.getByRole('button', { name: 'Everyday work' }).waitFor();
  await goneFrom(page, /^Autumn menu/);
});

test('an outline typed offline is kept, and Back closes the sheet before it leaves the project', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openProject(page, 'Everyday work');
  await openTab(page, 'Files');
  await openHome(page);
  await page.context().setOffline(true);
  await page.getByPlaceholder('Add a description...').fill('What comes back every week');
  await page.context().setOffline(false);
  await reload(page);
  await seeMyWork(page);
  await openProject(page, 'Everyday work');
  await page.getByRole('tab', { name: 'Files', selected: true }).waitFor();
  await openHome(page);
  await page.getByText('What comes back every week').waitFor();
  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  await page.goBack();
  await page.getByRole('tab', { name: 'Files' }).waitFor({ state: 'hidden' });
});
