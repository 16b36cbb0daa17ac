import { createAlert } from '@/core/alerts';
import { countDepartures } from '@/store';
import type { DocRecord } from '@/store/records';
import { createDoc } from './actions';
import { dropKeptSteps, readKeptSteps, toJson } from './kept_steps';
import { isSending, noteText, sendSteps } from './steps';

const ALERT_MS = 10_000;

async function resume(doc: DocRecord, mayEdit: boolean): Promise<void> {
  if (isSending(doc.id)) return;
  const departures = countDepartures();
  const kept = await readKeptSteps(doc.id);
  if (!kept || isSending(doc.id) || departures !== countDepartures()) return;

  const { steps, text } = kept;
  const now = toJson(doc.content);
  // The service may have taken the first ones before the app ended.
  let next = steps.findIndex(({ before }) => toJson(before) === now);
  // Not every page tells the whole text after each step. Without it there is only what the service doesn't have.
  if (text === undefined) next = Math.max(next, 0);
  if (mayEdit && next >= 0) {
    sendSteps(doc.id, steps.slice(next), () =>
      createAlert('error', 'What you last wrote in this doc could not be saved.'),
    );
    noteText(doc.id, text);
    return;
  }
  if (text !== undefined && now !== toJson(text)) {
    const name = `${doc.name} (my text)`;
    await createDoc({ name, content: text as DocRecord['content'] });
    const notice = `What you last wrote no longer fits into this doc. It is in your notes, as “${name}”.`;
    createAlert('info', notice, { duration: ALERT_MS });
  }
  await dropKeptSteps(doc.id);
}

let last: Promise<unknown> = Promise.resolve();

/**
 * Sends what was still unsent when the app ended, if the doc has the text on which it builds. Otherwise nobody can
 * tell where it belongs, and the user gets the whole text as a note of their own. Call it with the doc as fetched.
 */
export function resumeSteps(doc: DocRecord, mayEdit: boolean): Promise<void> {
  // Opened twice at once, a doc must not give two notes.
  const resumed = last.then(() => resume(doc, mayEdit));
  last = resumed.catch(() => undefined);
  return resumed;
}
