import { fetchResources } from '@/store';
import type { Id } from '@/store/records';

/** The accounts at other services of one user, by default the current one. */
export const fetchExternalAccounts = (userId?: Id, fetchAll?: boolean): Promise<any> =>
  fetchResources('EXTERNAL_ACCOUNTS_FETCH_REQUESTED', { userId }, fetchAll);

/** Those that are linked for everyone in the team. */
export const fetchExternalAccountsTeam = (fetchAll?: boolean): Promise<any> =>
  fetchResources('EXTERNAL_ACCOUNTS_TEAM_FETCH_REQUESTED', { team: true }, fetchAll);
