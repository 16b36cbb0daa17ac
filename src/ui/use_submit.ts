import { useRef, useState } from 'react';
import { hideAlert } from '@/core/alerts';
import { alreadyTold } from '@/core/errors';

/**
 * For what a button sends: one thing at a time, however fast the taps come. After a refusal the user can try again.
 * A request that raises no alert by itself needs an `onFailure`.
 */
export function useSubmit() {
  const [loading, setLoading] = useState(false);
  // A fast second tap comes before the state has changed.
  const sending = useRef(false);

  async function submit(send: () => Promise<unknown>, onFailure: (error: unknown) => void = alreadyTold) {
    if (sending.current) return;
    sending.current = true;
    hideAlert(); // of the last try
    setLoading(true);
    try {
      await send();
    } catch (error) {
      onFailure(error);
    } finally {
      sending.current = false;
      setLoading(false);
    }
  }

  return { loading, submit };
}
