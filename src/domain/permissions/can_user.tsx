import { type ReactNode, useContext } from 'react';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import type { Owners, Permission } from '@/domain/permissions/service';
import { getCurrentUser, getSubteam } from '@/store/accessors';
import type { Id, UserRecord } from '@/store/records';

interface CanUserProps {
  type: Permission;
  /** to whom the object belongs */
  customList?: Owners;
  /** the current user when absent */
  user?: UserRecord | null;
  /** shows the children to those who may not */
  reverse?: boolean;
  children?: ReactNode;
}

/** Shows its children only to those who may do something. */
export function CanUser({ type, customList, user, reverse = false, children }: CanUserProps) {
  const service = useContext(RolesAndPermissionsContext);
  const may = service?.canUser(type, customList, user) ?? false;
  return may === reverse ? null : <>{children}</>;
}

/** Whether the current user may do something; `customList`: to whom the object belongs. */
export const useCanUser = (permission: Permission, customList?: Owners): boolean =>
  useContext(RolesAndPermissionsContext)?.canUser(permission, customList) ?? false;

/** Whether the current user may open the portfolio, as of the moment of the call. */
export function hasSubteamAccess(subteamId: Id): boolean {
  const user = getCurrentUser();
  if (!user) return false;
  if (user.role === 'owner') return true;
  const subteam = getSubteam(subteamId);
  return !!subteam && (subteam.owner === user.id || !!subteam.members?.includes(user.id));
}
