import { CLOCKS_MS, toServerTime } from '@/core/dates';
import { showFailure } from '@/core/errors';
import { holdSession, isRefusal } from '@/core/request';
import { getRowKey, isTempId } from '@/core/utils';
import { countDepartures, store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import { getFragment } from '@/store/entity_slice';
import type { Id, IsoDate } from '@/store/records';
import { getCurrentUserEvents } from './users';

// A request may fail although the service has done what it asks: only the answer was lost. The service knows no key that
// would mark a repeated request: whoever sends the same again would have two. So what has been made is looked for first,
// among what the service has told already and then at the service.

/** Items of checklists tell neither who has made them nor when. */
interface Listed {
  id: Id;
  name?: string;
  created_by?: Id;
  author?: Id;
  owner?: Id | null;
  created_at?: IsoDate;
}

/** A new record as it was sent. */
export interface Sent {
  name: string;
  /** by the service's clock */
  sentMs: number;
  /** what was there already */
  before: readonly { id: Id }[];
}

export const noteSent = (name: string, before: Sent['before']): Sent => ({
  name,
  sentMs: toServerTime(Date.now()),
  before,
});

const found = new Set<Id>();

/** What the service has made of it though its request failed. Each record stands for one that was sent. */
export function findMade<Item extends Listed>(
  items: readonly Item[],
  { name, sentMs, before }: Sent,
  userId: Id | null,
): Item | undefined {
  const isMade = ({ id, created_by, author, owner, created_at }: Item) =>
    (created_by ?? author ?? owner ?? userId) === userId &&
    !(created_at && Date.parse(created_at) < sentMs - CLOCKS_MS) &&
    !isTempId(id) &&
    getRowKey(id) === id && // otherwise another request has had its answer
    !found.has(id) &&
    !before.some((one) => one.id === id);
  const made = items.find((item) => item.name === name && isMade(item));
  if (made) found.add(made.id);
  return made;
}

// Forms and fields keep what they have sent until the service has it, and send the same once more.

/** What the app gives a record anew with each try. */
const OWN_FIELDS = ['created_at', 'order', 'last_seen', 'last_edited'];

/** All that the user has given: whoever changes any of it before the next try wants that, too. */
const getGiven = (args: unknown[], ownId: unknown) =>
  JSON.stringify(args, (key, value) =>
    OWN_FIELDS.includes(key) || (value && value === ownId) ? undefined : value,
  );

const PLACES = ['project', 'project_id', 'milestone', 'task', 'parent_doc_id', 'parent_folder'];

/** Many records are called "Untitled". */
const isElsewhere = (made: any, record: any) =>
  PLACES.some((place) => made[place] && record[place] && made[place] !== record[place]);

/** Whoever asks for the same much later wants another one. */
const RETRY_MS = 60 * 60_000;

interface Lost {
  given: string;
  sent: Sent;
  failedMs: number;
  departures: number;
}

interface Look<Args extends unknown[]> {
  /** what the store holds of the kind */
  getHeld: (...args: Args) => readonly Listed[] | undefined;
  /** what the service has made since then */
  read: (sinceMs: number, ...args: Args) => Promise<readonly Listed[]>;
}

/**
 * Makes a call that creates a record once, however often it is tried: when the answer to an earlier try was lost, it
 * looks first, and what that try has made is the answer to this one.
 */
export function createOnce<Args extends unknown[], Answer>(
  create: (...args: Args) => Promise<Answer>,
  { getHeld, read }: Look<Args>,
  toAnswer: (made: any) => Answer = (made) => made,
) {
  const lost = new Set<Lost>();

  function takeLost(given: string): Sent | undefined {
    for (const one of lost) {
      const isOver = one.departures !== countDepartures() || one.failedMs < Date.now() - RETRY_MS;
      if (isOver) lost.delete(one);
    }
    const earlier = [...lost].find((one) => one.given === given);
    if (earlier) lost.delete(earlier);
    return earlier?.sent;
  }

  async function look(record: Listed, sent: Sent, args: Args): Promise<Listed | undefined> {
    const userId = getCurrentUserId();
    const isPossible = (item: Listed) => !getFragment(item) && !isElsewhere(item, record);
    const find = (items: readonly Listed[] = []) => findMade(items.filter(isPossible), sent, userId);
    const heard = find(getHeld(...args));
    if (heard) return heard;
    try {
      return find(await read(sent.sentMs - CLOCKS_MS, ...args));
    } catch (error) {
      showFailure(undefined); // to the user the sending has failed, not a look for it
      throw error;
    }
  }

  return async (...args: Args): Promise<Answer> => {
    const asSender = holdSession();
    const departures = countDepartures();
    const [record] = [args.at(-1)].flat() as [Listed];
    const given = getGiven(args, record.id);
    const earlier = takeLost(given);
    const sent = earlier ?? noteSent(record.name ?? '', getHeld(...args) ?? []);
    try {
      const made = earlier && (await look(record, earlier, args));
      return made ? toAnswer(made) : await asSender(() => create(...args));
    } catch (error) {
      if (!isRefusal(error)) lost.add({ given, sent, failedMs: Date.now(), departures });
      throw error;
    }
  };
}

const PAGE_SIZE = 150;

type Slice = 'tasks' | 'taskGroups' | 'milestones' | 'docs' | 'folders' | 'projects' | 'subteams' | 'files';

/** For records of that slice; the service tells of each new one in an event of that type. */
export const byEvent = (slice: Slice, type: string): Look<unknown[]> => ({
  getHeld: () => store.getState()[slice].items,
  async read(sinceMs) {
    const made: Listed[] = [];
    for (let offset = 0; ; offset += PAGE_SIZE) {
      const { events, hasMore } = await getCurrentUserEvents({ from: sinceMs, offset, limit: PAGE_SIZE });
      const told = events.filter((event) => event.type === type).map(({ payload }) => payload as any);
      made.push(...told.map((record) => record.data ?? record)); // some come wrapped
      if (!hasMore) return made;
    }
  },
});
