import { useMemo, useRef, useState } from 'react';
import { alreadyTold } from '@/core/errors';
import { delay } from '@/core/utils';
import type { Id } from '@/store/records';
import { getDropOrder } from './drop_order';

/** By then the screen has heard of the new order. */
const KNOWN_AFTER_MS = 300;

interface Row {
  id: Id;
  order?: number;
}

/**
 * The rows of a list in the order in which they are drawn. From the moment one is lifted until its new place is known
 * the list stands still: a row that arrives meanwhile would shift the indexes under the finger.
 */
export function useRowOrder<Item extends Row>(
  rows: readonly Item[],
  move: (id: Id, order: number) => Promise<unknown>,
) {
  const [held, setHeld] = useState<readonly Item[] | null>(null);
  const drags = useRef(0);
  const shown = held ?? rows;
  const ids = useMemo(() => shown.map(({ id }) => id), [shown]);

  const onDragStart = () => {
    drags.current += 1;
    setHeld(shown);
  };
  const onDrop = async (from: number, to: number) => {
    const drag = drags.current;
    const dragged = shown[from];
    if (!dragged) return;
    const others = shown.filter((row) => row !== dragged);
    const order = getDropOrder(others.slice(0, to), others.slice(to));
    setHeld([...others.slice(0, to), { ...dragged, order }, ...others.slice(to)]);
    move(dragged.id, order).catch(alreadyTold);
    await delay(KNOWN_AFTER_MS);
    if (drags.current === drag) setHeld(null);
  };
  return { ids, onDragStart, onDrop };
}
