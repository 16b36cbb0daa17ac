export function delay(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}

/** Runs `run` once, with the last arguments, when `waitMs` have passed without a further call. */
export function debounce<Args extends unknown[]>(
  run: (...args: Args) => unknown,
  waitMs: number,
  target?: unknown,
): (...args: Args) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (...args) => {
    clearTimeout(timer);
    timer = setTimeout(() => run.apply(target, args), waitMs);
  };
}

/** Starts each piece of work when the one before it has succeeded; a failure ends the run. */
export async function promiseSerial<Result>(starters: readonly (() => Promise<Result>)[]): Promise<Result[]> {
  const results: Result[] = [];
  for (const start of starters) results.push(await start());
  return results;
}

/** Resolves when there is nothing left to draw, or after a second. Some browsers can't tell: there it waits a little. */
export const whenIdle = (): Promise<void> =>
  new Promise((resolve) => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(() => resolve(), { timeout: 1000 });
    else setTimeout(resolve, 50);
  });

/**
 * Runs `run` when the browser has painted what was just changed; focusing something any sooner makes it lay out the
 * page twice. Gives back what calls it off.
 */
export function afterPaint(run: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const frame = requestAnimationFrame(() => (timer = setTimeout(run)));
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}
