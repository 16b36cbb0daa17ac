import { useEffect, useEffectEvent, useRef } from 'react';
import { createAlert } from '@/core/alerts';
import { dismissModal, pop } from '@/navigation/openers';
import { useTopBarButton } from '@/ui/use_top_bar_button';

interface Closing {
  componentId: string;
  /** the screen is in a modal of its own */
  standalone?: boolean;
  isGone: boolean;
  /** what the user reads when there was nothing to show from the start */
  goneText: string;
  isShown: boolean;
}

/** Closes the screen of a record, once, by its button or when the record is gone. */
export function useClosing({ componentId, standalone, isGone, goneText, isShown }: Closing): void {
  const isClosed = useRef(false);
  const wasShown = useRef(false);
  const close = () => {
    // A second time it would take the screen beneath along.
    if (isClosed.current) return;
    isClosed.current = true;
    if (standalone) void dismissModal(componentId);
    else pop(componentId);
  };
  useTopBarButton(componentId, 'dismiss', close);
  useEffect(() => {
    if (isShown) wasShown.current = true;
  }, [isShown]);
  const leave = useEffectEvent(() => {
    if (!wasShown.current) createAlert('info', goneText);
    close();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);
}
