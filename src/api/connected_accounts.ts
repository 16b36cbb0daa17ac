import type { ConnectedAccountRecord } from '@/store/records';

import { del, get, post, restCall } from './requests/call';
import { createFamily, family, listFamily } from './requests/families';
import type { Page } from './requests/fields';

export const fetchConnectedAccounts = restCall(({ offset, limit }: Page) =>
  get<{ linked_accounts: ConnectedAccountRecord[] }>(
    'users/me/linked_accounts',
    { offset, limit },
    { account: true },
  ),
);

interface LinkRequest {
  /** of the account to link */
  email: string;
  password: string;
  /** of the signed-in user */
  currentPassword: string;
}

export const createConnectedAccount = restCall(({ email, password, currentPassword }: LinkRequest) =>
  post<ConnectedAccountRecord & { id: string; name: string }>(
    'users/me/linked_accounts',
    { password: currentPassword, account_email: email, account_password: password },
    { account: true, read: (body) => ({ ...body, id: body.account_id, name: body.account_name }) },
  ),
);

export const removeConnectedAccount = restCall(({ email, password }: { email: string; password: string }) =>
  del('users/me/linked_accounts', { account_email: email, password }, { account: true }),
);

export const connectedAccountsWorkers = [
  listFamily('CONNECTED_ACCOUNTS_FETCH', fetchConnectedAccounts, 'items', 'linked_accounts'),
  createFamily('CONNECTED_ACCOUNT_CREATE', createConnectedAccount, ['connectedAccount'], ({ id, name }) => ({
    connectedAccountId: id,
    connectedAccountName: name,
  })),
  family('CONNECTED_ACCOUNT_REMOVE', removeConnectedAccount, ['payload']),
];
