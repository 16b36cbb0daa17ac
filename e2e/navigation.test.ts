import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { openApp } from './browser';
import { enterTeam, openMenu, openTask, seeMyWork } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const TASK = 'Choose photos for the home page';

/** The browser's Back. It has one entry for each step that can be undone, a moment after the app has moved. */
async function goBack(page: Page, steps: number) {
  await page.waitForFunction((depth) => (window.history.state?.depth ?? 0) === depth, steps);
  await page.goBack();
}

test('Back undoes one step after the other, and then leaves the app', async () => {
  const { page } = app;
  await page.getByRole('link', { name: 'Create an account' }).click();
  await page.getByRole('button', { name: 'Back' }).waitFor();
  await goBack(page, 1);
  await enterTeam(page);

  await openMenu(page);
  await page.getByRole('button', { name: 'Close menu' }).waitFor();
  await goBack(page, 1);
  await openTask(page, TASK);
  const menu = page.getByRole('button', { name: 'Task menu' });
  await menu.click();
  await page.getByRole('button', { name: 'Edit Task Name' }).click();
  await page.getByRole('heading', { name: 'Update Task' }).waitFor();
  await goBack(page, 2);
  await menu.click();
  await page.getByRole('button', { name: 'Cancel' }).waitFor();
  await goBack(page, 2);
  await page.getByRole('heading', { name: TASK }).waitFor();
  await goBack(page, 1);
  await seeMyWork(page);
  await goBack(page, 0);
  assert.equal(page.url(), 'about:blank');
});

test('Back takes away a menu that is still opening, and no screen that a notice covers', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openTask(page, TASK);
  await page.getByRole('button', { name: 'Task menu' }).click();
  await goBack(page, 2);
  await page.getByRole('heading', { name: TASK }).waitFor();

  await page.context().setOffline(true);
  await page.getByText('Network error.').waitFor();
  await goBack(page, 2);
  await page.context().setOffline(false);
  await page.getByRole('heading', { name: TASK }).waitFor();
});

test('the second tap of a double tap doesn’t go through a form that is closing', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openTask(page, TASK);
  await page.getByRole('button', { name: 'Task menu' }).click();
  await page.getByRole('button', { name: 'Edit Task Name' }).click();
  const form = page.getByRole('heading', { name: 'Update Task' });
  await form.waitFor();
  await page.waitForTimeout(500); // it has slid in
  const { x, y } = (await page.getByRole('button', { name: 'Close' }).boundingBox())!;
  await page.touchscreen.tap(x + 9, y + 9);
  await page.waitForTimeout(100);
  await page.touchscreen.tap(x + 9, y + 9); // the Back of the task is there
  await form.waitFor({ state: 'detached' });
  await page.waitForTimeout(500);
  await page.getByRole('heading', { name: TASK }).waitFor({ timeout: 1000 });
});
