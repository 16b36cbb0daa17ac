import { convertToFormData } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import type { Id, SubteamRecord } from '@/store/records';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, fromRequest, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface SubteamProps {
  name?: string;
  logo?: LocalFile | null;
  owner?: Id;
  members?: Id[];
}

export const fetchSubteams = restCall(({ limit, offset }: Page) =>
  get('subteams', { limit, offset }, { quiet: true }),
);

export const createSubteam = restCall(({ name, logo, members }: SubteamProps) =>
  post<{ id: Id }>('subteams', convertToFormData({ name, logo, members }), { requires: 'id' }),
);

export const fetchSubteam = restCall((id: Id) =>
  get<SubteamRecord>(`subteams/${id}`, undefined, { quiet: true }),
);

export const updateSubteam = restCall((id: Id, { name, owner, logo }: SubteamProps) =>
  put(`subteams/${id}`, convertToFormData({ name, owner, logo })),
);

/** With `projects` the portfolio's projects go too. */
export const removeSubteam = restCall((id: Id, options: { projects?: boolean }) =>
  del(`subteams/${id}`, undefined, { params: options }),
);

export const transferSubteam = restCall((id: Id, memberId: Id) =>
  post(`subteams/${id}/transfer`, { member_id: memberId }),
);

export const leaveSubteam = restCall((id: Id) => post(`subteams/${id}/leave`));

export const addSubteamMembers = restCall((id: Id, users: Id[]) =>
  put(`subteams/${id}/members`, { members_ids: users }),
);

export const removeSubteamMembers = restCall((id: Id, users: Id[]) =>
  del(`subteams/${id}/members`, { members_ids: users }),
);

export const subteamsWorkers = [
  listFamily('SUBTEAMS_FETCH', fetchSubteams, 'subteams', 'subteams'),
  createFamily(
    'SUBTEAM_CREATE',
    createOnce(createSubteam, byEvent('subteams', 'subteam_created')),
    ['subteam'],
    ({ id }) => ({
      subteamId: id,
      subteam: { id },
    }),
  ),
  recordFamily('SUBTEAM_FETCH', fetchSubteam, 'subteamId', 'subteam'),
  family('SUBTEAM_UPDATE', updateSubteam, ['subteamId', 'subteamProps'], 'subteam'),
  family('SUBTEAM_REMOVE', removeSubteam, ['subteamId', 'removeOptions'], fromRequest('subteamId')),
  family('SUBTEAM_TRANSFER', transferSubteam, ['subteamId', 'userId']),
  family('SUBTEAM_LEAVE', leaveSubteam, ['subteamId']),
  family('SUBTEAM_ADD_MEMBERS', addSubteamMembers, ['subteamId', 'users'], fromRequest('subteamId', 'users')),
  family(
    'SUBTEAM_REMOVE_MEMBERS',
    removeSubteamMembers,
    ['subteamId', 'users'],
    fromRequest('subteamId', 'users'),
  ),
];
