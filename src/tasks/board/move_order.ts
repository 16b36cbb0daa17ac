import { getTaskOrderProp, type TaskMovePosition } from '@/domain/tasks/rules';
import { toPosition } from '@/domain/sorting';
import type { TaskRecord } from '@/store/records';

/** The distance to the end of a column, where no neighbour gives one. */
const STEP = 100;

interface DropPosition extends TaskMovePosition {
  /** the task comes from elsewhere and goes above the one at the index */
  isBefore?: boolean;
}

/** The service also writes a place as text; a new task has none yet. */
function getPlace(order: unknown): number | undefined {
  const place = toPosition(order);
  return Number.isFinite(place) ? place : undefined;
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
  const { index: to = 0 } = target;
  const place = getPlace(target.order);
  const goesBelow = (from <= 0 && !target.isBefore) || (from >= 0 && from < to);
  const neighbour = tasks[goesBelow ? to + 1 : to - 1];
  if (neighbour && neighbour.id === source.id) return getPlace(neighbour[field]);
  const beside = getPlace(neighbour?.[field]);

  const getFarSide = () => {
    if (goesBelow) return beside ?? (place === undefined ? 0 : place + STEP);
    // Halfway to 0 stays on top only for a place above 0.
    if (!neighbour) return place !== undefined && place <= 0 ? place - STEP : 0;
    const first = getPlace(tasks[0]?.[field]);
    return beside || (first ? Math.max(first - 0.1, 0) : 0);
  };
  return ((place ?? 0) + getFarSide()) / 2;
}
