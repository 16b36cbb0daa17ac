import { useEffect, useState } from 'react';
import { getFormattedDuration } from '@/core/dates';

/** The time since `start`, in milliseconds, as a text that goes on by itself. */
export function ElapsedTime({ start }: { start: number }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return getFormattedDuration(Math.max(0, now - start));
}
