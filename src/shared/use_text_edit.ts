import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createToast } from '@/core/alerts';
import { userStorage } from '@/store/user_storage';
import { useLastSave } from '@/ui/use_last_save';
import { mergeTexts } from './merge_texts';

interface Edit {
  /** the stored text that the user began with */
  base: string;
  text: string;
  /** what the service hasn't taken, though the store may show it */
  refused?: string;
}

export const isBlank = (text: string) => !text.trim();

/**
 * A stored text that the user changes in place. Nothing typed gets lost: leaving the screen saves it, what a
 * colleague has written meanwhile stays in the text, and what the service refuses is open for editing again. What an
 * earlier visit has left unsent is only offered: whoever just looks at a text changes nothing.
 */
export function useTextEdit(
  value: string | null | undefined,
  /** gets null for an empty text; a promise that it returns tells whether the text has been saved */
  onChange: (text: string | null) => unknown,
  /** under it the device keeps what the service doesn't have yet, also when the app ends */
  draftKey?: string,
) {
  const stored = value ?? '';
  const [edit, setEdit] = useState<Edit | null>(null);
  // The field reports its own blur after "Save" too, and then there must be nothing left to save.
  const current = useRef<Edit | null>(null);
  const beginSave = useLastSave();
  const show = (next: Edit | null) => {
    current.current = next;
    setEdit(next);
  };
  /** what an earlier visit has left, as long as the user has neither taken nor discarded it */
  const [draft, setDraft] = useState<Edit | null>(null);
  /** what the service hasn't answered yet */
  const underWay = useRef<Edit | null>(null);
  const keepDraft = (next = underWay.current ?? draft) => {
    if (draftKey) userStorage.set(draftKey, next ?? undefined).catch(() => undefined); // the screen still has it
  };
  const change = (next: Edit) => {
    show(next);
    keepDraft(next);
  };

  // The new text shows at once, though the store tells of it a moment later.
  const [sent, setSent] = useState<{ over: string; text: string } | null>(null);
  if (sent && sent.over !== stored) setSent(null);
  const shown = sent?.text ?? stored;

  const end = () => {
    const ended = current.current;
    if (!ended) return;
    show(null);
    const theirs = stored === ended.refused ? ended.base : stored;
    const mine = isBlank(ended.text) ? '' : ended.text;
    const text = mergeTexts(ended.base, theirs, mine);
    if (text === stored && stored !== ended.refused) return keepDraft();

    if (text !== mine)
      createToast('info', 'Somebody else has changed this text too. It has both changes now.');
    setSent({ over: stored, text });
    const isLast = beginSave();
    underWay.current = ended;
    Promise.resolve(onChange(text || null)).then(
      () => {
        if (!isLast()) return;
        underWay.current = null;
        if (!current.current) keepDraft();
      },
      () => {
        if (!isLast()) return;
        underWay.current = null;
        setSent(null);
        // The user may have gone on from the text that has been refused.
        change({ text, ...current.current, base: theirs, refused: text });
      },
    );
  };
  const endWithScreen = useEffectEvent(end);
  useEffect(() => () => endWithScreen(), []);

  const offerDraft = useEffectEvent((found: Edit | null | undefined) => {
    if (!found || current.current) return;
    if (found.text === stored) keepDraft();
    else setDraft(found);
  });
  useEffect(() => {
    if (draftKey) userStorage.get(draftKey).then(offerDraft, () => undefined);
  }, [draftKey]);

  return {
    text: edit?.text ?? shown,
    isEditing: !!edit || isBlank(shown),
    isRefused: edit?.refused !== undefined,
    begin: () => show({ base: shown, text: shown }),
    type(text: string) {
      if (current.current) change({ ...current.current, text });
      else if (!isBlank(text)) change({ base: shown, text });
    },
    end,
    /** unsent text of an earlier visit, while no other is being written */
    draft: !edit && draft ? draft.text : undefined,
    takeDraft() {
      if (draft) show({ ...draft, refused: draft.text });
      setDraft(null);
    },
    dropDraft() {
      setDraft(null);
      keepDraft(underWay.current);
    },
  };
}
