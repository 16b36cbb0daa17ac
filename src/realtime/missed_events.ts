import { getCurrentUserEvents } from '@/api/users';
import { toServerTime } from '@/core/dates';
import { delay } from '@/core/utils';
import { getTeamToken } from '@/store/accessors';
import type { SocketEventFrame } from '@/store/records';

const PAGE_SIZE = 150;
const MAX_TRIES = 10;
const RETRY_STEP_MS = 2000;
/** What colleagues do meanwhile waits no longer than this for an answer. */
const PATIENCE_MS = 4000;
/** A call without an answer by then has failed. */
const LONGEST_CALL_MS = 30_000;
/** What the last page brought may still be on its way over the socket, too. */
const CLOSING_PAUSE_MS = 1000;

interface CatchUp {
  fromMs: number;
  onEvents(frames: SocketEventFrame[]): void;
  isWanted(): boolean;
  /** called when a try takes long, or has failed and others follow */
  onDelay(): void;
}

/**
 * Reads what the service has told the user since a time, oldest first. Rejects when the service can't or won't say;
 * ends early when it is no longer wanted.
 */
export async function restoreMissedEvents({ fromMs, onEvents, isWanted, onDelay }: CatchUp): Promise<void> {
  for (let offset = 0; isWanted() && getTeamToken(); offset += PAGE_SIZE) {
    const page = await fetchPage(fromMs, offset, isWanted, onDelay);
    if (page?.events) onEvents(page.events);
    if (!page?.hasMore) {
      await delay(CLOSING_PAUSE_MS);
      return;
    }
  }
}

async function fetchPage(from: number, offset: number, isWanted: () => boolean, onDelay: () => void) {
  for (let tries = 1; ; tries += 1) {
    const patience = setTimeout(onDelay, PATIENCE_MS);
    try {
      return await inTime(getCurrentUserEvents({ from: toServerTime(from), offset, limit: PAGE_SIZE }));
    } catch (error) {
      if (tries === MAX_TRIES || isSignedOut(error)) throw error;
    } finally {
      clearTimeout(patience);
    }
    onDelay();
    await delay(tries * RETRY_STEP_MS);
    if (!isWanted()) return undefined;
  }
}

const inTime = <Answer>(answer: Promise<Answer>) =>
  new Promise<Answer>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('No answer')), LONGEST_CALL_MS);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });

const isSignedOut = (error: any) => error?.response?.data?.message === 'Unauthorized';
