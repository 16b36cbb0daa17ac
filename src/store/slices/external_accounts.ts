import type { ExternalAccountRecord } from '@/store/records';
import { addition, createSlice, listFetch, removal } from '@/store/entity_slice';
import { addMissing } from '@/store/record_list';
import type { EntitySlice, FetchState } from '@/store/shapes';

/** Accounts at other services: the user's own, and those linked for the whole team. */
export type ExternalAccountsState = EntitySlice<
  ExternalAccountRecord,
  { user: FetchState; team: FetchState }
>;

const initialState: ExternalAccountsState = { items: [], fetchInfo: { user: {}, team: {} } };

const buckets = ({ team }: { team?: boolean }) => [[team ? 'team' : 'user']];

export const externalAccounts = createSlice(initialState, {
  ...listFetch('EXTERNAL_ACCOUNTS_FETCH', 'accounts', { buckets }),
  ...listFetch('EXTERNAL_ACCOUNTS_TEAM_FETCH', 'accounts', { buckets }),
  EXTERNAL_ACCOUNT_ADD_SOCKET: addition('account', addMissing),
  EXTERNAL_ACCOUNT_REMOVE_SOCKET: removal('account'),
});
