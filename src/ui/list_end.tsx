import { useEffect, useState, type ReactNode } from 'react';
import type { ListProgress } from '@/store/shapes';
import { Failed } from './failed';
import { FailedNotice } from './failed_notice';

export interface ListEndProps {
  /** how far the list has come */
  progress: ListProgress;
  /** its records by name, as in "The files could not be loaded." */
  what: string;
  /** no row stands above */
  isEmpty: boolean;
  /** the skeleton of the rows that are still to come */
  placeholder?: ReactNode;
  /** stands beside other things, as in the side menu, and doesn't fill the place of the rows */
  isAside?: boolean;
  /** says that there is nothing */
  children?: ReactNode;
}

/**
 * Stands below the rows of every list that is fetched. Its progress decides, never how many records happen to be there:
 * who thinks that something is gone makes it again.
 */
export function ListEnd({ progress, what, isEmpty, placeholder, isAside, children }: ListEndProps) {
  if (progress.status === 'failed') {
    const Notice = isEmpty && !isAside ? Failed : FailedNotice;
    const text = `${isEmpty ? 'The' : 'Some'} ${what} could not be loaded.`;
    return <Notice text={text} tryAgain={progress.tryAgain} />;
  }
  if (progress.status === 'loaded') return isEmpty && children;
  return isEmpty ? placeholder : <AfterAWhile>{placeholder}</AfterAWhile>;
}

const SHORT_WAIT_MS = 500;

/** A list that is there is fetched again whenever the connection comes back, which should not make it flicker. */
function AfterAWhile({ children }: { children: ReactNode }) {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLong(true), SHORT_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);
  return isLong && children;
}
