import { createAlert, hideAlert } from '@/core/alerts';
import { delay } from '@/core/utils';
import { hasKeptSteps } from '@/domain/docs/kept_steps';
import { hasUnsent, hasUnsentFiles } from '@/domain/messages/unsent';
import { confirm } from '@/platform/confirm';
import type { Confirmation } from '@/platform/types';
import { hasUnsaved, whenSaved } from '@/platform/unsaved';

const PATIENCE_MS = 4000;

/** Gives what is on its way a moment, then asks about what is missing. False when the user thinks better of it. */
async function ask(isMissing: () => Promise<boolean> | boolean, question: Confirmation): Promise<boolean> {
  if (hasUnsaved()) {
    createAlert('info', 'Sending your last changes…', { duration: PATIENCE_MS });
    await whenSaved(PATIENCE_MS);
    hideAlert();
    await delay(0); // only then the device forgets what has arrived
  }
  if (!hasUnsaved() && !(await isMissing())) return true;
  return confirm({ ...question, no: 'Stay', isDestructive: true });
}

/** For a user who wants to log out, which deletes what the service doesn't have yet. */
export const mayLeave = () =>
  ask(async () => (await hasUnsent()) || hasKeptSteps(), {
    title: 'Not everything that you wrote has been sent.',
    message: 'What is missing will be lost when you log out.',
    yes: 'Log out',
  });

/** For a user who signs in to another account: what they wrote waits for them, but not their files. */
export const mayChangeAccount = () =>
  ask(hasUnsentFiles, {
    title: 'Not everything has been sent.',
    message: 'Files, and what is still on its way, may be lost when you change the account.',
    yes: 'Change account',
  });
