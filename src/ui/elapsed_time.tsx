import { useEffect, useState } from 'react';
import { getFormattedDuration } from '@/core/dates';

/** The time since `start`, in milliseconds, as a text that goes on by itself. */
export const ElapsedTime = ({ start }: { start: number }) => <Elapsed key={start} start={start} />;

// Only this text is drawn again each second. A device whose clock is behind begins at zero, not below.
function Elapsed({ start }: { start: number }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return getFormattedDuration(Math.max(0, Math.round((now - start) / 1000) * 1000));
}
