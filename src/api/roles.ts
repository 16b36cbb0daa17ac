import type { Id, RoleRecord } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface RoleProps extends Partial<RoleRecord> {
  initial_screen?: string;
}

/** The service sends the whole list at once: there is no second page. */
export const fetchRoles = restCall(({ offset, limit }: Page) =>
  get<{ items: RoleRecord[] }>('roles', { offset, limit }, { read: (items) => ({ items }) }),
);

export const createRole = restCall(({ name, permissions, initial_screen }: RoleProps) =>
  post<RoleRecord>('roles', { name, permissions, initial_screen }, { read: (body) => body.role }),
);

export const fetchRole = restCall((id: Id) => get<RoleRecord>(`roles/${id}`, undefined, { requires: 'id' }));

export const updateRole = restCall((id: Id, { name, permissions, initial_screen }: RoleProps) =>
  put(`roles/${id}`, { name, permissions, initial_screen }),
);

export const addRolePermission = restCall((id: Id, permission: string) =>
  put(`roles/permission/${id}`, { permission }),
);

export const removeRolePermission = restCall((id: Id, permission: string) =>
  del(`roles/permission/${id}/${permission}`),
);

export const removeRole = restCall((id: Id) => del(`roles/${id}`));

export const rolesWorkers = [
  listFamily('ROLES_FETCH', fetchRoles, 'roles'),
  createFamily('ROLE_CREATE', createRole, ['role'], ({ id }) => ({ roleId: id })),
  recordFamily('ROLE_FETCH', fetchRole, 'roleId', 'role'),
  family('ROLE_UPDATE', updateRole, ['roleId', 'roleProps'], 'role'),
  family('ROLE_ADD_PERMISSION', addRolePermission, ['roleId', 'permission'], 'role'),
  family('ROLE_REMOVE_PERMISSION', removeRolePermission, ['roleId', 'permission'], 'role'),
  family('ROLE_REMOVE', removeRole, ['roleId']),
];
