import type { SocketEventFrame } from '@/store/records';

/**
 * A catch-up begins this long before the break, since frames may be lost while a connection breaks, and the service's
 * time is only known to the second. What was handed on since then comes again.
 */
export const OVERLAP_MS = 3000;

interface Frame {
  frame: SocketEventFrame;
  text: string;
}

/**
 * Hands each frame on once and in the service's order, though a catch-up repeats frames that came before it and
 * while it ran.
 */
export function createFrameOrder(handOn: (frame: SocketEventFrame) => boolean) {
  let recent: { text: string; atMs: number }[] = [];
  let held: Frame[] = [];
  let current: { fromMs: number } | undefined;

  function take({ frame, text }: Frame) {
    if (handOn(frame)) recent.push({ text, atMs: Date.now() });
  }

  return {
    /** For what comes over the socket: during a catch-up it waits, because the missed frames are older. */
    receive(frame: SocketEventFrame) {
      const arrived = { frame, text: JSON.stringify(frame) };
      if (current) {
        held.push(arrived);
        return;
      }
      const oldestMs = Date.now() - OVERLAP_MS;
      recent = recent.filter(({ atMs }) => atMs > oldestMs);
      take(arrived);
    },

    /** A new catch-up takes over what a running one was still to bring. */
    startCatchUp(startMs: number) {
      const fromMs = Math.min(startMs, current?.fromMs ?? startMs);
      const catchUp = { fromMs };
      current = catchUp;
      const known = recent.filter(({ atMs }) => atMs > fromMs).map(({ text }) => text);
      const brought: string[] = [];
      let repeated = 0;
      const isRunning = () => current === catchUp;
      return {
        fromMs,
        isRunning,
        bring(frames: readonly SocketEventFrame[]) {
          if (!isRunning()) return;
          for (const frame of frames) {
            const text = JSON.stringify(frame);
            brought.push(text);
            const place = known.indexOf(text, repeated);
            if (place < 0) take({ frame, text });
            else repeated = place + 1;
          }
        },
        end() {
          if (!isRunning()) return;
          const waiting = withoutRepeated(held, brought);
          held = [];
          current = undefined;
          waiting.forEach(take);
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

/** The last frames that a catch-up brings are the first that arrived while it ran. */
function withoutRepeated(held: Frame[], brought: string[]): Frame[] {
  const texts = held.map(({ text }) => text);
  const repeated = new Set<number>();
  let next = held.length;
  for (let last = brought.length - 1; last >= 0 && next > 0; last -= 1) {
    next = texts.lastIndexOf(brought[last]!, next - 1);
    if (next >= 0) repeated.add(next);
  }
  return held.filter((_frame, index) => !repeated.has(index));
}
