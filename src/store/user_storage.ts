import { getCurrentTeamUrl, getCurrentUserId } from '@/store/accessors';
import { storage } from '@/platform/storage';

type Entries = Record<string, unknown>;

/** Whose entries are meant. It is asked once a call: the team can change before the call has ended. */
function getOwner(): string | undefined {
  const teamUrl = getCurrentTeamUrl();
  const userId = getCurrentUserId();
  return teamUrl && userId ? `${teamUrl}_${userId}` : undefined;
}

/** What the device remembers for each user in each team. There is nothing to get or to set while there is no user. */
export function createUserStorage(name: string) {
  async function readItem(): Promise<Record<string, Entries>> {
    try {
      return JSON.parse((await storage.getItem(name)) ?? '{}') ?? {};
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

  async function readEntries(): Promise<Entries | null> {
    const owner = getOwner();
    return owner ? ((await inTurn(readItem))[owner] ?? null) : null;
  }

  return {
    async get(key: string): Promise<any> {
      const entries = await readEntries();
      return entries ? entries[key] : null;
    },

    getAll: async (): Promise<Record<string, any>> => (await readEntries()) ?? {},

    async set(key: string, value: unknown): Promise<void | null> {
      const owner = getOwner();
      if (!owner) return null;
      return inTurn(async () => {
        const item = await readItem();
        item[owner] = { ...item[owner], [key]: value };
        await storage.setItem(name, JSON.stringify(item));
      });
    },

    /** Whether it has anything, of whichever user. */
    hasAny: async (): Promise<boolean> =>
      Object.values(await inTurn(readItem)).some((entries) =>
        Object.values(entries).some((value) => value != null),
      ),

    /** Forgets what it has of the current user in the current team. */
    async clearOwn(): Promise<void> {
      const owner = getOwner();
      if (!owner) return;
      await inTurn(async () => {
        const { [owner]: _own, ...others } = await readItem();
        await storage.setItem(name, JSON.stringify(others));
      });
    },

    /** Forgets what it has of every user. */
    clear: (): Promise<void> => inTurn(() => storage.removeItem(name)),
  };
}

/** What screens remember. It stays when the user logs out. */
export const userStorage = createUserStorage('plenor_user_storage');
