import { delay } from '@/core/utils';
import { countDepartures } from '@/store';
import { ALL, type Subjects } from './refused_changes';

/** What a request is about, until its answer is there. */
interface Turn {
  subjects: Subjects;
  departures: number;
  isOver: Promise<void>;
}

const turns = new Set<Turn>();

/** A request that hangs must not keep back all that is done after it. */
const LONGEST_WAIT_MS = 10_000;

const isSameId = (a: unknown, b: unknown) => !!a && !!b && (a === b || a === ALL || b === ALL);
const meet = (a: Subjects, b: Subjects) => Object.keys(a).some((name) => isSameId(a[name], b[name]));

/**
 * A slow network lets a later request overtake an earlier one: of two names the older one would stay, and messages
 * would stand in the wrong order. So requests about the same go out one after the other. `earlier` is over when it
 * may go; it is missing when nothing is before it. Call `end` when the answer is there.
 */
export function takeTurn(subjects: Subjects) {
  const departures = countDepartures();
  const before = [...turns]
    .filter((turn) => turn.departures === departures && meet(turn.subjects, subjects))
    .map(({ isOver }) => isOver);
  let settle = () => {};
  const turn = { subjects, departures, isOver: new Promise<void>((resolve) => (settle = resolve)) };
  turns.add(turn);
  return {
    earlier: before.length ? Promise.race([Promise.all(before), delay(LONGEST_WAIT_MS)]) : undefined,
    end() {
      turns.delete(turn);
      settle();
    },
  };
}
