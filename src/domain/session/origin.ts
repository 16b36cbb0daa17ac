import { getTokenParam } from '@/core/device';
import { secureStorage } from '@/platform/storage';
import { store } from '@/store';
import { getMasterToken } from '@/store/accessors';
import type { LinkedAccount, TeamRecord } from '@/store/records';

// Accounts may be linked one way only: from a linked workspace the service would show no way back.

const KEY = 'originAccount';

/** Whether two of the service's tokens are of one account. */
export function isSameAccount(one?: string | null, other?: string | null): boolean {
  const email = getTokenParam(one, 'email');
  return !!one && (one === other || (!!email && email === getTokenParam(other, 'email')));
}

export const getOrigin = (): LinkedAccount | undefined => store.getState().teams.origin;

function setOrigin(account?: LinkedAccount) {
  store.dispatch({ type: 'ORIGIN_ACCOUNT_SET', payload: { account } });
  return account ? secureStorage.setItem(KEY, JSON.stringify(account)) : secureStorage.removeItem(KEY);
}

/** Called before another account of the same user takes over. The user's own stays the origin on longer ways. */
export async function rememberOrigin(nextMasterToken: string): Promise<void> {
  const origin = getOrigin();
  const masterToken = getMasterToken();
  if (isSameAccount(nextMasterToken, origin?.master_token)) await setOrigin();
  else if (!origin && masterToken && !isSameAccount(nextMasterToken, masterToken)) {
    // What the list of workspaces shows; the rest is read when one is opened.
    const teams = store
      .getState()
      .teams.items.map(({ id, url, name, initials, logo, color, secondary_color }) => ({
        ...{ id, url, name, initials, logo, color, secondary_color },
      }));
    await setOrigin({ master_token: masterToken, teams: teams as TeamRecord[] });
  }
}

export const forgetOrigin = () => secureStorage.removeItem(KEY);

export async function readOrigin(): Promise<LinkedAccount | undefined> {
  const stored = await secureStorage.getItem(KEY);
  return stored ? JSON.parse(stored) : undefined;
}

/** For the app's start. */
export async function restoreOrigin(): Promise<void> {
  const account = await readOrigin();
  if (account) store.dispatch({ type: 'ORIGIN_ACCOUNT_SET', payload: { account } });
}
