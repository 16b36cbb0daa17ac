import { getCurrentTeamUrl, getCurrentUserId } from '@/store/accessors';
import { storage } from '@/platform/storage';

const ITEM = 'plenor_user_storage';

type Entries = Record<string, unknown>;

/** Whose entries are meant. It is asked once a call: the team can change before the call has ended. */
function getOwner(): string | undefined {
  const teamUrl = getCurrentTeamUrl();
  const userId = getCurrentUserId();
  return teamUrl && userId ? `${teamUrl}_${userId}` : undefined;
}

async function readItem(): Promise<Record<string, Entries>> {
  try {
    return JSON.parse((await storage.getItem(ITEM)) ?? '{}') ?? {};
  } catch {
    return {};
  }
}

// All owners share one item, so overlapping writes would drop each other's changes.
let last: Promise<unknown> = Promise.resolve();

function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = last.then(work);
  last = result.catch(() => {});
  return result;
}

/** What the device remembers for the current user in the current team; null while there is none. */
export const userStorage = {
  async get(key: string): Promise<any> {
    const owner = getOwner();
    if (!owner) return null;
    const entries = (await inTurn(readItem))[owner];
    return entries ? entries[key] : null;
  },

  async set(key: string, value: unknown): Promise<void | null> {
    const owner = getOwner();
    if (!owner) return null;
    return inTurn(async () => {
      const item = await readItem();
      item[owner] = { ...item[owner], [key]: value };
      await storage.setItem(ITEM, JSON.stringify(item));
    });
  },
};
