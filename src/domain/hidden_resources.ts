import { useMemo } from 'react';
import { useCurrentUserRoleName } from '@/domain/permissions/provider';
import { useCurrentUserRole } from '@/domain/users/hooks';

/** The records that are not hidden from the current user's role, which a record names by its id or its name. */
export function useNonHiddenResources<Item extends { hidden?: readonly string[] }>(
  records: readonly Item[],
): readonly Item[] {
  const roleName = useCurrentUserRoleName();
  const role = useCurrentUserRole();
  return useMemo(() => {
    const isVisible = ({ hidden }: Item) =>
      !hidden?.length || !(hidden.includes(roleName) || (!!role && hidden.includes(role)));
    return records.every(isVisible) ? records : records.filter(isVisible);
  }, [records, roleName, role]);
}
