import { sendDocChanges } from '@/api/docs';
import { createAlert } from '@/core/alerts';
import { showFailure } from '@/core/errors';
import { createUuid, delay } from '@/core/utils';
import { warnBeforeLeaving } from '@/platform/unsaved';
import { countDepartures } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id } from '@/store/records';
import { dropKeptSteps, keepSteps, type UnsentStep } from './kept_steps';

// What is typed into a doc goes to the service in steps, each of which builds on those before it. So a doc's steps go
// out one after the other, and one that got lost on its way goes out again, also when the doc has been closed. Until
// then the device keeps them: should the app end first, they go out when the doc is opened again.

/** "taken": the service has it. "failed": it has said no in any other way. "lost": no answer came. */
type Outcome = 'taken' | 'refused' | 'failed' | 'lost' | 'again';

type Change = Parameters<typeof sendDocChanges>[0];
type OnRefused = (change: Change) => void;

interface Queue {
  waiting: { step: UnsentStep; onRefused: OnRefused }[];
  /** the doc's text with all of them */
  text: unknown;
  /** steps of a former team or session are nobody's any more */
  departures: number;
  /** ends the wait for the first step */
  settle: (outcome: Outcome) => void;
  onEmpty: (() => void)[];
  /** runs until the device keeps what is waiting */
  timer?: ReturnType<typeof setTimeout>;
}

const RETRY_MS = 2000;
const LONGEST_RETRY_MS = 60_000;
/** With a good connection most steps have been taken by then. */
const KEEP_AFTER_MS = 300;

const queues = new Map<Id, Queue>();
const sentIds = new Map<Id, Set<string>>();

const getQueue = (docId: Id) => {
  const queue = queues.get(docId);
  return queue?.departures === countDepartures() ? queue : undefined;
};

/** A service that is being renewed answers through the server before it, which never gave it the step. */
const isAway = ({ status }: { status?: number }) => !status || status >= 502;

const post = (change: Change): Promise<Outcome> =>
  sendDocChanges(change).then(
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
    const { changes_id, changes } = step;
    const change = { id: docId, changes_id, changes, member_id: getCurrentUserId() };
    const settled = new Promise<Outcome>((resolve) => (queue.settle = resolve));
    let outcome = await Promise.race([post(change), settled]);
    if (outcome === 'lost') {
      if (!losses) createAlert('info', 'Your changes are saved as soon as the connection is back.');
      losses += 1;
      const pause = delay(Math.min(RETRY_MS * losses, LONGEST_RETRY_MS));
      outcome = await Promise.race([pause.then(() => 'again' as const), settled]);
    }
    if (outcome === 'again') continue;
    losses = 0;
    queue.waiting.shift();
    if (outcome === 'refused') onRefused(change);
  }
  clearTimeout(queue.timer);
  if (queue.departures === countDepartures()) void dropKeptSteps(docId);
  if (queues.get(docId) === queue) queues.delete(docId);
  if (!queues.size) warnBeforeLeaving(queues, false);
  queue.onEmpty.forEach((tell) => tell());
}

function keepSoon(docId: Id, queue: Queue): void {
  queue.timer ??= setTimeout(() => {
    queue.timer = undefined;
    if (queue.departures !== countDepartures()) return;
    void keepSteps(docId, { steps: queue.waiting.map(({ step }) => step), text: queue.text });
  }, KEEP_AFTER_MS);
}

function openQueue(docId: Id): Queue {
  const queue: Queue = {
    waiting: [],
    text: undefined,
    departures: countDepartures(),
    settle: () => {},
    onEmpty: [],
  };
  queues.set(docId, queue);
  warnBeforeLeaving(queues, true);
  return queue;
}

export function sendSteps(docId: Id, steps: readonly UnsentStep[], onRefused: OnRefused): void {
  const ids = sentIds.get(docId) ?? new Set();
  sentIds.set(docId, ids);
  const working = getQueue(docId);
  const queue = working ?? openQueue(docId);
  for (const step of steps) {
    ids.add(step.changes_id);
    queue.waiting.push({ step, onRefused });
  }
  keepSoon(docId, queue);
  if (!working) void work(docId, queue);
}

/** `before`: the doc's text without the step. Gives the id by which the service's event about the step can be known. */
export function sendStep(docId: Id, changes: unknown, before: unknown, onRefused: OnRefused): string {
  const step = { changes_id: createUuid(), changes, before };
  sendSteps(docId, [step], onRefused);
  return step.changes_id;
}

/** What the doc's text has become with the steps that are waiting. */
export function noteText(docId: Id, text: unknown): void {
  const queue = getQueue(docId);
  if (!queue) return;
  queue.text = text;
  keepSoon(docId, queue);
}

/** Whether the service doesn't have all yet. */
export const isSending = (docId: Id): boolean => !!getQueue(docId);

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
