import type { ViewHost } from './host';

const getDepth = () => Number(window.history.state?.depth ?? 0);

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
  let isWalking = false;
  let isPlanned = false;

  function walkTo(target: number) {
    isWalking = true;
    window.history.go(target - depth);
  }

  function fit() {
    isPlanned = false;
    const wanted = host.countStepsBack();
    if (isWalking || wanted === depth) return;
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
    depth = getDepth();
    if (isWalking) isWalking = false;
    else if (depth < former && !host.goBack()) {
      // Nothing was left to undo: on with it, out of the app.
      window.history.back();
      return;
    }
    plan();
  }

  window.addEventListener('popstate', onPopState);
  const unsubscribe = host.tree.subscribe(plan);
  plan();
  return () => {
    window.removeEventListener('popstate', onPopState);
    unsubscribe();
  };
}
