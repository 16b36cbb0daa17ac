import { toPosition } from '@/domain/sorting';

/** The distance to a neighbour that isn't there. */
const STEP = 100;

const findPlaced = <Row extends { order?: number | null }>(rows: readonly Row[]) =>
  rows.map(({ order }) => toPosition(order)).filter(Number.isFinite);

/**
 * The order of a row that is dropped between others: halfway between its neighbours. Rows that the service hasn't
 * placed yet count as none.
 */
export function getDropOrder(
  before: readonly { order?: number | null }[],
  after: readonly { order?: number | null }[],
): number {
  const previous = findPlaced(before).at(-1);
  const next = findPlaced(after)[0];
  // Halfway to 0 stays on top only below an order above 0.
  if (previous === undefined && next !== undefined && next <= 0) return next - STEP / 2;
  const start = previous ?? 0;
  return (start + (next ?? start + STEP)) / 2;
}
