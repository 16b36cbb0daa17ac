import { isElectron } from '@/core/config';
import type { AuthState } from '@/store/slices/session';

interface RecordStorage {
  get(key: string): Promise<AuthState | null>;
  set(key: string, record: AuthState): Promise<void>;
  remove(key: string): Promise<void>;
}

// A phone keeps the session under keys of its own, which `session.ts` writes.
const keepsNothing: RecordStorage = {
  get: async () => null,
  set: async () => {},
  remove: async () => {},
};

const desktopStorage: RecordStorage = {
  get: async (key) => JSON.parse(localStorage.getItem(`plenor_${key}`) ?? 'null'),
  set: async (key, record) => localStorage.setItem(`plenor_${key}`, JSON.stringify(record)),
  remove: async (key) => localStorage.removeItem(`plenor_${key}`),
};

const getStorage = () => (isElectron() ? desktopStorage : keepsNothing);

async function merge(changes: AuthState): Promise<void> {
  const record = await getStorage().get('auth');
  await getStorage().set('auth', { ...record, ...changes });
}

/** The session as one record, for shells that start from it. */
export const authRecordStore = {
  fetchAuthDetails: () => getStorage().get('auth'),
  setAuthDetails: (masterToken?: string, teamToken?: string, teamUrl?: string) =>
    merge({ masterToken, teamToken, teamUrl }),
  setMasterToken: (masterToken?: string) => merge({ masterToken }),
  setTeamToken: (teamUrl?: string, teamToken?: string) => merge({ teamUrl, teamToken }),
  removeTeamToken: (_teamUrl?: string) => merge({ teamToken: undefined, teamUrl: undefined }),
  setTeamUrl: (teamUrl?: string) => merge({ teamUrl }),
};
