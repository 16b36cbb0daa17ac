import { createAlert, hideAlert } from '@/core/alerts';
import { delay } from '@/core/utils';
import { hasKeptSteps } from '@/domain/docs/kept_steps';
import { hasUnsent } from '@/domain/messages/unsent';
import { confirm } from '@/platform/confirm';
import { hasUnsaved, whenSaved } from '@/platform/unsaved';

const PATIENCE_MS = 4000;

/** For a user who wants to log out, which deletes what the service doesn't have yet. False when they think better of it. */
export async function mayLeave(): Promise<boolean> {
  if (hasUnsaved()) {
    createAlert('info', 'Sending your last changes…', { duration: PATIENCE_MS });
    await whenSaved(PATIENCE_MS);
    hideAlert();
    await delay(0); // only then the device forgets what has arrived
  }
  if (!hasUnsaved() && !(await hasUnsent()) && !(await hasKeptSteps())) return true;
  return confirm({
    title: 'Not everything that you wrote has been sent.',
    message: 'What is missing will be lost when you log out.',
    yes: 'Log out',
    no: 'Stay',
    isDestructive: true,
  });
}
