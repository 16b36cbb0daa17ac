import { logError } from '@/core/log';
import { countDepartures, store } from '@/store';
import { withSafeCounts } from '@/realtime/recount';
import { getCurrentTeam, getCurrentUserId, getTeamUrl } from '@/store/accessors';
import type { Id, SocketEventFrame } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { Action } from '@/store/shapes';

/** The frame's payload; a list comes as `items`, a bare id as `id`. */
export type SocketEvent = Record<string, any>;

export interface ListenerContext {
  /** the open team; missing when the event concerns the account, whichever team is open */
  teamId?: Id;
  currentUserId?: Id | null;
  currentTeamUrl?: string | null;
  /** Puts the action into the next batch. */
  applyStoreAction(action: Action): void;
  /** Lets the answer to the user's own request reach the store first. */
  delayedApplyStoreAction(action: Action): void;
  /** The same for messages, which may have files to send; it waits no longer than until `hasCome` finds the answer. */
  largeDelayedApplyStoreAction(action: Action, hasCome: (state: RootState) => boolean): void;
}

/** Answers one kind of event. What it returns goes into the next batch. */
export type Listener = (event: SocketEvent, context: ListenerContext) => Action | void;

/** Listeners by the event's type. */
export type Listeners = Record<string, Listener>;

type Handler = (event: SocketEvent, context: ListenerContext) => void;

const BATCH_MS = 200;
const DELAY_MS = 300;
const LARGE_DELAY_MS = 2000;
/** A night's events would hold up the screen for longer than a tap can wait. */
const LONGEST_STEP_MS = 10;
/** What a burst changes is drawn in slices too: the screen hears of each before the next is applied. */
const SLICE = 40;
const MOST_SLICES = 10;
const SLICE_PAUSE_MS = 80;

const toEvent = (frame: SocketEventFrame): SocketEvent => {
  const content = frame.payload ?? frame;
  if (Array.isArray(content)) return { items: content };
  return typeof content === 'object' ? content : { id: content };
};

/** Hands each event to those who listen for its type, and their changes to the store in batches. */
export function createHub(tables: readonly Listeners[]) {
  const handlers = new Map<string, Set<Handler>>();
  const queue: { action: Action; departures: number; isCaughtUp: boolean; arrivedMs: number }[] = [];
  let isFlushing = false;

  const on = (type: string, handler: Handler) =>
    void handlers.set(type, (handlers.get(type) ?? new Set()).add(handler));
  const off = (type: string, handler: Handler) => void handlers.get(type)?.delete(handler);

  /** A failure belongs to one event; those behind it still count. */
  function guard(type: string, run: () => void) {
    try {
      run();
    } catch (error) {
      logError('socket', error, { type });
    }
  }

  function flush(size = Math.max(SLICE, Math.ceil(queue.length / MOST_SLICES)), applied = 0) {
    const endMs = Date.now() + LONGEST_STEP_MS;
    for (let count = applied; queue.length; count += 1) {
      if (count === size) {
        setTimeout(() => flush(size), SLICE_PAUSE_MS);
        return;
      }
      if (Date.now() > endMs) {
        setTimeout(() => flush(size, count), 0);
        return;
      }
      const { action, departures, isCaughtUp, arrivedMs } = queue.shift()!;
      // What is left of the former team has no place in the new one's store.
      if (departures !== countDepartures()) continue;
      guard(action.type, () => store.dispatch(withSafeCounts(action, isCaughtUp, arrivedMs)));
    }
    isFlushing = false;
  }

  /** What follows on a record of which something still waits. */
  const behind = new Map<unknown, (() => void)[]>();

  function createContext(
    { team_id }: SocketEventFrame,
    event: SocketEvent,
    isCaughtUp: boolean,
    arrivedMs: number,
  ): ListenerContext {
    const departures = countDepartures();
    const enqueue = (action: Action) => {
      queue.push({ action, departures, isCaughtUp, arrivedMs });
      if (isFlushing) return;
      isFlushing = true;
      setTimeout(() => flush(), BATCH_MS);
    };
    const id = event.id ?? event.data?.id;
    const applyStoreAction = (action: Action) => {
      const waiting = [id, ...Object.values(event).flat()].find((value) => behind.has(value));
      if (waiting === undefined) return enqueue(action);
      const followers = behind.get(waiting)!;
      followers.push(() => enqueue(action));
      if (id) behind.set(id, followers);
    };
    // Of what was missed, the answer to the user's own request has long come.
    const after = (waitMs: number) => (action: Action, hasCome?: (state: RootState) => boolean) => {
      const isFree = isCaughtUp || (id && behind.has(id)) || hasCome?.(store.getState());
      if (isFree) return applyStoreAction(action);
      const followers = [() => enqueue(action)];
      if (id) behind.set(id, followers);
      const release = () => {
        clearTimeout(timer);
        stopLooking?.();
        for (const [record, waiting] of behind) if (waiting === followers) behind.delete(record);
        followers.forEach((follow) => follow());
      };
      const timer = setTimeout(release, waitMs);
      const stopLooking = hasCome && store.subscribe(() => hasCome(store.getState()) && release());
    };
    return {
      teamId: team_id,
      currentUserId: getCurrentUserId(),
      currentTeamUrl: getTeamUrl(),
      applyStoreAction,
      delayedApplyStoreAction: after(DELAY_MS),
      largeDelayedApplyStoreAction: after(LARGE_DELAY_MS),
    };
  }

  for (const table of tables) {
    for (const [type, listener] of Object.entries(table)) {
      on(type, (event, context) => {
        const action = listener(event, context);
        if (action) context.applyStoreAction(action);
      });
    }
  }

  return {
    on,
    off,
    /** False for an event of another team, which nobody hears of. */
    emit(frame: SocketEventFrame, isCaughtUp = false, arrivedMs = Date.now()): boolean {
      if (frame.team_id && frame.team_id !== getCurrentTeam()?.id) return false;
      const event = toEvent(frame);
      const context = createContext(frame, event, isCaughtUp, arrivedMs);
      handlers.get(frame.type)?.forEach((handler) => guard(frame.type, () => handler(event, context)));
      return true;
    },
  };
}
