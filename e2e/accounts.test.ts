import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { openApp } from './browser';
import { enterTeam, openMenu, openProject, openTask, seeMyWork } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const password = 'demo';

async function call(path: string, body: object, token?: string) {
  const response = await fetch(`${app.service.address}/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: JSON.stringify(body),
  });
  return (await response.json()) as { master_token: string };
}

const getToken = async (name: string) =>
  (await call('auth/signin', { email: `${name}@zidorizu.test`, password })).master_token;

const openLink = (page: Page, path: string) => page.goto(`${app.service.address}/${path}`);

test('a link to go on with a sign-up throws nobody out of their team', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  const answered = page.waitForResponse('**/auth/tokens');
  await openLink(page, `signup/team?token=${await getToken('demo')}`);
  await answered;
  await page.waitForTimeout(500);
  assert.equal(page.url().includes('token'), false);
  assert.equal(await page.getByRole('heading', { name: 'My Work' }).isVisible(), true);

  await openLink(page, `signup/team?token=${await getToken('guest')}`);
  await page.getByText('You are signed in as demo@zidorizu.test').waitFor();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.reload();
  await seeMyWork(page);
});

test('who signs in by a link finds nothing of the user before', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  const own = await getToken('demo');
  await call(
    'users/me/linked_accounts',
    { password, account_email: 'ana@zidorizu.test', account_password: password },
    own,
  );
  await page.reload();
  await seeMyWork(page);
  await openMenu(page);
  await page.getByRole('button', { name: 'Tidewater Coffee' }).first().click();
  await page.getByRole('heading', { name: 'LINKED WORKSPACES' }).waitFor();

  await page.goBack();

  // Within the running app, whose store still holds it all, and before the service tells what the next user has.
  await page.route('**/teams/linked_teams*', () => {});
  const asked = page.waitForRequest('**/teams/linked_teams*');
  const token = await getToken('guest');
  await page.evaluate((hash) => (location.hash = hash), `#login-token/${token}`);
  await page.getByRole('button', { name: 'Change account' }).click();
  await asked;
  assert.equal(page.url().includes(token), false);
  await openMenu(page);
  await page.getByRole('button', { name: 'Tidewater Coffee' }).first().click();
  await page.getByRole('button', { name: 'Profile Settings' }).waitFor();
  assert.equal(await page.getByRole('heading', { name: 'LINKED WORKSPACES' }).isVisible(), false);
});

test('a link behind "#" opens above the screen that is there, and Back leads to it', async () => {
  const page = await app.newPage();
  await enterTeam(page, 'ana');
  await openProject(page, 'Website relaunch');
  const first = 'Choose photos for the home page';
  await openTask(page, first);
  await page.evaluate(() => (location.hash = '#p_website/task/WEB-2'));
  await page.getByRole('heading', { name: 'Read the launch text once more' }).waitFor();
  await page.goBack();
  await page.getByRole('heading', { name: first }).waitFor();
  await page.goBack();
  await page.getByRole('button', { name: first }).waitFor();
});

test('a link to a part of a project shows it, whatever has covered the project', async () => {
  const page = await app.newPage();
  const follow = (hash: string) => page.evaluate((link) => void (location.hash = link), hash);
  await enterTeam(page, 'ana');
  await openProject(page, 'Website relaunch');
  await openTask(page, 'Choose photos for the home page');
  await follow('#p_website/roadmap');
  await page.getByRole('button', { name: /^Concept/ }).click();
  await page.getByText('Duration', { exact: true }).waitFor();
  await follow('#p_website/files');
  await page.getByRole('button', { name: /Tasting notes/ }).click({ trial: true });
});

test('a link behind "#" is followed once, whatever opens after it', async () => {
  const page = await app.newPage();
  await enterTeam(page, 'ana');
  await page.evaluate(() => (location.hash = '#p_website/task'));
  await page.getByRole('heading', { name: 'To do' }).waitFor();
  await openMenu(page);
  await page.getByRole('button', { name: 'My Work' }).click();
  await seeMyWork(page);
  await openMenu(page);
  await page.waitForTimeout(500);
  await page.goBack();
  await seeMyWork(page);
});
