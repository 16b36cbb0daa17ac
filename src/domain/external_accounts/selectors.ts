import type { ExternalAccountRecord } from '@/store/records';

const getAccount = (
  accounts: readonly ExternalAccountRecord[],
  provider: ExternalAccountRecord['provider'],
  ofTeam = false,
) => accounts.find((account) => !account.sso && account.provider === provider && !!account.team === ofTeam);

/** The user's own account at a service, or the one that is linked for everyone; none that only signs in. */
export const makeGetExternalAccountByProvider = () => getAccount;
