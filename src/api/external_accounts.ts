import { handleServerError } from '@/core/errors';
import type { ExternalAccountRecord, Id } from '@/store/records';

import { del, get, post, restCall } from './requests/call';
import { createFamily, family, fromRequest, listFamily } from './requests/families';
import type { Page } from './requests/fields';

interface AccountProps {
  provider?: string;
  token?: string;
  code?: string;
  access_token?: string;
  access_token_secret?: string;
  url?: string;
  sso?: boolean;
}

const accountList = (path: string, marks?: object) =>
  restCall((userId: Id | undefined, { offset, limit }: Page) =>
    get<ExternalAccountRecord[]>(
      path,
      { user: userId, offset, limit },
      {
        account: true,
        read: (body) =>
          (body.accounts ?? []).map((account: ExternalAccountRecord) => ({ ...account, ...marks })),
      },
    ),
  );

const fetchLinked = accountList('accounts');
const fetchSingleSignOn = accountList('sso_accounts', { sso: true });

/** The user's own accounts at outside services, those for signing in at the end. Two calls, but one alert. */
export async function fetchExternalAccounts(userId: Id | undefined, page: Page) {
  const calls = [fetchLinked.quietly(userId, page), fetchSingleSignOn.quietly(userId, page)];
  const lists = await Promise.all(calls).catch((error: unknown): never => handleServerError(error));
  return { items: lists.flat() };
}

export const createExternalAccount = restCall((account: AccountProps, token?: string) => {
  const { provider, code, access_token, access_token_secret, url, sso } = account;
  return post<{ id: Id }>(
    'accounts',
    { provider, token: account.token, code, access_token, access_token_secret, url, sso },
    { account: true, token, quiet: true },
  );
});

export const removeExternalAccount = restCall((id: Id, sso?: boolean) =>
  del(`${sso ? 'sso_accounts' : 'accounts'}/${id}`, undefined, { account: true }),
);

/** The accounts that are linked for everyone in the team. */
export const fetchExternalAccountsTeam = restCall(({ offset, limit }: Page) =>
  get<{ items: ExternalAccountRecord[] }>(
    'accounts',
    { offset, limit, team: true },
    { read: (body) => ({ items: body.accounts }) },
  ),
);

export const createExternalAccountTeam = restCall((account: AccountProps, token?: string) =>
  post<{ id: Id }>(
    'accounts',
    { provider: account.provider, token: account.token, code: account.code, team: true },
    { token, quiet: true },
  ),
);

export const removeExternalAccountTeam = restCall((id: Id) => del(`accounts/${id}`));

export const getAccountToken = restCall((id: Id, ofUser?: boolean) =>
  get(`accounts/${id}/token`, undefined, { account: ofUser, quiet: true }),
);

const created = ({ id }: { id: Id }) => ({ accountId: id });

export const externalAccountsWorkers = [
  listFamily('EXTERNAL_ACCOUNTS_FETCH', fetchExternalAccounts, 'accounts', 'items', ['userId', 'payload']),
  createFamily('EXTERNAL_ACCOUNT_CREATE', createExternalAccount, ['account'], created),
  family('EXTERNAL_ACCOUNT_REMOVE', removeExternalAccount, ['accountId', 'sso'], fromRequest('accountId')),
  listFamily('EXTERNAL_ACCOUNTS_TEAM_FETCH', fetchExternalAccountsTeam, 'accounts'),
  createFamily('EXTERNAL_ACCOUNT_TEAM_CREATE', createExternalAccountTeam, ['account'], created),
  family('EXTERNAL_ACCOUNT_TEAM_REMOVE', removeExternalAccountTeam, ['accountId'], fromRequest('accountId')),
];
