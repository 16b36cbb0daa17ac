import { useLayoutEffect, useState } from 'react';

/**
 * The rows of a list as they were last drawn for good. The list library keeps its measures outside of React: rows of a
 * drawing that React begins in the background, and gives up for a newer one, would make it fail.
 */
export function useSettled<Rows>(rows: Rows): Rows {
  const [settled, setSettled] = useState(rows);
  // eslint-disable-next-line react-hooks/set-state-in-effect -- only here is it known that a drawing counts
  useLayoutEffect(() => setSettled(rows), [rows]);
  return settled;
}
