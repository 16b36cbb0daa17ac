import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { io } from 'socket.io-client';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, logIn, openProject } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const getText = (page: Page) => page.frameLocator('iframe[title="Doc"]').getByRole('textbox');
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

/** As from a link of the app. */
const visit = (page: Page, path: string) =>
  page.evaluate((hash) => {
    location.hash = hash;
  }, path);

async function waitUntil(isSo: () => Promise<boolean>) {
  for (let tries = 0; !(await isSo()); tries++) {
    assert.ok(tries < 100, 'It has not come about');
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}

test('a note gets a name, a text and a bold word, and keeps them', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await page.getByRole('tab', { name: 'Notes' }).click();
  await press(page, 'Create a doc');
  await page.getByPlaceholder('Give it a name...').fill('Names for the new blend');
  await press(page, 'Add Doc');
  const text = getText(page);
  await text.click();
  await page.keyboard.type('Pier ');
  await press(page, 'Bold');
  await page.keyboard.type('Seventeen');
  const name = page.getByRole('textbox', { name: 'Name of the doc' });
  await name.fill('A name for the new blend');
  await name.blur();

  const mara = await actAs(app.service, 'demo');
  await waitUntil(async () => {
    const { items } = await mara('GET docs/personal');
    const note = items.find((doc: any) => doc.name === 'A name for the new blend');
    return !!note && /Pier.*<b>Seventeen<\/b>/.test((await mara(`GET docs/${note.id}`)).content);
  });
  await page.reload();
  await page.getByRole('tab', { name: 'Notes' }).click();
  await press(page, /A name for the new blend/);
  await text.getByText('Seventeen').waitFor();
});

test('two members write together, and are led back when a page or the doc is gone', async () => {
  const [mara, ana] = [await app.newPage(), await app.newPage()];
  await Promise.all([enterTeam(mara), enterTeam(ana, 'ana')]);
  const answer = await actAs(app.service, 'demo');
  const { items } = await answer('GET docs?parent_doc_id=d_handbook');
  const page = items.find(({ name }: any) => name === 'Words for the shop');
  for (const member of [mara, ana]) {
    await visit(member, `p_website/documents/doc/d_handbook/${page.id}`);
    await getText(member).getByText('Basket').waitFor();
  }

  await getText(mara).getByText('Basket').click();
  await mara.keyboard.press('Control+End');
  await mara.keyboard.type(' Bag is fine, too.');
  await getText(ana).getByText('Bag is fine, too.').waitFor();
  await getText(ana).getByText('Basket').click();
  await ana.keyboard.press('Control+Home');
  await ana.keyboard.type('Say: ');
  await getText(mara).getByText('Say: Basket').waitFor();
  await mara.keyboard.type(' Yes.');
  await getText(ana).getByText('Bag is fine, too. Yes.').waitFor();

  const name = mara.getByRole('textbox', { name: 'Name of the doc' });
  await name.fill('Words at the till');
  await name.blur();
  await waitUntil(
    async () =>
      (await ana.getByRole('textbox', { name: 'Name of the doc' }).inputValue()) === 'Words at the till',
  );

  await press(mara, 'Doc menu');
  await press(mara, 'Delete Page');
  await getText(ana).getByText('Like the person behind the counter').waitFor();
  await getText(mara).getByText('Like the person behind the counter').waitFor();
  await press(mara, 'Doc menu');
  await press(mara, 'Archive');
  await ana.getByRole('heading', { name: 'My Work' }).waitFor();
  await answer('PUT docs/d_handbook', { archived: false });
});

test('what is written around a break arrives once and in order', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  const mara = await actAs(app.service, 'demo');
  const { doc_id } = await mara('POST docs', { project_id: 'p_website', name: 'Minutes' });

  // Another member who has the doc open
  const steps: { id: string; content: string }[] = [];
  const signIn = await fetch(`${app.service.address}/auth/signin`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ email: 'ana@zidorizu.test', password: 'demo' }),
  });
  const { token } = (await signIn.json()).team_tokens.find(({ team }: any) => team.url === 'tidewater');
  const ana = io(app.service.address, { transports: ['websocket'] });
  ana.on('connect', () => {
    ana.emit('join_team', { token });
    ana.emit('join_document', { id: doc_id });
  });
  ana.on('event', ({ type, payload }) => {
    if (type === 'doc_change') steps.push({ id: payload.changes_id, content: payload.changes.content });
  });

  await visit(page, `p_website/documents/${doc_id}`);
  await getText(page).click();
  await page.keyboard.type('before ');
  await page.context().setOffline(true);
  await page.keyboard.type('during ');
  await page.getByText('Network error.').waitFor();
  await page.keyboard.type('and under ');
  await page.context().setOffline(false);
  await page.keyboard.type('after.');
  const whole = 'before during and under after.';
  await waitUntil(async () => (await mara(`GET docs/${doc_id}`)).content.replace(/<.*?>/g, '') === whole);
  await getText(page).getByText(whole).waitFor();
  ana.close();

  assert.equal(steps.length, whole.length);
  assert.equal(new Set(steps.map(({ id }) => id)).size, whole.length);
  steps.forEach(({ content }, index) => {
    const written = content.replace(/<.*?>/g, '').replace(/&nbsp;/g, ' ');
    assert.equal(written, whole.slice(0, index + 1));
  });
});
