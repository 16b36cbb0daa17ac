import { toServerTime } from '@/core/dates';
import { getRowKey, isTempId } from '@/core/utils/records';
import type { Id, IsoDate } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { Action } from '@/store/shapes';

// A request may fail although the service has done what it asks: only the answer was lost. What it has made then comes
// as an event, and whoever sends the same again would have two.

/** Items of checklists tell neither who has made them nor when. */
interface Listed {
  id: Id;
  name?: string;
  created_by?: Id;
  author?: Id;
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

/** How far the clocks of the device and the service may be apart. */
const CLOCKS_MS = 60_000;

const found = new Set<Id>();

/** What the service has made of it though its request failed. Each record stands for one that was sent. */
export function findMade<Item extends Listed>(
  items: readonly Item[],
  { name, sentMs, before }: Sent,
  userId: Id | null,
): Item | undefined {
  const isMade = ({ id, created_by, author, created_at }: Item) =>
    (created_by ?? author ?? userId) === userId &&
    !(created_at && Date.parse(created_at) < sentMs - CLOCKS_MS) &&
    !isTempId(id) &&
    getRowKey(id) === id && // otherwise another request has had its answer
    !found.has(id) &&
    !before.some((one) => one.id === id);
  const made = items.find((item) => item.name === name && isMade(item));
  if (made) found.add(made.id);
  return made;
}

// Forms stay open when their request fails, and send the same once more.

const FORMS: Record<string, [slice: 'tasks' | 'milestones' | 'docs', kind: string]> = {
  TASK_CREATE_REQUESTED: ['tasks', 'task'],
  MILESTONE_CREATE_REQUESTED: ['milestones', 'milestone'],
  DOC_CREATE_REQUESTED: ['docs', 'doc'],
};

/** All that the user has given: whoever changes any of it before the next try wants that, too. */
const getGiven = (record: object) =>
  JSON.stringify({ ...record, id: undefined, created_at: undefined, members: undefined });

/** The last try of each kind, if it has failed. */
const failed = new Map<string, { given: string; sent: Sent }>();

export const forgetFailed = () => failed.clear();

/**
 * Says that something is created. `made`: the last try has done it already, and this is its answer. Otherwise call `fail`
 * when the request does.
 */
export function startCreation({ type, payload }: Action, state: RootState) {
  const [slice, kind] = FORMS[type] ?? [];
  const record = kind && payload?.[kind];
  if (!slice || !record) return {};
  const items: readonly Listed[] = state[slice].items;
  const last = failed.get(type);
  failed.delete(type);
  const given = getGiven(record);
  const isRepeated = last?.given === given;
  const made = isRepeated && findMade(items, last.sent, state.users.currentUserId);
  if (made) return { made: { ...made, doc_id: made.id } }; // so the service answers for docs
  const sent = isRepeated ? last.sent : noteSent(record.name, items);
  return { fail: () => void failed.set(type, { given, sent }) };
}
