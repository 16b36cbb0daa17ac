import { sendDocChanges } from '@/api/docs';
import { createAlert } from '@/core/alerts';
import { logError } from '@/core/log';
import { createUuid, delay } from '@/core/utils';
import { warnBeforeLeaving } from '@/platform/unsaved';
import { countDepartures, store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id } from '@/store/records';
import { updateDoc } from './actions';
import { judgeFailure, type Failure } from './answers';
import { dropKeptSteps, keepSteps, type UnsentStep } from './kept_steps';
import { saveAsNote } from './own_notes';
import { makeGetDoc } from './selectors';

// What is typed into a doc goes to the service in steps, each of which builds on those before it. So a doc's steps go
// out one after the other, and one that got lost on its way goes out again, also when the doc has been closed. Until
// then the device keeps them: should the app end first, they go out at its next start. When the service refuses one,
// those behind it go as well, the doc is shown anew, and the user gets their text as a note.

type Outcome = 'taken' | Failure | 'again';

interface Queue {
  waiting: UnsentStep[];
  /** the doc's text with all of them */
  text: unknown;
  name?: string;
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
/** One bad step must not hold up the doc for ever. */
const PATIENCE_MS = 60_000;
/** A page that is being replaced may still tell of them. */
const LAST_LETTERS_MS = 300;
/** The service tells soon when it could not apply what it has taken. */
const DOUBTFUL_MS = 60_000;
/** With a good connection most steps have been taken by then. */
const KEEP_AFTER_MS = 300;

const NOTICES = {
  lost: 'Your changes are saved as soon as the connection is back.',
  busy: 'Your changes can’t be saved at the moment. They will be sent again.',
};

const queues = new Map<Id, Queue>();
const sent = new Map<Id, { ids: Set<string>; lastMs: number }>();
const getDoc = makeGetDoc();

const getQueue = (docId: Id) => {
  const queue = queues.get(docId);
  return queue?.departures === countDepartures() ? queue : undefined;
};

const post = (docId: Id, { changes_id, changes }: UnsentStep): Promise<Outcome> =>
  sendDocChanges({ id: docId, changes_id, changes, member_id: getCurrentUserId() }).then(
    ({ success }) => (success === true ? 'taken' : 'refused'),
    judgeFailure,
  );

/** Sends what is waiting, and what still comes, until the service has all of it or refuses a step. */
async function sendAll(docId: Id, queue: Queue): Promise<Outcome> {
  let losses = 0;
  let patienceMs = PATIENCE_MS;
  while (queue.waiting.length && queue.departures === countDepartures()) {
    const settled = new Promise<Outcome>((resolve) => (queue.settle = resolve));
    let outcome = await Promise.race([post(docId, queue.waiting[0]!), settled]);
    if (outcome === 'lost' || outcome === 'busy') {
      if (!losses) createAlert('info', NOTICES[outcome]);
      losses += 1;
      const pauseMs = Math.min(RETRY_MS * losses, LONGEST_RETRY_MS);
      if (outcome === 'busy') patienceMs -= pauseMs;
      if (patienceMs < 0) return 'refused';
      outcome = await Promise.race([delay(pauseMs).then(() => 'again' as const), settled]);
    }
    if (outcome === 'refused') return outcome;
    if (outcome === 'again') continue;
    [losses, patienceMs] = [0, PATIENCE_MS];
    queue.waiting.shift();
  }
  return 'taken';
}

async function work(docId: Id, queue: Queue): Promise<void> {
  if ((await sendAll(docId, queue)) === 'refused') await giveUp(docId, queue);
  endQueue(docId, queue);
}

async function giveUp(docId: Id, queue: Queue): Promise<void> {
  if (queue.departures !== countDepartures()) return;
  logError('plenor-doc', new Error('Socket pong not received'), { docId });
  // Whoever shows the doc begins anew with the service's text. What is typed until then belongs to the note.
  void updateDoc(docId, { applyError: true }, true);
  await delay(LAST_LETTERS_MS);
  const { text, name } = queue;
  if (text !== undefined) await saveAsNote({ docId, name, text });
  else createAlert('error', 'Error connecting docs to server, your changes won’t be saved.');
}

function endQueue(docId: Id, queue: Queue): void {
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
    void keepSteps(docId, { steps: queue.waiting, text: queue.text, name: queue.name });
  }, KEEP_AFTER_MS);
}

function openQueue(docId: Id): Queue {
  const queue: Queue = {
    waiting: [],
    text: undefined,
    name: getDoc(store.getState().docs.items, docId)?.name,
    departures: countDepartures(),
    settle: () => {},
    onEmpty: [],
  };
  queues.set(docId, queue);
  warnBeforeLeaving(queues, true);
  return queue;
}

export function sendSteps(docId: Id, steps: readonly UnsentStep[]): void {
  const ids = sent.get(docId)?.ids ?? new Set();
  sent.set(docId, { ids, lastMs: Date.now() });
  const working = getQueue(docId);
  const queue = working ?? openQueue(docId);
  for (const step of steps) {
    ids.add(step.changes_id);
    queue.waiting.push(step);
  }
  keepSoon(docId, queue);
  if (!working) void work(docId, queue);
}

/** `before`: the doc's text without the step. Gives the id by which the service's event about the step can be known. */
export function sendStep(docId: Id, changes: unknown, before: unknown): string {
  const step = { changes_id: createUuid(), changes, before };
  sendSteps(docId, [step]);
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
  if (queue?.waiting[0]?.changes_id === changesId) queue.settle('taken');
}

/** The service has told that it could not apply what the user has sent, from this device or another one. */
export function refuseSteps(docId: Id): void {
  const working = getQueue(docId);
  if (working) return working.settle('refused');
  if (Date.now() - (sent.get(docId)?.lastMs ?? 0) > DOUBTFUL_MS) return;
  const queue = openQueue(docId);
  queue.text = getDoc(store.getState().docs.items, docId)?.content;
  void giveUp(docId, queue).then(() => endQueue(docId, queue));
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
export const getSentSteps = (docId: Id): ReadonlySet<string> => sent.get(docId)?.ids ?? new Set();
