import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { keepRefusedTexts } from '@/domain/refused_texts';
import type { Id } from '@/store/records';
import { useLastSave } from '@/ui/use_last_save';

interface Edit {
  text: string;
  isRefused?: boolean;
}

/** Typed names that the service hasn't taken. They come back with the row, wherever it stands then. */
const getRefusedNames = keepRefusedTexts();

/**
 * The name of a row while it is changed. Nothing typed gets lost: it is saved as the row goes, and what is refused is
 * open for another try.
 */
export function useNameEdit(
  id: Id,
  name: string,
  /** a promise that it returns tells whether the name has been saved */
  onNameUpdate: ((id: Id, name: string) => unknown) | undefined,
) {
  const [edit, setEdit] = useState<Edit | null>(() => {
    const text = getRefusedNames().get(id);
    return text === undefined ? null : { text, isRefused: true };
  });
  // The row may go, or the field lose the focus, before the next drawing.
  const current = useRef(edit);
  const beginSave = useLastSave();
  const show = (next: Edit | null) => {
    current.current = next;
    setEdit(next);
  };

  const end = () => {
    const ended = current.current;
    if (!ended) return;
    show(null);
    getRefusedNames().delete(id);
    const saving = onNameUpdate?.(id, ended.text);
    if (!saving) return; // the name is as it was, and may still be on its way from before
    const isLast = beginSave();
    Promise.resolve(saving).catch(() => {
      if (current.current || !isLast()) return; // the user has gone on
      getRefusedNames().set(id, ended.text);
      show({ text: ended.text, isRefused: true });
    });
  };
  const endWithRow = useEffectEvent(() => {
    if (!current.current?.isRefused) end();
  });
  useEffect(() => () => endWithRow(), []);

  return {
    edit,
    begin: () => show({ text: name }),
    type: (text: string) => show({ text }),
    end,
  };
}
