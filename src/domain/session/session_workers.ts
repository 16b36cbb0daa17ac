import { family } from '@/api/requests/families';

import { authRecordStore } from './auth_record_store';

/** The store takes the session's values at the request; these only keep them. */
export const authWorkers = [
  family('AUTH_DETAILS_FETCH', authRecordStore.fetchAuthDetails, [], 'details'),
  family('AUTH_DETAILS_SET', authRecordStore.setAuthDetails, ['masterToken', 'teamToken', 'teamUrl']),
  family('MASTER_TOKEN_SET', authRecordStore.setMasterToken, ['masterToken']),
  family('TEAM_TOKEN_SET', authRecordStore.setTeamToken, ['teamUrl', 'teamToken']),
  family('TEAM_TOKEN_REMOVE', authRecordStore.removeTeamToken, ['teamUrl']),
  family('TEAM_URL_SET', authRecordStore.setTeamUrl, ['teamUrl']),
];
