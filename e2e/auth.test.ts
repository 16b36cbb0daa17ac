import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { logIn, openMenu, seeMyWork } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

/** The side menu's other side, which is behind the current team's name. */
async function openWorkspaces(page: Page, teamName: string) {
  await openMenu(page);
  await page.getByRole('button', { name: `${teamName}, switch workspace` }).click();
}

/** The confirmation code that the service has mailed last. */
async function readCode(email: string): Promise<string> {
  const answer = await fetch(`${app.service.address}/test/mails`);
  const { mails } = (await answer.json()) as { mails: { to: string; code?: string }[] };
  return mails.findLast(({ to, code }) => to === email && code)!.code!;
}

test('log in with the right password only, and stay signed in', async () => {
  const page = await app.newPage();
  await logIn(page, 'guest@zidorizu.test', 'wrong');
  await page.getByText('The email or the password is not right.').first().waitFor(); // it is spoken as well
  await logIn(page, 'guest@zidorizu.test');
  await seeMyWork(page);
  await page.reload();
  await seeMyWork(page);
});

test('log in with the code of an authenticator app', async () => {
  const page = await app.newPage();
  await logIn(page, 'jonas@zidorizu.test');
  const code = page.getByRole('textbox', { name: 'Code' });
  await code.waitFor();
  await page.goBack(); // to the password, not out of the app
  await logIn(page, 'jonas@zidorizu.test');
  await code.fill('654321');
  await page.getByText('This code is not right').waitFor();
  await code.fill('123456');
  await seeMyWork(page);
});

test('sign up, confirm the address and create a team', async () => {
  const page = await app.newPage();
  const email = 'nora@zidorizu.test';
  await page.getByRole('link', { name: 'Create an account' }).click();
  await page.getByPlaceholder('Enter email address').fill(email);
  await page.getByRole('button', { name: 'Get Started' }).click();
  await page.getByText(`We’ve sent a 4-digit confirmation code to ${email}.`).waitFor();
  await page.getByRole('textbox', { name: 'Code' }).fill(await readCode(email));
  await page.getByRole('textbox', { name: 'Full name' }).fill('Nora Berg');
  await page.getByRole('textbox', { name: 'Create a password' }).fill('Secret#12');
  await checkAccess(page);
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('textbox', { name: 'Workspace name' }).fill('Berg & Co');
  await checkAccess(page);
  await page.getByRole('button', { name: 'Create workspace' }).click();
  await page.getByRole('heading', { name: 'Create Project' }).waitFor();
  await page.reload();
  await seeMyWork(page);

  // A workspace without a project leads to its first one.
  await openMenu(page);
  await page.getByRole('button', { name: 'All Tasks' }).click();
  await page.getByRole('button', { name: 'Create Project' }).click({ trial: true });
  await checkAccess(page);
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  await page.getByRole('button', { name: 'Add a Task' }).click();
  await page.getByRole('button', { name: 'Create a Project' }).click();
  await page.getByRole('textbox', { name: 'Give it a name' }).waitFor();
});

test('choose a team, switch to another and log out with nothing left', async () => {
  const page = await app.newPage();
  await logIn(page, 'demo@zidorizu.test');
  await page.getByText('Which team do you want to log in to?').waitFor();
  await page.getByRole('button', { name: 'Harbour Market' }).click();
  await seeMyWork(page);
  const otherTab = await page.context().newPage();
  await otherTab.goto(app.service.address);
  await seeMyWork(otherTab);

  await openWorkspaces(page, 'Harbour Market');
  await page.getByRole('button', { name: 'Tidewater Coffee' }).click();
  await openWorkspaces(page, 'Tidewater Coffee');
  await page.reload();
  await openWorkspaces(page, 'Tidewater Coffee');
  await seeMyWork(otherTab);
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.getByPlaceholder('Work email').waitFor();
  await otherTab.getByPlaceholder('Work email').waitFor();

  await page.waitForFunction(() => !Object.keys(localStorage).some((key) => /token|teamUrl/i.test(key)));
  await page.reload();
  await page.getByPlaceholder('Work email').waitFor();
});
