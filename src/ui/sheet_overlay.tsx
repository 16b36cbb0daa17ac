import { useEffect, useRef, useState, type ReactNode, type Ref } from 'react';
import { createCell, useCell } from '@/core/utils/cell';
import { ModalOverlay } from './modal_overlay';
import type { SheetHandle } from './sheet';

function createLiveContent(first: ReactNode) {
  const content = createCell(first);
  return {
    set: content.set,
    View: function LiveContent() {
      return useCell(content);
    },
  };
}

/**
 * A sheet above everything for as long as it is mounted, whose content follows its owner. The content is drawn in
 * the overlay: of the owner's surroundings it has only what stands around the whole app.
 */
export function SheetOverlay({
  ref,
  title,
  footer,
  onClosed,
  children,
}: {
  ref?: Ref<SheetHandle>;
  /** what the sheet asks or is about */
  title?: string;
  /** stays in sight while the content scrolls */
  footer?: ReactNode;
  onClosed: () => void;
  children: ReactNode;
}) {
  const [content] = useState(() => createLiveContent(children));
  const [lowest] = useState(() => createLiveContent(footer));
  const closed = useRef(onClosed);
  useEffect(() => {
    closed.current = onClosed;
    content.set(children);
    lowest.set(footer);
  });
  return (
    <ModalOverlay
      ref={ref}
      title={title}
      footer={footer && <lowest.View />}
      onClosed={() => closed.current()}
    >
      <content.View />
    </ModalOverlay>
  );
}
