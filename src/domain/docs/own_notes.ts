import { createDoc, fetchDoc } from '@/api/docs';
import { createAlert } from '@/core/alerts';
import { createUuid, delay } from '@/core/utils';
import { ownText } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { warnBeforeLeaving } from '@/platform/unsaved';
import { countDepartures } from '@/store';
import type { DocRecord, Id } from '@/store/records';
import { judgeFailure } from './answers';
import { dropText, keepText, readKeptTexts, toJson, type OwnText } from './kept_steps';

// What somebody has written in a doc that doesn't take it becomes a note of their own. Until the service has the note,
// the device keeps the text. Somebody who may make no note is shown it at each start, until they delete it.

const RETRY_MS = 10_000;
const ALERT_MS = 10_000;

/** During which stay in the team each was begun. */
const begun = new Map<Id, number>();

/** Whether the device need not keep the text any more. */
async function makeNote(id: Id, { docId, name: givenName, text }: OwnText): Promise<boolean> {
  const start = countDepartures();
  for (let tries = 1; countDepartures() === start; tries += 1) {
    const doc = await fetchDoc(docId).catch(() => undefined); // it may be gone
    // The service may have taken it after all.
    if (doc && toJson(doc.content) === toJson(text)) return true;
    const docName = doc?.name ?? givenName ?? 'Untitled';
    const name = `${docName} (my text)`;
    const problem = `What you last wrote in “${docName}” could not be saved there.`;
    const outcome = await createDoc
      .quietly({ name, content: text as DocRecord['content'] })
      .then(() => 'made' as const, judgeFailure);
    if (outcome === 'made') {
      createAlert('info', `${problem} It is in your notes, as “${name}”.`, { duration: ALERT_MS });
      return true;
    }
    if (outcome === 'refused') {
      if (countDepartures() === start) void showModal(ownText({ textId: id, docName, text }));
      return false;
    }
    if (tries === 1)
      createAlert('info', `${problem} It becomes a note of yours as soon as that is possible.`);
    await delay(RETRY_MS);
  }
  return false;
}

async function finishNote(id: Id, text: OwnText): Promise<void> {
  const start = countDepartures();
  if (begun.get(id) === start) return;
  begun.set(id, start);
  warnBeforeLeaving(id, true);
  const isDone = await makeNote(id, text);
  if (isDone && countDepartures() === start) await dropText(id);
  warnBeforeLeaving(id, false);
}

/** Resolves as soon as the device keeps the text. */
export async function saveAsNote(text: OwnText): Promise<void> {
  const id = createUuid();
  await keepText(id, text);
  void finishNote(id, text);
}

/** Those that an earlier run of the app has left. */
export async function finishNotes(): Promise<void> {
  for (const [id, text] of Object.entries(await readKeptTexts())) void finishNote(id, text);
}
