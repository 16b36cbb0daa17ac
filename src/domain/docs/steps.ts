import { sendDocChanges } from '@/api/docs';
import { createAlert } from '@/core/alerts';
import { showFailure } from '@/core/errors';
import { createUuid, delay } from '@/core/utils';
import { warnBeforeLeaving } from '@/platform/unsaved';
import { countDepartures } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id } from '@/store/records';

// What is typed into a doc goes to the service in steps, each of which builds on those before it. So a doc's steps go
// out one after the other, and one that got lost on its way goes out again, also when the doc has been closed.

/** "taken": the service has it. "failed": it has said no in any other way. "lost": no answer came. */
type Outcome = 'taken' | 'refused' | 'failed' | 'lost' | 'again';

interface Step {
  id: Id;
  changes_id: string;
  changes: unknown;
  member_id?: Id | null;
}

interface Queue {
  waiting: { step: Step; onRefused: (step: Step) => void }[];
  /** steps of a former team or session are nobody's any more */
  departures: number;
  /** ends the wait for the first step */
  settle: (outcome: Outcome) => void;
  onEmpty: (() => void)[];
}

const RETRY_MS = 2000;
const LONGEST_RETRY_MS = 60_000;

const queues = new Map<Id, Queue>();
const sentIds = new Map<Id, Set<string>>();

const getQueue = (docId: Id) => {
  const queue = queues.get(docId);
  return queue?.departures === countDepartures() ? queue : undefined;
};

/** A service that is being renewed answers through the server before it, which never gave it the step. */
const isAway = ({ status }: { status?: number }) => !status || status >= 502;

const post = (step: Step): Promise<Outcome> =>
  sendDocChanges(step).then(
    ({ success }) => (success === true ? 'taken' : 'refused'),
    (error) => {
      if (isAway(error)) return 'lost';
      showFailure(error);
      return 'failed';
    },
  );

async function work(docId: Id, queue: Queue): Promise<void> {
  let losses = 0;
  while (queue.waiting.length && queue.departures === countDepartures()) {
    const { step, onRefused } = queue.waiting[0]!;
    const settled = new Promise<Outcome>((resolve) => (queue.settle = resolve));
    let outcome = await Promise.race([post(step), settled]);
    if (outcome === 'lost') {
      if (!losses) createAlert('info', 'Your changes are saved as soon as the connection is back.');
      losses += 1;
      const pause = delay(Math.min(RETRY_MS * losses, LONGEST_RETRY_MS));
      outcome = await Promise.race([pause.then(() => 'again' as const), settled]);
    }
    if (outcome === 'again') continue;
    losses = 0;
    queue.waiting.shift();
    if (outcome === 'refused') onRefused(step);
  }
  if (queues.get(docId) === queue) queues.delete(docId);
  if (!queues.size) warnBeforeLeaving(false);
  queue.onEmpty.forEach((tell) => tell());
}

/** Gives the id by which the service's event about the step can be known. */
export function sendStep(docId: Id, changes: unknown, onRefused: (step: Step) => void): string {
  const step = { id: docId, changes, changes_id: createUuid(), member_id: getCurrentUserId() };
  sentIds.set(docId, (sentIds.get(docId) ?? new Set()).add(step.changes_id));
  const queue = getQueue(docId);
  if (queue) queue.waiting.push({ step, onRefused });
  else {
    const waiting = [{ step, onRefused }];
    const started: Queue = { waiting, departures: countDepartures(), settle: () => {}, onEmpty: [] };
    queues.set(docId, started);
    warnBeforeLeaving(true);
    void work(docId, started);
  }
  return step.changes_id;
}

/** The service has told of the step: it has it, whether or not the answer comes. */
export function confirmStep(docId: Id, changesId: string): void {
  const queue = getQueue(docId);
  if (queue?.waiting[0]?.step.changes_id === changesId) queue.settle('taken');
}

/** The connection is back: what hangs is sent again at once. */
export const resendSteps = (docId: Id): void => getQueue(docId)?.settle('again');

/** Resolves when the service has all that was typed so far. */
export const whenSent = (docId: Id): Promise<void> =>
  new Promise((resolve) => {
    const queue = getQueue(docId);
    if (queue) queue.onEmpty.push(resolve);
    else resolve();
  });

/** All that this device has sent for the doc. */
export const getSentSteps = (docId: Id): ReadonlySet<string> => sentIds.get(docId) ?? new Set();
