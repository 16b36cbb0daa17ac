import type { Page } from 'playwright-core';
import { openApp } from '../../e2e/browser';
import { actAs, enterTeam, openMenu } from '../../e2e/steps';
import { compare, findLongSteps, print, SLOW, slowDown, swipe, timeTap } from '../browser';

const MESSAGES = 20_000;
const CHATS = 10;
const MEMBERS = 500;
const LIST = '[aria-label^="Messages"]';

/** Finds the chat in the side menu, and leaves its row there to be tapped. */
async function findChat(page: Page, name: string) {
  await openMenu(page);
  await page.getByText('CHAT', { exact: true }).click();
  await page.getByPlaceholder('Search…').fill(name);
  const row = page.getByRole('button', { name, exact: true }).first();
  await row.waitFor();
  await page.waitForTimeout(400);
  return row;
}

const closeChat = async (page: Page) => {
  await page.getByRole('button', { name: 'Close' }).last().tap();
  await page.locator(LIST).waitFor({ state: 'detached' });
};

/** Milliseconds from a key to the frame that shows its letter. */
const timeKey = async (page: Page) => {
  await page.evaluate(() => {
    (window as any).written = new Promise((resolve) =>
      addEventListener(
        'keydown',
        ({ timeStamp }) =>
          requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp))),
        { capture: true, once: true },
      ),
    );
  });
  await page.keyboard.press('a');
  return page.evaluate(() => (window as any).written as Promise<number>);
};

/** React keeps at each element what it was drawn with last. */
async function countRedrawnRows(page: Page, change: () => Promise<unknown>, shown: string) {
  await page.evaluate((list) => {
    const rows: any[] = [...document.querySelector(list)!.firstElementChild!.children].flatMap(
      (cell) => cell.firstElementChild ?? [],
    );
    const key = Object.keys(rows[0]).find((name) => name.startsWith('__reactProps'))!;
    const drawn = rows.map((row) => row[key]);
    (window as any).countRedrawn = () => rows.filter((row, index) => row[key] !== drawn[index]).length;
  }, LIST);
  await change();
  await page.getByRole('button', { name: shown }).first().waitFor();
  await page.waitForTimeout(300);
  return page.evaluate(() => (window as any).countRedrawn() as number);
}

export async function measure() {
  const { page, service, close } = await openApp({ messages: MESSAGES, members: MEMBERS });
  const session = await page.context().newCDPSession(page);
  // What takes a user hours of scrolling comes in one page a chat.
  await page.route(/\/messages\?.*limit=25/, (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replace('limit=25', `limit=${MESSAGES / CHATS}`),
    }),
  );
  await enterTeam(page);
  for (let index = CHATS; index > 0; index--) {
    await (await findChat(page, `Long chat ${index}`)).tap();
    await page.locator(LIST).waitFor();
    await page.waitForTimeout(500);
    await closeChat(page);
  }

  console.log(
    `\nA chat with ${MESSAGES / CHATS} of ${MESSAGES} messages in the store, in a team of ${MEMBERS} members`,
  );
  await compare(session, 'From the tap on a chat to its messages', async () => {
    const row = await findChat(page, 'Long chat 1');
    const time = await timeTap(page, LIST, () => row.tap());
    await closeChat(page);
    return time;
  });

  await (await findChat(page, 'Long chat 1')).tap();
  await page.getByPlaceholder('Post a message…').tap();
  await compare(session, 'From a key to its letter', () => timeKey(page));

  const ana = await actAs(service, 'ana');
  const { messages } = await ana('GET messages?chat_id=c_long_0&limit=3');
  const react = () => ana(`POST messages/${messages[2].id}/reactions`, { reaction: ':tada:' });
  print('Rows drawn again by one reaction', await countRedrawnRows(page, react, 'tada, 1'));

  await slowDown(session, SLOW);
  const scrollBack = async () => {
    for (let time = 0; time < 10; time++) await swipe(page, session, { x: 180, y: 250 }, { x: 180, y: 700 });
  };
  print('Steps over 50 ms while it scrolls back', '', await findLongSteps(page, scrollBack));
  await close();
}
