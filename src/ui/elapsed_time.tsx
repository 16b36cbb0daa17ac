import { useEffect, useState } from 'react';
import { getFormattedDuration } from '@/core/dates';

interface ElapsedTimeProps {
  /** in milliseconds, by the clock that `getNow` reads */
  start: number;
  getNow?: () => number;
}

/** The time since `start` as a text that goes on by itself. */
export const ElapsedTime = ({ start, getNow = Date.now }: ElapsedTimeProps) => (
  <Elapsed key={start} start={start} getNow={getNow} />
);

// Only this text is drawn again each second. A device whose clock is behind begins at zero, not below.
function Elapsed({ start, getNow }: Required<ElapsedTimeProps>) {
  const [now, setNow] = useState(getNow);
  useEffect(() => {
    const timer = setInterval(() => setNow(getNow()), 1000);
    return () => clearInterval(timer);
  }, [getNow]);
  return getFormattedDuration(Math.max(0, Math.round((now - start) / 1000) * 1000));
}
