import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, canBeScrolled, disturb, enterTeam, openMenu, reload } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp({ microphone: true });
});
after(() => app?.close());

async function openChats(page: Page) {
  await openMenu(page);
  await page.getByText('CHAT', { exact: true }).click();
}

async function openChat(page: Page, name: RegExp) {
  await openChats(page);
  await page.getByRole('button', { name }).first().click();
  await page.getByRole('log', { name: 'Messages' }).waitFor();
}

const getField = (page: Page) => page.getByPlaceholder('Post a message…');
const send = (page: Page) => page.getByRole('button', { name: 'Send', exact: true }).tap();

async function openMessageMenu(page: Page, text: string) {
  const { x, y } = (await page.getByText(text).last().boundingBox())!;
  await page.mouse.move(x + 20, y + 8);
  await page.mouse.down();
  await page.getByRole('button', { name: 'Copy Text' }).waitFor();
  await page.mouse.up();
}

test('two members talk, react, and reply in a thread', async () => {
  const mara = app.page;
  const ana = await app.newPage();
  await Promise.all([enterTeam(mara), enterTeam(ana, 'ana')]);
  await Promise.all([openChat(mara, /Saturday shift/), openChat(ana, /Saturday shift/)]);

  await getField(mara).pressSequentially('Can @an');
  await ana.getByText('Mara is typing...').waitFor();
  const names = mara.getByRole('list', { name: 'Mention' });
  assert.ok(await canBeScrolled(names));
  await names.getByRole('button', { name: 'Ana Ferreira' }).tap();
  await mara.keyboard.type('open at seven?');
  await send(mara);
  assert.equal(await getField(mara).evaluate((field) => field === document.activeElement), true);

  await ana.getByText('@Ana Ferreira').waitFor();
  await ana.getByText('Mara is typing...').waitFor({ state: 'detached' });
  await mara.getByRole('button', { name: 'Seen by 1' }).last().waitFor();

  await openMessageMenu(mara, 'open at seven?');
  await mara.getByRole('button', { name: 'Edit Message' }).dblclick();
  await mara.keyboard.type(' I have the key.'); // at once
  await mara.getByRole('button', { name: 'Save' }).tap();
  await Promise.all([mara, ana].map((page) => page.getByText('(edited)').waitFor()));
  await openMessageMenu(mara, 'I have the key.'); // at once
  await mara.keyboard.press('Escape');

  await openMessageMenu(ana, 'open at seven?');
  await ana.getByRole('button', { name: 'Add Reaction' }).click();
  await ana.getByPlaceholder('Search emoji').fill('thinking');
  await ana.getByRole('button', { name: 'Thinking Face' }).click();
  await mara.getByRole('button', { name: 'thinking face, 1' }).click();
  await ana.getByRole('button', { name: 'thinking face, 2' }).waitFor();

  await openMessageMenu(ana, 'open at seven?');
  await ana.getByRole('button', { name: 'Start a thread' }).click();
  await ana.getByPlaceholder('Post a reply…').fill('Half past, if that will do');
  await send(ana);
  await mara.getByRole('button', { name: /^1 reply/ }).click();
  await mara.getByText('Half past, if that will do').waitFor();
  await checkAccess(mara);
  await ana.close();
  await mara.reload();
});

test('a refused text and a refused file stay, and are sent once on the next try', async () => {
  const page = await app.newPage();
  const service = await actAs(app.service, 'demo');
  await enterTeam(page);
  await openChat(page, /Ana Ferreira/);
  const failed = page.getByRole('button', { name: 'Failed to send' });
  const refuse = () => disturb(app.service, { method: 'POST', path: 'messages', status: 500 });
  const tryAgain = async () => {
    await failed.click();
    await page.getByRole('button', { name: 'Try Again' }).click();
    await failed.waitFor({ state: 'detached' });
  };

  await refuse();
  await getField(page).fill('Bring the scales');
  await send(page);
  await failed.waitFor();
  await tryAgain();

  await refuse();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Attach files' }).click();
  await page.getByRole('button', { name: 'Other files' }).click();
  await (await chooser).setFiles({ name: 'scales.txt', mimeType: 'text/plain', buffer: Buffer.from('5 kg') });
  await failed.waitFor();
  await page.getByText('scales.txt').waitFor();
  await tryAgain();
  await page.getByRole('button', { name: 'scales.txt' }).waitFor();

  const { items } = await service('GET chats');
  const { id } = items.find(
    ({ type, is_self, members }: any) => type === 'direct' && !is_self && members.length === 2,
  );
  const { messages } = await service(`GET messages?chat_id=${id}&limit=50`);
  assert.equal(messages.filter(({ text }: any) => text === 'Bring the scales').length, 1);
  assert.equal(messages.filter(({ attachments }: any) => attachments[0]?.name === 'scales.txt').length, 1);
});

