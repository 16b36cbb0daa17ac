import { useRef, useState } from 'react';

/** Sends once, however fast the taps come. After a refusal, of which the alert has told, the user can try again. */
export function useSubmit<Args extends unknown[]>(send: (...args: Args) => Promise<void>) {
  const isSending = useRef(false);
  const [loading, setLoading] = useState(false);
  const mark = (sending: boolean) => {
    isSending.current = sending;
    setLoading(sending);
  };
  const submit = (...args: Args) => {
    if (isSending.current) return;
    mark(true);
    send(...args)
      .catch(() => undefined)
      .finally(() => mark(false));
  };
  return { loading, submit };
}
