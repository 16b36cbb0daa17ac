import { openApp } from '../../e2e/browser';
import { actAs, enterTeam, openProject } from '../../e2e/steps';
import {
  compare,
  countRedrawnTiles,
  findLongSteps,
  print,
  SLOW,
  slowDown,
  swipe,
  tile,
  timeTap,
} from '../browser';

const TASKS = 5_000;
const MESSAGES = 50;

const MESSAGE = `Hi <@m_ana_demo> and <@m_jonas_demo>, the **new labels** are at https://example.com/labels:

- 200 of the small ones
- 50 with the *plum*, see WEB-2`;

async function measureList() {
  const { page, service, close } = await openApp({ extraTasks: TASKS });
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await openProject(page, 'Website relaunch');
  await page.locator(tile('Sketch the checkout')).waitFor();

  console.log(`\nA list of ${TASKS} tasks, which the store holds`);
  await compare(session, 'From the tap on the switch to the first rows', async () => {
    const row = '[aria-label^="Decide on the shop software"]';
    const time = await timeTap(page, row, () => page.getByRole('button', { name: 'Show as list' }).tap());
    await page.getByRole('button', { name: 'Show as board' }).tap();
    await page.locator(row).waitFor({ state: 'detached' });
    await page.waitForTimeout(1_500); // until nothing of the board is drawn any more
    return time;
  });

  await page.getByRole('button', { name: 'Show as list' }).tap();
  await page.getByRole('button', { name: /^Group By/ }).tap();
  await page.getByRole('button', { name: 'Status', exact: true }).tap();
  await page.waitForTimeout(2_000);
  await slowDown(session, SLOW);
  const scroll = async () => {
    for (let time = 0; time < 16; time++) await swipe(page, session, { x: 180, y: 700 }, { x: 180, y: 200 });
  };
  print('Steps over 50 ms while it scrolls down', '', await findLongSteps(page, scroll));
  const mara = await actAs(service, 'demo');
  const shown = await page.locator('button[aria-label^="Task "]').last().getAttribute('aria-label');
  const { id } = await mara(`GET tasks/${shown!.replace(/^Task (\d+).*/, 'X-$1')}`);
  const rename = () => mara(`PUT tasks/${id}`, { name: 'Renamed' });
  print('Rows drawn again when one task changes', await countRedrawnTiles(page, 'Renamed', rename));

  await page.getByRole('button', { name: 'Filter', exact: true }).tap();
  await compare(session, 'From a choice in the filter to its result', async () => {
    await page.getByRole('combobox', { name: /^Assignees/ }).tap();
    await page.waitForTimeout(500);
    const jonas = page.getByRole('checkbox', { name: 'Jonas Weber' });
    const time = await timeTap(page, '[aria-label^="Payment by invoice"]', () => jonas.tap());
    await page.getByRole('checkbox', { name: 'All users' }).tap();
    await page.locator('[aria-label^="Payment by invoice"]').waitFor({ state: 'detached' });
    await page.keyboard.press('Escape');
    await page.waitForTimeout(1_000);
    return time;
  });
  await close();
}

async function measureText() {
  const { page, service, close } = await openApp();
  const session = await page.context().newCDPSession(page);
  const ana = await actAs(service, 'ana');
  const description = Array.from({ length: MESSAGES }, () => MESSAGE).join('\n\n');
  const { id, name } = await ana('GET tasks/WEB-5'); // in the first column
  await ana(`PUT tasks/${id}`, { description });
  await enterTeam(page);
  await openProject(page, 'Website relaunch');
  await compare(session, `From a tap to a text as long as ${MESSAGES} messages`, async () => {
    const task = page.locator(tile(name));
    const time = await timeTap(page, '[aria-label="Edit Description"]', () => task.tap());
    await page.getByRole('button', { name: 'Back' }).tap();
    await page.waitForTimeout(600); // the way back is an animation
    return time;
  });
  await close();
}

export async function measure() {
  await measureList();
  await measureText();
}
