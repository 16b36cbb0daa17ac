import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { after, before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { io } from 'socket.io-client';
import { checkAccess } from './access';
import { openApp } from './browser';
import { actAs, disturb, enterTeam, getDocText, openProject, seeMyWork } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp();
});
after(() => app?.close());

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

/** As from a link of the app. */
const visit = (page: Page, path: string) =>
  page.evaluate((hash) => {
    location.hash = hash;
  }, path);

async function waitUntil(isSo: () => Promise<boolean>) {
  for (let tries = 0; !(await isSo()); tries++) {
    assert.ok(tries < 300, 'It has not come about');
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
  const text = getDocText(page);
  await text.click();
  await page.keyboard.type('Pier ');
  await press(page, 'Bold');
  await page.getByRole('button', { name: 'Bold', pressed: true }).waitFor();
  await page.keyboard.type('Seventeen');
  await checkAccess(page);
  await page.getByRole('toolbar').getByRole('button', { name: 'Comment' }).click();
  await page.getByPlaceholder('Post a comment…').fill('Or Sixteen?');
  await press(page, 'Send');
  const comment = page.getByText('Or Sixteen?');
  await comment.waitFor();
  await press(page, 'Close');
  await comment.waitFor({ state: 'detached' });
  await text.getByText('💬').click();
  await comment.waitFor();
  await press(page, 'Close');
  const name = page.getByRole('textbox', { name: 'Name of the doc' });
  await name.fill('A name for the new blend');
  await name.blur();

  const mara = await actAs(app.service, 'demo');
  await waitUntil(async () => {
    const { items } = await mara('GET docs/personal');
    const note = items.find((doc: any) => doc.name === 'A name for the new blend');
    return !!note && /Pier.*<b>Seventeen/.test((await mara(`GET docs/${note.id}`)).content);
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
    await getDocText(member).getByText('Basket').waitFor();
  }

  await getDocText(mara).getByText('Basket').click();
  await mara.keyboard.press('Control+End');
  await mara.keyboard.type(' Bag is fine, too.');
  await getDocText(ana).getByText('Bag is fine, too.').waitFor();
  await getDocText(ana).getByText('Basket').click();
  await ana.keyboard.press('Control+Home');
  await ana.keyboard.type('Say: ');
  await getDocText(mara).getByText('Say: Basket').waitFor();
  await mara.keyboard.type(' Yes.');
  await getDocText(ana).getByText('Bag is fine, too. Yes.').waitFor();
  // Where the connection is slow, each writes on without what the other has written.
  await disturb(app.service, { method: 'POST', path: 'docs/{id}/change', delay: 400, times: 10 });
  await Promise.all([
    mara.keyboard.type(' Never a sack.', { delay: 30 }),
    ana.keyboard.type('always ', { delay: 60 }),
  ]);
  for (const member of [mara, ana])
    await getDocText(member)
      .getByText(/^Say: always Basket.* Yes\. Never a sack\.$/)
      .waitFor();

  const name = mara.getByRole('textbox', { name: 'Name of the doc' });
  await name.fill('Words at the till');
  await name.blur();
  await waitUntil(
    async () =>
      (await ana.getByRole('textbox', { name: 'Name of the doc' }).inputValue()) === 'Words at the till',
  );

  await press(mara, 'Doc menu');
  await press(mara, 'Delete Page');
  await getDocText(ana).getByText('Like the person behind the counter').waitFor();
  await getDocText(mara).getByText('Like the person behind the counter').waitFor();
  await press(mara, 'Doc menu');
  await press(mara, 'Archive');
  await ana.getByRole('heading', { name: 'My Work' }).waitFor();
  await answer('PUT docs/d_handbook', { archived: false });
});

test('what is written around a break arrives once and in order', async (context) => {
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
  context.after(() => ana.close()); // it would keep the process alive
  ana.on('event', ({ type, payload }) => {
    if (type === 'doc_change') steps.push({ id: payload.changes_id, content: payload.changes.content });
  });

  await visit(page, `p_website/documents/${doc_id}`);
  await getDocText(page).click();
  await page.keyboard.type('before ');
  await page.context().setOffline(true);
  await page.keyboard.type('during ');
  await page.getByText('Network error.').waitFor();
  await page.keyboard.type('and under ');
  await page.context().setOffline(false);
  await page.keyboard.type('after.');
  const whole = 'before during and under after.';
  await waitUntil(async () => (await mara(`GET docs/${doc_id}`)).content.replace(/<.*?>/g, '') === whole);
  await getDocText(page).getByText(whole).waitFor();

  assert.equal(steps.length, whole.length);
  assert.equal(new Set(steps.map(({ id }) => id)).size, whole.length);
  steps.forEach(({ content }, index) => {
    const written = content.replace(/<.*?>/g, '').replace(/&nbsp;/g, ' ');
    assert.equal(written, whole.slice(0, index + 1));
  });

  // On its way for as long as it takes to ask.
  let release = () => {};
  const answered = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/docs/*/change', (route) => answered.then(() => route.continue()));
  await getDocText(page).click();
  await page.keyboard.type('!');
  const question = page.waitForEvent('dialog');
  await page.evaluate(() => setTimeout(() => location.reload()));
  await (await question).dismiss();
  release();
  await waitUntil(async () => (await mara(`GET docs/${doc_id}`)).content.includes('!'));

  const name = page.getByRole('textbox', { name: 'Name of the doc' });
  const notice = page.getByText('Network error.');
  await name.fill('Minutes of May');
  await page.context().setOffline(true);
  await notice.waitFor();
  await page.context().setOffline(false);
  await notice.waitFor({ state: 'detached' });
  assert.equal(await name.inputValue(), 'Minutes of May');
  await press(page, 'Close');
  await waitUntil(async () => (await mara(`GET docs/${doc_id}`)).name === 'Minutes of May');
});

test('what was unsent when the app ended goes out later, or becomes a note', async () => {
  const page = await app.newPage();
  const mara = await actAs(app.service, 'demo');
  const { doc_id } = await mara('POST docs', { project_id: 'p_website', name: 'Tasting' });
  const readText = async () => (await mara(`GET docs/${doc_id}`)).content.replace(/<.*?>/g, '');
  const openDoc = () => visit(page, `p_website/documents/${doc_id}`);
  async function writeAndEnd(words: string) {
    await getDocText(page).click();
    await page.keyboard.press('Control+End');
    await page.context().setOffline(true);
    await page.keyboard.type(words);
    await waitUntil(() => page.evaluate((text) => JSON.stringify(localStorage).includes(text), words));
    await page.goto('about:blank');
    await page.context().setOffline(false);
  }
  const startAgain = async () => {
    await page.goto(app.service.address);
    await seeMyWork(page);
  };

  await enterTeam(page);
  await openDoc();
  await writeAndEnd('Cherry first.');
  assert.equal(await readText(), '');
  await startAgain();
  await waitUntil(async () => (await readText()) === 'Cherry first.');
  await openDoc();
  await getDocText(page).getByText('Cherry first.').waitFor();

  await writeAndEnd(' Then smoke.');
  await mara(`PUT docs/${doc_id}`, { content: '<p>Only water.</p>' });
  await startAgain();
  await page.getByText('What you last wrote in “Tasting” could not be saved there.').waitFor();
  await openDoc();
  await getDocText(page).getByText('Only water.').waitFor();
  assert.equal(await readText(), 'Only water.');
  await press(page, 'Close');
  await page.getByRole('tab', { name: 'Notes' }).click();
  await press(page, /^Tasting/);
  await getDocText(page).getByText('Cherry first. Then smoke.').waitFor();
});

test("a colleague's text runs no script in the reader's name", async () => {
  const page = await app.newPage();
  await enterTeam(page);
  const ana = await actAs(app.service, 'ana');
  const content =
    '<p>Harmless</p><img src="x" onerror="document.title = 1"><script>document.title = 1</script>';
  const { doc_id } = await ana('POST docs', { project_id: 'p_website', name: 'Trap', content });
  const isTried = page.waitForEvent('console', (message) =>
    message.text().includes('Content Security Policy'),
  );
  await visit(page, `p_website/documents/${doc_id}`);
  const text = getDocText(page);
  await text.getByText('Harmless').waitFor();
  await isTried;
  assert.equal(await text.evaluate(() => document.title), 'Doc');
});

test('whoever may only read a doc from now on can no longer type in it', async () => {
  const ana = await app.newPage();
  await enterTeam(ana, 'ana');
  const mara = await actAs(app.service, 'demo');
  const { doc_id } = await mara('POST docs', { project_id: 'p_website', name: 'Prices' });
  const allow = (permission: string) =>
    mara(`PUT docs/${doc_id}/members`, { members: [{ id: 'm_ana_demo', permission }] });
  await visit(ana, `p_website/documents/${doc_id}`);
  const text = getDocText(ana);
  await text.click();
  await ana.keyboard.type('Five');
  const seeAtService = (content: string) =>
    waitUntil(async () => (await mara(`GET docs/${doc_id}`)).content.includes(content));
  await seeAtService('Five');
  const isEditable = (value: boolean) =>
    waitUntil(
      async () => (await text.evaluate((element: HTMLElement) => element.isContentEditable)) === value,
    );
  await allow('view');
  await isEditable(false);
  await ana.keyboard.type(' or six');
  await allow('edit');
  await isEditable(true);
  await text.click();
  await ana.keyboard.press('Control+End');
  await ana.keyboard.type(' euros');
  await seeAtService('Five euros');

  // What is on its way when the right ends is theirs all the same.
  await disturb(app.service, { method: 'POST', path: 'docs/{id}/change', delay: 2000 });
  await ana.keyboard.type(' each');
  await allow('view');
  await ana.getByText('It is in your notes, as “Prices (my text)”.').waitFor();
  await text.getByText(/^Five euros$/).waitFor();
  await press(ana, 'Close');
  await ana.getByRole('tab', { name: 'Notes' }).click();
  await press(ana, /^Prices/);
  await text.getByText('Five euros each').waitFor();
});

test('Escape leaves a doc from inside its text', async () => {
  const page = await app.newPage();
  await enterTeam(page);
  await visit(page, 'p_website/documents/d_handbook');
  await getDocText(page).click();
  await page.keyboard.press('Escape');
  await getDocText(page).waitFor({ state: 'detached' });
});

test('files are uploaded, looked at, saved, shared and deleted', async () => {
  const page = await app.newPage();
  const mara = await actAs(app.service, 'demo');
  await enterTeam(page);
  await openProject(page, 'Everyday work');
  await page.getByRole('tab', { name: 'Files' }).click();

  await press(page, 'Add files or a folder');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Other files');
  await (
    await chooser
  ).setFiles([
    { name: 'Cherries ripe.jpg', mimeType: 'image/jpeg', buffer: readFileSync('service/demo/cherries.jpg') },
    { name: 'scale.dump', mimeType: '', buffer: Buffer.from('12.5 kg') },
  ]);
  await page.getByText('scale.dump').first().waitFor();
  await checkAccess(page);
  const { files } = await mara('GET files?project_id=p_everyday');
  const dump = files.find(({ name }: any) => name === 'scale.dump');
  assert.equal(await (await fetch(dump.url)).text(), '12.5 kg');

  await press(page, /Cherries ripe/);
  const picture = page.getByAltText('Cherries ripe.jpg');
  await picture.waitFor();
  const width = (await picture.boundingBox())!.width;
  await picture.dblclick();
  await waitUntil(async () => (await picture.boundingBox())!.width > 2 * width);

  const choose = async (entry: string) => {
    await press(page, 'File menu');
    await press(page, entry);
  };
  const download = page.waitForEvent('download');
  await choose('Save Image');
  assert.equal((await download).suggestedFilename(), 'Cherries ripe.jpg');
  await page.getByText('File saved on your device.').waitFor();

  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await choose('Copy URL');
  await page.getByText('Link copied.').waitFor();
  await waitUntil(async () => /^https?:/.test(await page.evaluate(() => navigator.clipboard.readText())));

  await choose('Share in Plenor');
  await press(page, /^Ana Ferreira\s*Select/);
  await page.getByText('File shared.').waitFor();
  await choose('Share in Plenor');
  await page.getByRole('tab', { name: 'Into a project' }).click();
  await press(page, /Website relaunch/);
  await press(page, 'Project Tasks');
  await page.getByRole('button', { name: /Choose photos/ }).waitFor();
  await checkAccess(page);
  await press(page, /Choose photos/);
  await waitUntil(async () =>
    (await mara('GET files?task_id=t_photos_demo')).files.some(
      ({ name }: any) => name === 'Cherries ripe.jpg',
    ),
  );

  await choose('Delete File');
  await press(page, /scale.dump/);
  const answer = await mara('GET files?project_id=p_everyday');
  assert.ok(!answer.files.some(({ name }: any) => name === 'Cherries ripe.jpg'));
});

test('what the service refuses leaves what it holds, and can be tried again', async () => {
  const page = await app.newPage();
  const refuse = (method: string, path: string) =>
    // Late enough for the screen to have closed by then: otherwise it stays, with what it shows.
    disturb(app.service, { method, path, status: 400, message: `${method} is closed`, delay: 1000 });
  const seeRefusal = (method: string) => page.getByText(`${method} is closed`).waitFor();
  await enterTeam(page);
  await openProject(page, 'New roastery');

  await page.getByRole('tab', { name: 'Docs' }).click();
  const create = async () => {
    await press(page, 'Create a doc or a folder');
    await press(page, 'Create Doc');
    await page.getByPlaceholder('Give it a name...').fill('Which chimney?');
  };
  await create();
  await refuse('POST', 'docs');
  await press(page, 'Add Doc');
  await seeRefusal('POST');
  await press(page, 'Add Doc');

  const name = page.getByRole('textbox', { name: 'Name of the doc' });
  const rename = async () => {
    await name.fill('Which roof?');
    await name.blur();
  };
  await getDocText(page).waitFor();
  await refuse('PUT', 'docs/{id}');
  await rename();
  await seeRefusal('PUT');
  await waitUntil(async () => (await name.inputValue()) === 'Which chimney?');
  await rename();
  await press(page, 'Back');
  await press(page, /Which roof/);
  await press(page, 'Doc menu');
  await refuse('DELETE', 'docs/{id}');
  await press(page, 'Delete');
  await seeRefusal('DELETE');
  await page.getByRole('button', { name: /Which roof/ }).waitFor();

  await page.getByRole('tab', { name: 'Files' }).click();
  const upload = async () => {
    await press(page, 'Add files or a folder');
    const chooser = page.waitForEvent('filechooser');
    await press(page, 'Other files');
    await (await chooser).setFiles({ name: 'roof.txt', mimeType: 'text/plain', buffer: Buffer.from('red') });
  };
  await refuse('POST', 'files');
  await upload();
  await seeRefusal('POST');
  assert.equal(await page.getByRole('button', { name: /roof.txt/ }).count(), 0);
  await upload();
  await press(page, /roof.txt/);
  await refuse('DELETE', 'files/{id}');
  await press(page, 'File menu');
  await press(page, 'Delete File');
  await seeRefusal('DELETE');
  await page.getByRole('button', { name: /roof.txt/ }).waitFor();
});

test('a guest reads a doc and changes nothing', async () => {
  const page = await app.newPage();
  await enterTeam(page, 'guest');
  await visit(page, 'p_website/documents/d_handbook');
  await getDocText(page).getByText('Like the person behind the counter').click();
  await page.keyboard.type('Nobody reads this');
  assert.equal(await page.getByRole('toolbar').count(), 0);
  assert.equal(await page.getByRole('textbox', { name: 'Name of the doc' }).isEditable(), false);
  await press(page, 'Doc menu');
  await page.getByRole('button', { name: 'Copy Url' }).waitFor();
  assert.equal(await page.getByRole('button', { name: 'Archive' }).count(), 0);
  const ana = await actAs(app.service, 'ana');
  assert.doesNotMatch((await ana('GET docs/d_handbook')).content, /Nobody/);
});
