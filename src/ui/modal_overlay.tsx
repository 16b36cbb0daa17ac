import { useEffect, useEffectEvent, type ReactNode, type Ref } from 'react';
import { modalDefault, modalDefaultV2 } from '@/navigation/layouts';
import { dismissOverlay, showOverlay } from '@/navigation/openers';
import type { SheetHandle } from './sheet';

export interface ModalOverlayProps {
  ref?: Ref<SheetHandle>;
  /** 1: the sheet whose title has a close button beside it */
  version?: number;
  title?: string;
  level?: string;
  footer?: ReactNode;
  onClosed?: () => void;
  children?: ReactNode;
}

/**
 * Shows a sheet above everything for as long as it is mounted. It reads its properties only then: to show other
 * content, mount it again, or use `SheetOverlay`.
 */
export function ModalOverlay({ ref, version, title, level, footer, onClosed, children }: ModalOverlayProps) {
  const show = useEffectEvent(() => {
    const content = { title, footer, onClosed, children, ref, autoOpen: true };
    return showOverlay(version === 1 ? modalDefault(content) : modalDefaultV2({ ...content, level }));
  });
  useEffect(() => {
    const shown = show();
    shown.catch(() => {});
    return () => {
      shown.then(dismissOverlay, () => {});
    };
  }, []);
  return null;
}
