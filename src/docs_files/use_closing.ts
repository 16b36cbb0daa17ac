import { useEffect, useEffectEvent, useRef } from 'react';
import { createAlert } from '@/core/alerts';
import { dismissModal, pop } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { useTopBarButton } from '@/ui/use_top_bar_button';

/** What the user is removing or archiving. */
const ownDeeds = new Set<Id>();

/** The screen of that record closes without a word. */
export const noteOwnDeed = (id: Id): void => void ownDeeds.add(id);

interface Closing {
  componentId: string;
  recordId: Id;
  /** the screen is in a modal of its own */
  standalone?: boolean;
  isGone: boolean;
  /** what the user reads, unless it was their own doing */
  goneText: string;
}

/** Closes the screen of a record, once, by its button or when the record is gone. */
export function useClosing({ componentId, recordId, standalone, isGone, goneText }: Closing): void {
  const isClosed = useRef(false);
  const close = () => {
    // A second time it would take the screen beneath along.
    if (isClosed.current) return;
    isClosed.current = true;
    if (standalone) void dismissModal(componentId);
    else void pop(componentId);
  };
  useTopBarButton(componentId, 'dismiss', close);
  const leave = useEffectEvent(() => {
    if (!ownDeeds.delete(recordId)) createAlert('info', goneText);
    close();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);
}
