import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { isRefusal } from '@/core/request';
import { useLastSave } from './use_last_save';

interface Options {
  /** takes out what can't belong to the value */
  clean?: (text: string) => string;
  isValid?: (text: string) => boolean;
  /** a promise that it returns tells whether the value has been saved */
  onSave?: (text: string) => unknown;
}

export const toText = (value: unknown) => (value == null || value === false ? '' : String(value));

/**
 * A value that the user types. The box is saved when it is left, also with its tab or its screen. One in which nobody
 * has typed follows the stored value and saves nothing: a colleague's value may be newer. What is left while there is
 * no connection, or the service is down, comes back into the box.
 */
export function useTypedValue(value: unknown, { clean = (text) => text, isValid, onSave }: Options) {
  const stored = toText(value);
  const [isEditing, setEditing] = useState(!value);
  const [typed, setTyped] = useState<string | null>(null);
  // What is saved shows at once, though the store tells of it a moment later.
  const [sent, setSent] = useState<{ over: string; text: string } | null>(null);
  if (sent && sent.over !== stored) setSent(null);

  const [known, setKnown] = useState(stored);
  if (known !== stored) {
    setKnown(stored);
    // The box may have been opened again before the store tells of what was saved.
    if (typed === null && stored !== sent?.text) setEditing(false);
  }

  const latest = useRef<string | null>(null);
  const beginSave = useLastSave();
  // The store may still show what the service never got.
  const isUnsent = useRef(false);
  const type = (text: string | null) => {
    latest.current = text;
    setTyped(text);
  };
  const save = () => {
    const text = latest.current;
    if (text === null) return setEditing(false);
    type(null);
    setEditing(false);
    if (text === stored && !isUnsent.current) return;
    if (text !== stored && isValid && !isValid(text)) return; // the old value stays, and shows again
    isUnsent.current = false;
    setSent({ over: stored, text });
    const isLast = beginSave();
    Promise.resolve(onSave?.(text)).catch((error: unknown) => {
      if (!isLast()) return;
      setSent(null);
      if (isRefusal(error) || latest.current !== null) return; // what is refused is gone, as after every refusal
      isUnsent.current = true;
      type(text);
      setEditing(true);
    });
  };
  const saveWithScreen = useEffectEvent(save);
  useEffect(() => () => saveWithScreen(), []);

  const text = typed ?? sent?.text ?? stored;
  return {
    text,
    isEditing: isEditing || typed !== null || !text,
    edit: () => setEditing(true),
    type: (text: string) => type(clean(text)),
    save,
  };
}
