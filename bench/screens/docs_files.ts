import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { openApp } from '../../e2e/browser';
import { actAs, enterTeam, openProject } from '../../e2e/steps';
import { compare, findLongSteps, print, SLOW, slowDown, timeTap } from '../browser';

const MEGABYTES = 50;
const MEMBERS = 500;
const TASKS = 5_000;

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).tap();

async function measureOpening() {
  const { page, close } = await openApp();
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await openProject(page, 'New roastery');
  await page.getByRole('tab', { name: 'Docs' }).tap();
  const goBack = async () => {
    await press(page, 'Back');
    await page.waitForTimeout(500); // the way back is an animation
  };
  await compare(session, 'From the tap on a doc to its text', async () => {
    const doc = page.getByRole('button', { name: /Questions for the landlord/ });
    const time = await timeTap(page, '*:not([aria-hidden="true"]) > iframe', () => doc.tap());
    await goBack();
    return time;
  });

  await openProject(page, 'Wholesale');
  await page.getByRole('tab', { name: 'Files' }).tap();
  await compare(session, 'From the tap on a file to its picture', async () => {
    const file = page.getByRole('button', { name: /Cherries from lot 15/ });
    const time = await timeTap(page, 'img[alt="Cherries from lot 15.jpg"]', () => file.tap());
    await goBack();
    return time;
  });

  const folder = mkdtempSync(path.join(tmpdir(), 'bench-'));
  const file = path.join(folder, 'Harvest.raw');
  writeFileSync(file, Buffer.alloc(MEGABYTES * 1024 * 1024));
  await slowDown(session, SLOW);
  await press(page, 'Add files or a folder');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Other files');
  const upload = async () => {
    await (await chooser).setFiles(file);
    await page.getByRole('button', { name: /Harvest.raw/ }).waitFor({ timeout: 120_000 });
  };
  print(`Steps over 50 ms while ${MEGABYTES} MB go up`, '', await findLongSteps(page, upload));
  await press(page, /Harvest.raw/);
  await press(page, 'File menu');
  const save = async () => {
    const download = page.waitForEvent('download', { timeout: 120_000 });
    await press(page, 'Save or Open in...');
    await download;
  };
  print('and while they come down', '', await findLongSteps(page, save));
  rmSync(folder, { recursive: true });
  await close();
}

/** From a key press to the first frame in which one row less has that text. */
async function timeKey(page: Page, text: string, key: string): Promise<number> {
  const field = page.getByPlaceholder('Search...');
  await field.fill('');
  await page.getByRole('button', { name: new RegExp(`${text}\\s*Select`) }).waitFor();
  await page.evaluate((gone) => {
    const before = document.body.textContent!.split(gone).length;
    (window as any).shortened = new Promise<number>((resolve) => {
      let start = 0;
      addEventListener('keydown', ({ timeStamp }) => (start = timeStamp), { capture: true, once: true });
      new MutationObserver((_changes, observer) => {
        if (document.body.textContent!.split(gone).length >= before) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - start)));
      }).observe(document, { subtree: true, childList: true, characterData: true });
    });
  }, text);
  await field.press(key);
  return page.evaluate(() => (window as any).shortened);
}

async function measureSearch() {
  const { page, service, close } = await openApp({ members: MEMBERS, extraTasks: TASKS });
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  const mara = await actAs(service, 'demo');
  const { files } = await mara('GET files?project_id=p_wholesale');
  await page.evaluate((id) => (location.hash = `p_wholesale/files/file/${id}`), files[0].id);
  await press(page, 'File menu');
  await press(page, 'Share in Plenor');
  await compare(session, `From a key to the shorter list of ${MEMBERS} members`, () =>
    timeKey(page, 'Lea Brandt', '9'),
  );
  await page.getByRole('tab', { name: 'Into a project' }).tap();
  await press(page, /Website relaunch/);
  await press(page, 'Project Tasks');
  await compare(session, `and of ${TASKS} tasks`, () => timeKey(page, 'Photo shoot: final selection', '9'));
  await close();
}

export async function measure() {
  await measureOpening();
  await measureSearch();
}
