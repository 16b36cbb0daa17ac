import type { Id } from '@/store/records';
import type { ViewTaskGroup } from '@/tasks/grouping';
import { COLUMN_MARGIN } from './column_width';

interface Widths {
  taskWidth: number;
  collapsedTaskWidth: number;
}

/** Where each column of the board begins, and after them where the last one ends. */
export function getSnapOffsets(
  groups: readonly ViewTaskGroup[],
  collapsedGroups: readonly Id[],
  { taskWidth, collapsedTaskWidth }: Widths,
): number[] {
  const offsets = [0];
  let end = 0;
  for (const { id } of groups) {
    end += (collapsedGroups.includes(id) ? collapsedTaskWidth : taskWidth) + 2 * COLUMN_MARGIN;
    offsets.push(end);
  }
  return offsets;
}

/** The column that the board shows or is moving to; browsers stop at fractions of a point. */
export const getPage = (offsets: readonly number[], scrolled: number): number =>
  offsets.findIndex((offset) => offset >= scrolled - 0.5);

/** Whether a column is on the screen while the board shows that page, or beside it by less than the margin. */
export function isNearPage(
  offsets: readonly number[],
  page: number,
  column: number,
  { screenWidth, margin }: Record<'screenWidth' | 'margin', number>,
): boolean {
  const left = offsets[page] ?? offsets.at(-1) ?? 0;
  const [start = 0, end = 0] = offsets.slice(column, column + 2);
  return end > left - margin && start < left + screenWidth + margin;
}
