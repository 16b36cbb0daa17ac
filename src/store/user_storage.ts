import { getAccount, getCurrentTeamUrl, getCurrentUserId } from '@/store/accessors';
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

    /** Whether it has such an entry, of whichever user. */
    has: async (isMeant: (entry: any) => boolean): Promise<boolean> =>
      Object.values(await inTurn(readItem)).some((entries) =>
        Object.values(entries).some((entry) => entry != null && isMeant(entry)),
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

    /** Forgets such entries, of whichever user. */
    clear: (isMeant: (entry: any) => boolean): Promise<void> =>
      inTurn(async () => {
        const left = Object.entries(await readItem()).flatMap(([owner, entries]) => {
          const others = Object.entries(entries).filter(([, entry]) => entry != null && !isMeant(entry));
          return others.length ? [[owner, Object.fromEntries(others)]] : [];
        });
        if (left.length) await storage.setItem(name, JSON.stringify(Object.fromEntries(left)));
        else await storage.removeItem(name);
      }),
  };
}

/** What screens remember. It stays when the user logs out. */
export const userStorage = createUserStorage('plenor_user_storage');

/**
 * The same for texts that the service doesn't have yet. Each names the account that has written it, which is another user
 * in each team: when it logs out, they go.
 */
export function createTextStorage(name: string) {
  const texts = createUserStorage(name);
  /** Of the account that is signed in now: another one may be when the call has ended. */
  const makeIsOwn = () => {
    const own = getAccount();
    return ({ account }: { account?: string }) => !account || account === own;
  };
  return {
    ...texts,
    set: (key: string, text?: object) => texts.set(key, text && { ...text, account: getAccount() }),

    /** Whether it has anything of the account, be it in another team. */
    hasAny: () => texts.has(makeIsOwn()),

    /** Forgets what it has of the account in all teams. */
    clear: () => texts.clear(makeIsOwn()),
  };
}
