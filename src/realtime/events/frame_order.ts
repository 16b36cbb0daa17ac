import type { Id, SocketEventFrame } from '@/store/records';

/**
 * A catch-up begins this long before the break, since frames may be lost while a connection breaks, and the service's
 * time is only known to the second. What was handed on since then comes again.
 */
export const OVERLAP_MS = 3000;

interface Frame {
  frame: SocketEventFrame;
  text: string;
  atMs: number;
}

/**
 * Hands each frame on once and in the service's order, though a catch-up repeats frames that came before it and
 * while it ran.
 */
export function createFrameOrder(
  handOn: (frame: SocketEventFrame, isCaughtUp: boolean, arrivedMs: number) => boolean,
) {
  let recent: { text: string; atMs: number }[] = [];
  let held: Frame[] = [];
  let current: { fromMs: number; known: string[]; isOpen?: boolean; isOvertaken?: boolean } | undefined;

  function take({ frame, text, atMs }: Frame, isCaughtUp = false) {
    if (handOn(frame, isCaughtUp, atMs)) recent.push({ text, atMs: Date.now() });
  }

  return {
    /** For what comes over the socket: during a catch-up it waits, because the missed frames are older. */
    receive(frame: SocketEventFrame) {
      const arrived = { frame, text: JSON.stringify(frame), atMs: Date.now() };
      if (current && !current.isOpen) {
        held.push(arrived);
        return;
      }
      current?.known.push(arrived.text);
      const oldestMs = Date.now() - OVERLAP_MS;
      recent = recent.filter(({ atMs }) => atMs > oldestMs);
      take(arrived);
    },

    /** A new catch-up takes over what a running one was still to bring. */
    startCatchUp(startMs: number) {
      const fromMs = Math.min(startMs, current?.fromMs ?? startMs);
      const known = recent.filter(({ atMs }) => atMs > fromMs).map(({ text }) => text);
      const catchUp: NonNullable<typeof current> = { ...current, fromMs, known };
      current = catchUp;
      const brought: string[] = [];
      const broughtIds = new Set<unknown>();
      const isRunning = () => current === catchUp;
      return {
        fromMs,
        isRunning,
        bring(frames: readonly SocketEventFrame[]) {
          if (!isRunning()) return;
          for (const frame of frames) {
            const text = JSON.stringify(frame);
            // The service may list what happened at one moment in another order than it told it.
            const copy = known.indexOf(text);
            if (copy >= 0) {
              known.splice(copy, 1);
              // What came before it may be forgotten, and has just brought the record's former state back.
              if (removesOneOf(frame, broughtIds)) handOn(frame, true, Date.now());
              else catchUp.isOvertaken ||= broughtIds.has(getRecordId(frame));
            } else {
              const id = getRecordId(frame);
              if (id) broughtIds.add(id);
              catchUp.isOvertaken ||= catchUp.isOpen;
              brought.push(text);
              take({ frame, text, atMs: Date.now() }, true);
            }
          }
        },
        /** Nobody knows when the missed frames will come: what is newer waits for them no longer. */
        letPass() {
          if (!isRunning()) return;
          catchUp.isOpen = true;
          const waiting = withoutRepeated(held, brought);
          held = [];
          for (const frame of waiting) {
            known.push(frame.text);
            take(frame);
          }
        },
        /** Tells whether missed frames may have undone what newer ones had changed. */
        end(): boolean {
          if (!isRunning()) return false;
          const waiting = withoutRepeated(held, brought);
          held = [];
          current = undefined;
          waiting.forEach((frame) => take(frame));
          return !!catchUp.isOvertaken;
        },
      };
    },

    /** Gives up a running catch-up. What it was to bring is missing since the returned time. */
    interrupt(): number | undefined {
      const fromMs = current?.fromMs;
      current = undefined;
      held = [];
      return fromMs;
    },
  };
}

const getRecordId = ({ payload }: SocketEventFrame) => (payload as { id?: Id } | undefined)?.id;

/** Whether a frame takes away one of those records. */
const removesOneOf = ({ type, payload }: SocketEventFrame, ids: Set<unknown>) =>
  /_(removed|kicked)$/.test(type) &&
  Object.values(payload ?? {})
    .flat()
    .some((value) => ids.has(value));

/** The last frames that a catch-up brings are the first that arrived while it ran, maybe in another order. */
function withoutRepeated(held: Frame[], brought: string[]): Frame[] {
  const left = [...held];
  for (const text of brought.toReversed()) {
    const copy = left.findIndex((frame) => frame.text === text);
    if (copy < 0) break;
    left.splice(copy, 1);
  }
  return left;
}
