import type * as api from '@/api/subteams';
import { createTempId, delay } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import type { Id, SubteamRecord } from '@/store/records';

// Portfolios. The service and the store call them subteams.

type SubteamProps = Parameters<typeof api.createSubteam>[0];

const DEFAULT_SUBTEAM = { members: [], name: '', owner: null };
const PAUSE_MS = 300;

export const fetchSubteams = (fetchAll?: boolean): Promise<any> =>
  fetchResources('SUBTEAMS_FETCH_REQUESTED', {}, fetchAll);

export const fetchSubteam = (subteamId: Id): Promise<SubteamRecord> =>
  dispatchPromise({ type: 'SUBTEAM_FETCH_REQUESTED', payload: { subteamId } });

/** Resolves when the members are in it. */
export async function createSubteam(props: SubteamProps): Promise<Id> {
  const { id } = await dispatchPromise<{ id: Id }>({
    type: 'SUBTEAM_CREATE_REQUESTED',
    payload: { subteam: { ...DEFAULT_SUBTEAM, ...props, id: createTempId() } },
  });
  if (props.members?.length) {
    await delay(PAUSE_MS); // the service needs a moment until a new portfolio takes members
    await addSubteamMembers(id, props.members);
  }
  return id;
}

/** With `preventSave` only the store changes. */
export const updateSubteam = (
  subteamId: Id,
  subteamProps: SubteamProps,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({ type: 'SUBTEAM_UPDATE_REQUESTED', payload: { subteamId, subteamProps }, preventSave });

export const addSubteamMembers = (subteamId: Id, users: Id[]): Promise<any> =>
  dispatchPromise({ type: 'SUBTEAM_ADD_MEMBERS_REQUESTED', payload: { subteamId, users } });

export const removeSubteamMembers = (subteamId: Id, users: Id[]): Promise<any> =>
  dispatchPromise({ type: 'SUBTEAM_REMOVE_MEMBERS_REQUESTED', payload: { subteamId, users } });
