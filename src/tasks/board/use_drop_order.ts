import { useRef, useState } from 'react';
import { alreadyTold } from '@/core/errors';
import { delay } from '@/core/utils';
import { hasOwnPlace, moveTaskTo, type TaskMovePosition } from '@/domain/tasks/rules';
import type { TaskRecord } from '@/store/records';
import { getMovedTaskOrder, getPlaceField } from './move_order';

/** The service tells of the move after it has answered; until then the store still has the old order. */
const ECHO_MS = 500;

type Column = Pick<TaskMovePosition, 'groupId' | 'groupType'>;

/**
 * A column's tasks in the order in which they are drawn. From the moment a task is lifted until its new place is
 * known, the list stands still: a task that arrives meanwhile would shift the indexes under the finger.
 */
export function useDropOrder(tasks: readonly TaskRecord[], column: Column) {
  const [dropOrder, setDropOrder] = useState<readonly TaskRecord[] | null>(null);
  const drags = useRef(0);
  const shown = dropOrder ?? tasks;

  const onDragStart = () => {
    drags.current += 1;
    setDropOrder(shown);
  };

  const onDrop = async (from: number, to: number) => {
    const drag = drags.current;
    const dragged = shown[from];
    if (!dragged) return;
    const reordered = shown.filter((task) => task !== dragged);
    reordered.splice(to, 0, dragged);

    const places = shown.filter(hasOwnPlace);
    const index = reordered.filter(hasOwnPlace).indexOf(dragged);
    const field = getPlaceField(column.groupType);
    const source = { ...column, index: places.indexOf(dragged), id: dragged.id, order: dragged[field] };
    const target = { ...column, index, order: places[index]?.[field] };
    target.order = getMovedTaskOrder(source, target, places);
    reordered[to] = { ...dragged, [field]: target.order }; // the next drag may go beside it
    setDropOrder(reordered);

    await moveTaskTo(source, target, true).catch(alreadyTold);
    await delay(ECHO_MS);
    if (drags.current === drag) setDropOrder(null);
  };

  return { shown, onDragStart, onDrop };
}
