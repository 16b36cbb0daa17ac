import {
  CUSTOM_ROLE_DEFAULT_PERMISSIONS,
  DEFAULT_PERMISSIONS,
  type Permission,
} from '@/domain/permissions/matrix';
import { isBuiltIn, isBuiltInId, type Role, toRole } from '@/domain/permissions/roles';
import type { Id, RoleRecord, UserRecord } from '@/store/records';

export type { Permission, Role };

type MaybeId = Id | null | undefined;
type Person = Pick<UserRecord, 'id' | 'role' | 'role_id'>;
/** Those who may do something to an object because it is theirs. */
export type Owners = MaybeId | readonly MaybeId[];

export interface PermissionsService {
  /** By the role alone. */
  hasPermission(permission: Permission, roleId: MaybeId): boolean;
  /** Asks about the current user unless another one is given; null is somebody unknown, who may do nothing. */
  canUser(permission: Permission, owners?: Owners, user?: Person | null): boolean;
  /** The strongest first, custom roles last. */
  getRoles(): readonly Role[];
  getRoleId(user: Person | null | undefined): MaybeId;
  getRoleName(roleId: MaybeId): string | undefined;
  /** As it is shown, in the user's language. */
  getRoleLabel(roleId: Id, plural?: boolean): string;
  getRolesListString(roleIds?: readonly MaybeId[] | null, plural?: boolean): string;
  getRoleIdsForPermission(permission: string): readonly Id[];
  getPermissionsForRole(roleId: Id): Permission[];
}

/** `records` are the team's roles in their order; until they are loaded, only built-in roles may do anything. */
export function createPermissionsService(
  records: readonly RoleRecord[],
  currentUser: Person | null,
  translate: (key: string) => string,
): PermissionsService {
  const matrix = makeMatrix(records);
  const roles = records.map(toRole);
  const findRole = (roleId: MaybeId) => roles.find(({ id }) => id === roleId);

  const getHolders = (permission: Permission) => {
    const holders = matrix.get(permission);
    if (!holders) console.error(`Permissions Service: illegal permission type: ${permission}`);
    return holders;
  };

  const getRoleId: PermissionsService['getRoleId'] = (user) => {
    if (!user) return null;
    return isBuiltInId(user.role) ? user.role : user.role_id;
  };

  const getRoleLabel: PermissionsService['getRoleLabel'] = (roleId, plural) => {
    const role = findRole(roleId);
    return role?.default ? translate(`roles.${role.name}${plural ? 's' : ''}`) : role?.name || roleId;
  };

  return {
    hasPermission: (permission, roleId) => !!getHolders(permission)?.includes(roleId || ''),

    canUser(permission, owners, user = currentUser) {
      const holders = getHolders(permission);
      if (!holders || !user) return false;
      const isOwner = Array.isArray(owners) ? owners.includes(user.id) : owners === user.id;
      return (isOwner && holders.includes('custom')) || holders.includes(getRoleId(user) || '');
    },

    getRoles: () => roles,
    getRoleId,
    getRoleName: (roleId) => findRole(roleId)?.name,
    getRoleLabel,
    getRolesListString: (roleIds, plural) =>
      (roleIds ?? []).flatMap((roleId) => (roleId ? getRoleLabel(roleId, plural) : [])).join(', '),
    getRoleIdsForPermission: (permission) => matrix.get(permission) ?? [],
    getPermissionsForRole: (roleId) =>
      [...matrix].flatMap(([permission, holders]) =>
        holders.includes(roleId) ? (permission as Permission) : [],
      ),
  };
}

/** The holders of each permission, the team's custom roles among them. */
function makeMatrix(records: readonly RoleRecord[]): Map<string, Id[]> {
  const matrix = new Map(
    Object.entries(DEFAULT_PERMISSIONS).map(([permission, holders]) => [permission, [...holders] as Id[]]),
  );
  for (const role of records) {
    if (isBuiltIn(role)) continue;
    const permissions = new Set([...(role.permissions ?? []), ...CUSTOM_ROLE_DEFAULT_PERMISSIONS]);
    permissions.forEach((permission) => matrix.get(permission)?.push(role.id));
  }
  return matrix;
}
