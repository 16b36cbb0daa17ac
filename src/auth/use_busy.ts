import { useRef, useState } from 'react';
import { hideAlert } from '@/core/alerts';
import { handleServerError } from '@/core/errors';

const showFailure = (error: unknown) => void handleServerError(error, {}, false);

/** For requests that a button starts: one at a time, and each failure is shown once. */
export function useBusy() {
  const [busy, setBusy] = useState(false);
  // A fast second tap comes before the state has changed.
  const running = useRef(false);

  async function run(send: () => Promise<unknown>, onFailure: (error: unknown) => void = showFailure) {
    if (running.current) return;
    running.current = true;
    hideAlert(); // of the last try
    setBusy(true);
    try {
      await send();
    } catch (error) {
      onFailure(error);
    } finally {
      running.current = false;
      setBusy(false);
    }
  }

  return { busy, run };
}
