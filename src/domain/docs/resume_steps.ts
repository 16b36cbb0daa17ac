import { fetchDoc } from '@/api/docs';
import { countDepartures } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { DocRecord, Id } from '@/store/records';
import { judgeFailure } from './answers';
import { dropKeptSteps, readKeptDocs, readKeptSteps, toJson } from './kept_steps';
import { getTextPermission } from './members';
import { finishNotes, saveAsNote } from './own_notes';
import { isSending, noteText, sendSteps } from './steps';

/** `doc`: nothing when the user can't have it any more. */
async function resume(docId: Id, doc?: DocRecord): Promise<void> {
  if (isSending(docId)) return;
  const departures = countDepartures();
  const kept = await readKeptSteps(docId);
  if (!kept || isSending(docId) || departures !== countDepartures()) return;

  const { steps, text, name } = kept;
  const now = toJson(doc?.content);
  // The service may have taken the first ones before the app ended.
  let next = steps.findIndex(({ before }) => toJson(before) === now);
  // Not every page tells the whole text after each step. Without it there is only what the service doesn't have.
  if (text === undefined) next = Math.max(next, 0);
  if (getTextPermission(doc?.members, getCurrentUserId()) === 'edit' && next >= 0) {
    sendSteps(docId, steps.slice(next));
    noteText(docId, text);
    return;
  }
  if (text !== undefined && now !== toJson(text)) await saveAsNote({ docId, name, text });
  await dropKeptSteps(docId);
}

let last: Promise<unknown> = Promise.resolve();

function resumeInTurn(docId: Id, doc?: DocRecord): Promise<void> {
  // Opened twice at once, a doc must not give two notes.
  const resumed = last.then(() => resume(docId, doc));
  last = resumed.catch(() => undefined);
  return resumed;
}

/**
 * Sends what was still unsent when the app ended, if the doc has the text on which it builds. Otherwise nobody can
 * tell where it belongs, and the user gets the whole text as a note of their own. Call it with the doc as fetched.
 */
export const resumeSteps = (doc: DocRecord): Promise<void> => resumeInTurn(doc.id, doc);

/** The same for all docs of the team, whether or not the user opens them again. */
export async function resumeAllSteps(): Promise<void> {
  await finishNotes();
  for (const docId of await readKeptDocs()) {
    if (isSending(docId)) continue;
    const doc = await fetchDoc(docId).catch(judgeFailure);
    if (doc === 'refused') await resumeInTurn(docId);
    else if (typeof doc === 'object') await resumeSteps(doc);
  }
}
