import { startTransition, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { useSelector } from 'react-redux';
import { afterPaint, whenIdle } from '@/core/utils/async';
import { host } from '@/navigation/host';
import type { RootState } from '@/store/root_reducer';

// While the first screen is being drawn, nobody misses what is in a closed menu: it comes in short steps, when there is
// time for them.

const isMenuOpen = () => host.tree.get().menuOpen;

export function useTimeToDraw(): boolean {
  const isOpen = useSyncExternalStore(host.tree.subscribe, isMenuOpen, isMenuOpen);
  const hasProjects = useSelector(({ projects }: RootState) => !!projects.fetchInfo.fetched);
  const [isDrawn, setDrawn] = useState(false);
  if (isOpen && !isDrawn) setDrawn(true);
  useEffect(() => {
    if (hasProjects) void whenIdle().then(() => startTransition(() => setDrawn(true)));
  }, [hasProjects]);
  return isDrawn;
}

const COUNTS = [0, 6, 12, Infinity];

/** The rows of a list that there has been time for; in an open menu the next ones come with each painting. */
export function useRowsInTime<Row>(rows: readonly Row[]): readonly Row[] {
  const [step, setStep] = useState(0);
  const count = COUNTS[step]!;
  const isWhole = rows.length <= count;
  useEffect(() => {
    if (isWhole) return;
    const goOn = () => setStep((current) => Math.max(current, step + 1));
    const hurry = () => void (isMenuOpen() && afterPaint(goOn));
    void whenIdle().then(goOn);
    hurry();
    return host.tree.subscribe(hurry);
  }, [isWhole, step]);
  return useMemo(() => (isWhole ? rows : rows.slice(0, count)), [rows, isWhole, count]);
}
