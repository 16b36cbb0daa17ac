type PendingMove = { over: boolean; settle: () => void };

/**
 * Lets moves settle one after another, in the order in which they began. Each waits until its time is up or its
 * `finish` is called. They settle in timers, one a timer: a long chain of moves that each begin in the answer to
 * the one before would otherwise run inside a single React update, which React stops.
 */
export function createMoves() {
  const pending: PendingMove[] = [];
  let scheduled = false;

  function schedule() {
    if (scheduled || !pending[0]?.over) return;
    scheduled = true;
    setTimeout(() => {
      scheduled = false;
      const move = pending.shift();
      schedule();
      move?.settle();
    }, 0);
  }

  return function begin(waitMs: number, settle: () => void): () => void {
    const move: PendingMove = { over: false, settle };
    const finish = () => {
      move.over = true;
      schedule();
    };
    pending.push(move);
    if (waitMs > 0) setTimeout(finish, waitMs);
    else finish();
    return finish;
  };
}
