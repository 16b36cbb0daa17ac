import { getTaskOrderProp, type TaskMovePosition } from '@/domain/tasks/rules';
import type { TaskRecord } from '@/store/records';

/** The distance to the end of a column, where no neighbour gives one. */
const STEP = 100;

interface DropPosition extends TaskMovePosition {
  /** the task comes from elsewhere and goes above the one at the index */
  isBefore?: boolean;
}

/** The field that holds a task's place in a column of that kind. */
export const getPlaceField = (groupType: TaskMovePosition['groupType']) =>
  getTaskOrderProp(groupType) ?? 'order';

/**
 * The new place of a task that is dropped at the index of another: halfway between that one and the neighbour on
 * the far side. `target.order` is the other task's place, `tasks` the column as it was before the drop. Completed
 * and archived tasks stand by date and have no place.
 */
export function getMovedTaskOrder(
  source: TaskMovePosition,
  target: DropPosition,
  tasks: readonly TaskRecord[],
): number | undefined {
  if (target.groupId === 'archived' || target.groupId === 'completed') return undefined;

  const field = getPlaceField(target.groupType);
  const { index: from = 0 } = source;
  const { index: to = 0, order: place } = target;
  const goesBelow = (from <= 0 && !target.isBefore) || (from >= 0 && from < to);
  const neighbour = tasks[goesBelow ? to + 1 : to - 1];
  if (neighbour && neighbour.id === source.id) return neighbour[field];

  const getFarSide = () => {
    if (goesBelow) return neighbour?.[field] ?? (place === undefined ? 0 : place + STEP);
    // Halfway to 0 stays on top only for a place above 0.
    if (!neighbour) return place !== undefined && place <= 0 ? place - STEP : 0;
    const first = tasks[0]?.[field];
    return neighbour[field] || (first ? Math.max(first - 0.1, 0) : 0);
  };
  return ((place ?? 0) + getFarSide()) / 2;
}
