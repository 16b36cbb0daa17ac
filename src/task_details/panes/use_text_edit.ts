import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createToast } from '@/core/alerts';
import { mergeTexts } from './merge_texts';

interface Edit {
  /** the stored text that the user began with */
  base: string;
  text: string;
  /** what the service has refused; the store goes on showing it */
  refused?: string;
}

export const isBlank = (text: string) => !text.trim();

/**
 * A stored text that the user changes in place. Nothing typed gets lost: leaving the screen saves it, what a
 * colleague has written meanwhile stays in the text, and what the service refuses is open for editing again.
 */
export function useTextEdit(
  value: string | null | undefined,
  /** gets null for an empty text; a promise that it returns tells whether the text has been saved */
  onChange: (text: string | null) => unknown,
) {
  const stored = value ?? '';
  const [edit, setEdit] = useState<Edit | null>(null);
  // The field reports its own blur after "Save" too, and then there must be nothing left to save.
  const current = useRef<Edit | null>(null);
  const change = (next: Edit | null) => {
    current.current = next;
    setEdit(next);
  };

  // The new text shows at once, though the store tells of it a moment later.
  const [sent, setSent] = useState<{ over: string; text: string } | null>(null);
  if (sent && sent.over !== stored) setSent(null);
  const shown = sent?.text ?? stored;

  const end = () => {
    const ended = current.current;
    if (!ended) return;
    change(null);
    const theirs = stored === ended.refused ? ended.base : stored;
    const mine = isBlank(ended.text) ? '' : ended.text;
    const text = mergeTexts(ended.base, theirs, mine);
    if (text === theirs && ended.refused === undefined) return;

    if (text !== mine)
      createToast('info', 'Somebody else has changed this text too. It has both changes now.');
    setSent({ over: stored, text });
    Promise.resolve(onChange(text || null)).catch(() => {
      setSent(null);
      if (!current.current) change({ base: theirs, text, refused: text });
    });
  };
  const endWithScreen = useEffectEvent(end);
  useEffect(() => () => endWithScreen(), []);

  return {
    text: edit?.text ?? shown,
    isEditing: !!edit || isBlank(shown),
    isRefused: edit?.refused !== undefined,
    begin: () => change({ base: shown, text: shown }),
    type(text: string) {
      if (current.current) change({ ...current.current, text });
      else if (!isBlank(text)) change({ base: shown, text });
    },
    end,
  };
}
