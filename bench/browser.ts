import type { CDPSession, Page } from 'playwright-core';

// How long a user waits in the built app, in a browser on this machine: at its own speed, and 4 times slower, as a
// phone is.

export const SLOW = 4;
export const ROUNDS = 7;

export const print = (what: string, ...figures: unknown[]) =>
  console.log(`  ${what.padEnd(56)} ${figures.map((figure) => String(figure).padStart(9)).join('')}`);

async function repeat(measure: () => Promise<number>): Promise<string> {
  const times = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await measure());
  return `${Math.round(times.sort((a, b) => a - b)[ROUNDS >> 1]!)} ms`;
}

export const slowDown = (session: CDPSession, rate: number) =>
  session.send('Emulation.setCPUThrottlingRate', { rate });

/** Prints how long something takes at both speeds. */
export async function compare(session: CDPSession, what: string, measure: () => Promise<number>) {
  await slowDown(session, 1);
  const ownSpeed = await repeat(measure);
  await slowDown(session, SLOW);
  print(what, ownSpeed, await repeat(measure));
  await slowDown(session, 1);
}

/** A task on a board. */
export const tile = (name: string) => `button[aria-label^="${name}"]`;

/** Runs in the page: the time at which the first frame with such an element (CSS or XPath) has been painted. */
export function watchFor(selector: string) {
  (window as any).painted = new Promise<number>((resolve) => {
    new MutationObserver((_changes, observer) => {
      const found = selector.startsWith('//')
        ? document.evaluate(selector, document, null, XPathResult.FIRST_ORDERED_NODE_TYPE).singleNodeValue
        : document.querySelector(selector);
      if (!found) return;
      observer.disconnect();
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
    }).observe(document, { subtree: true, childList: true, attributes: true });
    addEventListener('pointerup', ({ timeStamp }) => ((window as any).tapped = timeStamp), { capture: true });
  });
}

/** Milliseconds from a tap to the first frame with such an element. */
export async function timeTap(page: Page, selector: string, tap: () => Promise<unknown>): Promise<number> {
  await page.evaluate(watchFor, selector);
  await tap();
  return page.evaluate(async () => (await (window as any).painted) - (window as any).tapped);
}

/** Draws a finger over the screen, as quickly as people do. */
export async function swipe(
  page: Page,
  session: CDPSession,
  from: { x: number; y: number },
  to: { x: number; y: number },
) {
  const steps = 12;
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  for (let step = 1; step <= steps; step++) {
    const x = from.x + ((to.x - from.x) * step) / steps;
    const y = from.y + ((to.y - from.y) * step) / steps;
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x, y }] });
    await page.waitForTimeout(10);
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** The steps of the script that took longer than 50 ms. */
export async function findLongSteps(page: Page, work: () => Promise<unknown>): Promise<string> {
  await page.evaluate(() => {
    const steps: number[] = ((window as any).steps = []);
    (window as any).observer = new PerformanceObserver((list) => {
      steps.push(...list.getEntries().map(({ duration }) => duration));
    });
    (window as any).observer.observe({ type: 'longtask' });
  });
  await work();
  await page.waitForTimeout(500);
  const steps: number[] = await page.evaluate(() => {
    (window as any).observer.disconnect();
    return (window as any).steps;
  });
  return steps.length ? `${steps.length}, ${Math.round(Math.max(...steps))} ms` : 'none';
}

/** How many tiles are drawn again by a change. React keeps at each element what it was drawn with last. */
export async function countRedrawnTiles(page: Page, changed: string, change: () => Promise<unknown>) {
  await page.evaluate(() => {
    const tiles: any[] = [...document.querySelectorAll('button[aria-label^="Task "]')];
    const key = Object.keys(tiles[0]).find((name) => name.startsWith('__reactProps'))!;
    const drawn = tiles.map((element) => element[key]);
    (window as any).countRedrawn = () =>
      tiles.filter((element, index) => element[key] !== drawn[index]).length;
  });
  await change();
  await page.locator(tile(changed)).waitFor();
  const count: number = await page.evaluate(() => (window as any).countRedrawn());
  return count;
}
