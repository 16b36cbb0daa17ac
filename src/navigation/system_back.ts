import type { ViewHost } from './host';

// Walking takes some ten milliseconds; after this long the browser no longer has that entry.
const WALK_LIMIT_MS = 2000;

const getDepth = () => Number(window.history.state?.depth ?? 0);

const PRESSED_BY_SPACE = ['checkbox', 'combobox', 'option', 'radio', 'switch', 'tab'];

/** By themselves only buttons take the space bar for a press; elsewhere it would scroll the page. */
function pressBySpace(event: KeyboardEvent) {
  const { target } = event;
  if (!(target instanceof HTMLElement) || target instanceof HTMLInputElement) return;
  if (!PRESSED_BY_SPACE.includes(target.getAttribute('role') ?? '')) return;
  event.preventDefault();
  if (!event.repeat) target.click();
}

/**
 * Lets the browser's Back undo one step of the host at a time; gives the way to stop.
 *
 * The address never changes. Each step back has one history entry, which holds only its depth, and after every
 * change the entries are made to fit the host's steps again. After a reload the app starts anew, so this first
 * walks back to the first entry.
 */
export function connectSystemBack(host: ViewHost): () => void {
  let depth = getDepth();
  let highest = depth;
  let walk: ReturnType<typeof setTimeout> | undefined;
  let isPlanned = false;

  function walkTo(target: number) {
    window.history.go(target - depth);
    walk = setTimeout(() => {
      walk = undefined;
      depth = highest = target;
      window.history.replaceState({ depth }, '');
      plan();
    }, WALK_LIMIT_MS);
  }

  function fit() {
    isPlanned = false;
    const wanted = host.countStepsBack();
    if (walk !== undefined || wanted === depth) return;
    // Entries that are still ahead are walked to: the browser skips a new one that no touch led to.
    if (wanted <= highest) return walkTo(wanted);
    if (depth < highest) return walkTo(highest);
    while (depth < wanted) window.history.pushState({ depth: ++depth }, '');
    highest = depth;
  }

  function plan() {
    if (isPlanned) return;
    isPlanned = true;
    queueMicrotask(fit);
  }

  function onPopState() {
    const former = depth;
    // No step back, but a link behind "#" that the page itself or its user has opened.
    if (window.history.state === null) {
      depth = highest = former + 1;
      window.history.replaceState({ depth }, '');
      return plan();
    }
    depth = getDepth();
    if (walk !== undefined) {
      clearTimeout(walk);
      walk = undefined;
    } else if (depth < former && !host.goBack()) {
      // Nothing was left to undo: on with it, out of the app.
      window.history.back();
      return;
    }
    plan();
  }

  // The key that leaves things in browsers does what Back does on phones.
  function onKeyDown(event: KeyboardEvent) {
    if (event.key === 'Escape' && !event.isComposing) host.goBack();
    else if (event.key === ' ') pressBySpace(event);
  }

  if (window.history.state === null) window.history.replaceState({ depth }, '');
  window.addEventListener('popstate', onPopState);
  document.addEventListener('keydown', onKeyDown, true); // text fields keep it from what is around them
  const unsubscribe = host.tree.subscribe(plan);
  plan();
  return () => {
    window.removeEventListener('popstate', onPopState);
    document.removeEventListener('keydown', onKeyDown, true);
    unsubscribe();
    clearTimeout(walk);
  };
}
