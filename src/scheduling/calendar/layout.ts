import type { DayPiece } from './items';

// Where the pieces of a day stand on its hours. Those that overlap stand side by side.

export const HOUR_HEIGHT = 64;
export const DAY_HEIGHT = 24 * HOUR_HEIGHT;
/** Room for a name, its time and a finger: most tasks take 15 minutes. */
const LEAST_HEIGHT = 44;
/** On a phone more would have no room for a name. */
const MOST_COLUMNS = 3;

/** One piece, or several that have no column of their own. */
export interface Block {
  pieces: readonly DayPiece[];
  top: number;
  bottom: number;
  column: number;
  /** how many share the width */
  columns: number;
}

type Placed = Pick<Block, 'top' | 'bottom'> & { piece: DayPiece; column: number };

const getHeight = (time: number) => {
  const date = new Date(time);
  return ((date.getHours() * 60 + date.getMinutes()) / 60) * HOUR_HEIGHT;
};

export function layOut(pieces: readonly DayPiece[]): Block[] {
  const boxes = pieces
    .map((piece) => {
      const top = Math.min(getHeight(piece.start), DAY_HEIGHT - LEAST_HEIGHT);
      return { piece, top, bottom: Math.max(getHeight(piece.end), top + LEAST_HEIGHT) };
    })
    .sort((a, b) => a.top - b.top || b.bottom - a.bottom);

  const blocks: Block[] = [];
  let group: Placed[] = [];
  for (const box of boxes) {
    if (group.every(({ bottom }) => bottom <= box.top)) {
      blocks.push(...shareWidth(group));
      group = [];
    }
    let column = 0;
    while (group.some((one) => one.column === column && one.bottom > box.top)) column += 1;
    group.push({ ...box, column });
  }
  return [...blocks, ...shareWidth(group)];
}

/** Of a crowd, the last column gathers what the others have no room for. */
function shareWidth(group: readonly Placed[]): Block[] {
  const needed = Math.max(0, ...group.map(({ column }) => column + 1));
  const columns = Math.min(needed, MOST_COLUMNS);
  const blocks: Block[] = [];
  let last: Block | undefined;
  for (const { piece, top, bottom, column } of group) {
    const isCrowded = needed > MOST_COLUMNS && column >= MOST_COLUMNS - 1;
    if (isCrowded && last && last.bottom > top) {
      last.pieces = [...last.pieces, piece];
      last.bottom = Math.max(last.bottom, bottom);
      continue;
    }
    const block = { pieces: [piece], top, bottom, column: Math.min(column, columns - 1), columns };
    blocks.push(block);
    if (isCrowded) last = block;
  }
  return blocks;
}

/** The time at which a long press was meant, in half hours. */
export function getPressedTime(dayStart: Date, y: number): Date {
  const halfHours = Math.min(Math.max(Math.floor((y / HOUR_HEIGHT) * 2), 0), 47);
  const time = new Date(dayStart);
  // Where the clocks change at midnight, a day begins at 1:00.
  time.setHours(0, halfHours * 30);
  return time;
}

export const MORNING = 9 * HOUR_HEIGHT;

/** Where the day opens: at its first piece, or at 9 in the morning. Earlier pieces may follow while it loads. */
export function getOpeningHeight([first]: readonly Block[], isLoading: boolean): number {
  const top = first?.top ?? MORNING;
  return Math.max(0, (isLoading ? Math.min(top, MORNING) : top) - 12);
}

export const getNowHeight = () => getHeight(Date.now());
