import type { RoleRecord } from '@/store/records';
import { createSlice, listFetch, onItems, socketChanges } from '@/store/entity_slice';
import { changeRecord, dropRecords, withFields, withIds } from '@/store/record_list';
import type { EntitySlice, FetchState } from '@/store/shapes';

export type RolesState = EntitySlice<RoleRecord, { team: FetchState }>;

const initialState: RolesState = { items: [], fetchInfo: { team: {} } };

const changePermissions = (change: (permissions: string[], permission: string) => string[]) =>
  onItems<RoleRecord>((items, { roleId, permission }) =>
    changeRecord(items, roleId, (role) =>
      withFields(role, { permissions: change(role.permissions ?? [], permission) }),
    ),
  );

export const roles = createSlice(initialState, {
  ...listFetch('ROLES_FETCH', 'roles', { buckets: () => [['team']], lists: () => true }),
  ...socketChanges('ROLE', 'role'),
  ROLE_ADD_PERMISSION_SOCKET: changePermissions((permissions, added) => withIds(permissions, [added])!),
  ROLE_REMOVE_PERMISSION_SOCKET: changePermissions((permissions, removed) =>
    dropRecords(permissions, (permission) => permission === removed),
  ),
});
