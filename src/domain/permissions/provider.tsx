import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { makeGetRoles } from '@/domain/permissions/roles';
import { createPermissionsService, type PermissionsService } from '@/domain/permissions/service';
import { useCurrentUser } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getRoles = makeGetRoles();

/** Without a service everything is refused. */
export const RolesAndPermissionsContext = createContext<PermissionsService | null>(null);

export function RolesAndPermissionsProvider({ children }: { children: ReactNode }) {
  const { t } = useTranslation('user');
  const roles = useSelector((state: RootState) => getRoles(state.roles.items));
  // The rest of the user's record changes often, and every screen would ask its questions again.
  const { id, role, role_id } = useCurrentUser() ?? {};
  const service = useMemo(
    () => createPermissionsService(roles, id ? { id, role, role_id } : null, (key) => t(key)),
    [roles, id, role, role_id, t],
  );
  return (
    <RolesAndPermissionsContext.Provider value={service}>{children}</RolesAndPermissionsContext.Provider>
  );
}

/** One of the built-in roles, or the id of a custom one. */
export function useCurrentUserRoleId(): Id | null | undefined {
  const service = useContext(RolesAndPermissionsContext);
  const user = useCurrentUser();
  return service?.getRoleId(user);
}

/** As the role list names it, "Admin" for a manager; empty when it isn't known. */
export function useCurrentUserRoleName(): string {
  const service = useContext(RolesAndPermissionsContext);
  const roleId = useCurrentUserRoleId();
  return service?.getRoleName(roleId) ?? '';
}
