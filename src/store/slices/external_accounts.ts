import type { ExternalAccountRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState } from '@/store/shapes';

export type ExternalAccountsState = EntitySlice<
  ExternalAccountRecord,
  { user: FetchState; team: FetchState }
>;

export const initialState: ExternalAccountsState = { items: [], fetchInfo: { user: {}, team: {} } };

export const externalAccounts = (state = initialState, _action: Action): ExternalAccountsState => state;
