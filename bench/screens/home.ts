import type { Page } from 'playwright-core';
import { openApp } from '../../e2e/browser';
import { actAs, enterTeam, openMenu } from '../../e2e/steps';
import { compare, print, swipe, timeTap } from '../browser';

const ROW = "//button[contains(., ' • ')]";
/** without what the side menu marks */
const UNREAD_ROW = 'button:has([aria-label="Unread"]):not([inert] *)';
const CARD = "//button[contains(., 'Owner:')]";

/** How many rows are drawn again by a change. React keeps at each element what it was drawn with last. */
async function countRedrawnRows(page: Page, change: () => Promise<unknown>): Promise<number> {
  await page.evaluate((selector) => {
    const rows: any[] = [...document.querySelectorAll(selector)];
    const key = Object.keys(rows[0]).find((name) => name.startsWith('__reactProps'))!;
    const drawn = rows.map((element) => element[key]);
    (window as any).countRedrawn = () =>
      rows.filter((element, index) => element[key] !== drawn[index]).length;
  }, UNREAD_ROW);
  await change();
  await page.waitForFunction(() => (window as any).countRedrawn() > 0);
  await page.waitForTimeout(500);
  return page.evaluate(() => (window as any).countRedrawn());
}

const leaveModal = async (page: Page) => {
  await page.getByRole('button', { name: 'Close', exact: true }).tap();
  await page.waitForTimeout(500);
};

export async function measure() {
  const { page, service, close } = await openApp({
    projects: 150,
    members: 500,
    notifications: 2_000,
    unreadEvery: 2,
    favorites: 50,
  });
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await page.waitForTimeout(3_000); // until the rest of the team is there
  console.log('\nA team with 200 projects, 500 members, 50 favourites and 2000 notifications');

  await compare(session, 'From the tap on the menu button to the menu', async () => {
    // It is always there, and closed to all touches until it opens.
    const bell = 'button[aria-label^="Notifications"]:not([inert] *)';
    const time = await timeTap(page, bell, () => openMenu(page));
    await page.waitForTimeout(700);
    await page.getByRole('button', { name: 'My Work' }).tap();
    await page.waitForTimeout(1_000);
    return time;
  });

  await compare(session, 'From the tap on the bell to the notifications', async () => {
    await openMenu(page);
    await page.waitForTimeout(1_000);
    const time = await timeTap(page, ROW, () => page.getByRole('button', { name: /^Notifications/ }).tap());
    await leaveModal(page);
    return time;
  });

  await openMenu(page);
  await page.waitForTimeout(1_000);
  await page.getByRole('button', { name: /^Notifications/ }).tap();
  await page.locator(UNREAD_ROW).first().waitFor();
  const phone = await actAs(service, 'demo');
  const { items } = await phone('GET notifications?unread_only=true&limit=1');
  const redrawn = await countRedrawnRows(page, () =>
    phone('POST notifications/read', { notifications_ids: items.map(({ id }: { id: string }) => id) }),
  );
  print('Rows drawn again when one notification is read', redrawn);
  await leaveModal(page);

  let requests = 0;
  page.on('request', (request) => (requests += Number(request.url().includes('/milestones'))));
  await compare(session, 'From the tap on "Overview" to its cards', async () => {
    await openMenu(page);
    await page.waitForTimeout(1_000);
    const overview = page.getByRole('button', { name: 'Overview', exact: true });
    const time = await timeTap(page, CARD, () => overview.tap());
    await openMenu(page);
    await page.waitForTimeout(500);
    await page.getByRole('button', { name: 'My Work' }).tap();
    await page.waitForTimeout(1_000);
    return time;
  });
  await openMenu(page);
  await page.getByRole('button', { name: 'Overview', exact: true }).tap();
  await page.locator(`xpath=${CARD}`).first().waitFor();
  for (let step = 0; step < 60; step++) await swipe(page, session, { x: 200, y: 700 }, { x: 200, y: 100 });
  await page.getByRole('button', { name: /^Website relaunch/ }).waitFor();
  print('Requests that the overview sends until its end', requests);
  await close();
}
