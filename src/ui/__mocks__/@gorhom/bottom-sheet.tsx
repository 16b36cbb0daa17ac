// Tests have no layout, and the real sheet waits for it before it moves. Jest takes this file by its place.

import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import { ScrollView } from 'react-native';

interface ModalProps {
  ref?: Ref<{ present: () => void; dismiss: () => void }>;
  onDismiss?: () => void;
  children?: ReactNode;
}

export function BottomSheetModal({ ref, onDismiss, children }: ModalProps) {
  const isOpen = useRef(false);
  const [shown, setShown] = useState(false);
  useImperativeHandle(ref, () => {
    const move = (open: boolean) => {
      if (isOpen.current === open) return;
      isOpen.current = open;
      setShown(open);
      if (!open) onDismiss?.();
    };
    return { present: () => move(true), dismiss: () => move(false) };
  }, [onDismiss]);
  return shown ? children : null;
}

export const BottomSheetModalProvider = ({ children }: { children?: ReactNode }) => children;
export const BottomSheetBackdrop = () => null;
export { ScrollView as BottomSheetScrollView };