test('without a network nothing is sent or lost', async () => {
  const page = await app.newPage();
  const ana = await actAs(app.service, 'ana');
  await enterTeam(page);
  await openChat(page, /Saturday shift/);
  await getField(page).fill('For when I am back');
  await page.context().setOffline(true);
  await page.getByText('Please check your connection.').waitFor();
  const { items } = await ana('GET chats');
  const { id } = items.find(({ name }: any) => name === 'Saturday shift');
  for (let index = 1; index <= 30; index++)
    await ana('POST messages', { chat_id: id, text: `Note ${index}` });
  await page.context().setOffline(false);
  await page.getByText('Note 30', { exact: true }).waitFor();

  await reload(page);
  await openChat(page, /Saturday shift/);
  assert.equal(await getField(page).inputValue(), 'For when I am back');
  const list = page.getByRole('log', { name: 'Messages' });
  for (const text of ['Note 2', 'Who has the key to the market stall?']) {
    while (!(await page.getByText(text, { exact: true }).isVisible())) {
      await list.hover();
      await page.mouse.wheel(0, -600);
      await page.waitForTimeout(50);
    }
  }
});

test('a guest has notes and the owner, and no chats where the team has none for guests', async () => {
  const page = await app.newPage();
  await enterTeam(page, 'guest');
  await openChats(page);
  await page.getByRole('button', { name: 'Priya Nair (you)' }).waitFor();
  await page.getByRole('button', { name: 'Mara Lindholm' }).waitFor();
  await checkAccess(page);
  assert.equal(await page.getByRole('button', { name: 'Ana Ferreira' }).count(), 0);

  const mara = await actAs(app.service, 'demo');
  await mara('PUT teams', { client_chat_disabled: true });
  await page.getByRole('button', { name: 'Priya Nair (you)' }).waitFor({ state: 'detached' });
  await mara('PUT teams', { client_chat_disabled: false });
});

test('GIFs and voice messages are sent and can be played', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await openChat(page, /Ana Ferreira/);
  await page.getByRole('button', { name: 'Send a GIF' }).click();
  const isFound = page.waitForResponse(/gifs\/search/);
  await page.getByPlaceholder('Search GIFs').fill('steaming');
  await isFound; // the popular ones go then
  await page.getByRole('button', { name: 'Send this GIF' }).first().click();
  await page.getByRole('button', { name: 'GIF', exact: true }).last().waitFor();

  await page.getByRole('button', { name: 'Record a voice message' }).click();
  await page.getByRole('timer').waitFor();
  await page.waitForTimeout(800); // there must be something to hear
  await send(page);
  await page.getByRole('button', { name: 'Cancel recording' }).waitFor({ state: 'detached' });
  const players = page.getByRole('button', { name: 'Play', exact: true });
  await players.nth(1).waitFor(); // the first one is Ana's
  await players.last().click();
  await page.getByRole('button', { name: 'Pause' }).last().waitFor();
});

test('a refused microphone says so, and the field comes back', async () => {
  const mute = await openApp();
  try {
    await enterTeam(mute.page);
    await openChat(mute.page, /Ana Ferreira/);
    await mute.page.getByRole('button', { name: 'Record a voice message' }).click();
    await mute.page.getByText('Enable permissions to record audio').waitFor();
    await getField(mute.page).waitFor();
  } finally {
    await mute.close();
  }
});
