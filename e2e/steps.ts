import type { Locator, Page } from 'playwright-core';

// What many tests do on their way to what they are about.

const TEAM = 'Tidewater Coffee';

export async function logIn(page: Page, email: string, password = 'demo') {
  await page.getByPlaceholder('Work email').fill(email);
  await page.getByPlaceholder('Password').fill(password);
  await page.getByRole('button', { name: 'Login' }).click();
}

export const seeMyWork = (page: Page) => page.getByRole('heading', { name: 'My Work' }).waitFor();

/** Logs a member of the demo team in: "demo" is the user, the others are "ana" and "guest". */
export async function enterTeam(page: Page, name = 'demo') {
  await logIn(page, `${name}@zidorizu.test`);
  const team = page.getByRole('button', { name: TEAM });
  await team.or(page.getByRole('heading', { name: 'My Work' })).waitFor();
  if (await team.isVisible()) await team.click(); // who has only one team is not asked
  await seeMyWork(page);
}

/** Chromium gives up a reload that begins in the moment in which the network comes back. */
export const reload = (page: Page) => page.reload().catch(() => page.reload());

export async function openMenu(page: Page) {
  await page.getByRole('button', { name: /^Menu(, |$)/ }).click();
  // Whoever clicks before it has come to rest may scroll it from its projects to its chats.
  await page.getByRole('button', { name: /, switch workspace$/ }).click({ trial: true });
}

export async function openProject(page: Page, name: string) {
  await openMenu(page);
  // Shortcuts begin with their project's name as well.
  await page.getByRole('button', { name: new RegExp(`^${name}( \\d+ unread)?$`) }).click();
}

/** Once nothing covers it any more: a click would reach what lies over the frame. */
export const getDocText = (page: Page) =>
  page.locator(':not([aria-hidden=true]) > iframe[title="Doc"]').contentFrame().getByRole('textbox');

/** Opens a task from the board that is shown. */
export async function openTask(page: Page, name: string) {
  await page.getByRole('button', { name }).click();
  await page.getByRole('heading', { name }).waitFor();
}

/** Android lets nobody scroll what lies outside the frame of any view around it. */
export const canBeScrolled = (place: Locator) =>
  place.evaluate((element) => {
    const { top, bottom } = element.getBoundingClientRect();
    for (let view: Element | null = element; view; view = view.parentElement) {
      const frame = view.getBoundingClientRect();
      if (frame.top > top || frame.bottom < bottom) return false;
    }
    return true;
  });

type Send = (request: string, body?: unknown) => Promise<any>;

const makeSend =
  (address: string, token?: string): Send =>
  async (request, body) => {
    const [method, path] = request.split(' ');
    const response = await fetch(`${address}/${path}`, {
      method,
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${request}: ${response.status} ${await response.text()}`);
    return response.json();
  };

/** A member who changes things from elsewhere: `await ana('PUT tasks/t_launch_demo', { name: 'Read it aloud' })`. */
export async function actAs({ address }: { address: string }, name: string): Promise<Send> {
  const answer = await makeSend(address)('POST auth/signin', {
    email: `${name}@zidorizu.test`,
    password: 'demo',
  });
  return makeSend(address, answer.team_tokens.find(({ team }: any) => team.name === TEAM).token);
}

/** Refuses or delays the next calls of a kind: `{ method: 'PUT', path: 'tasks/{id}', status: 500, times: 2 }`. */
export const disturb = (
  { address }: { address: string },
  trouble: {
    method?: string;
    path: string;
    status?: number;
    message?: string;
    delay?: number;
    times?: number;
  },
) => makeSend(address)('POST test/disturb', trouble);
