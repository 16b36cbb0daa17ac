import { useMemo } from 'react';
import { useCurrentUserRoleName } from '@/domain/permissions/provider';
import { useCurrentUser } from '@/domain/users/hooks';
import { makeIsHidden } from '@/store/hidden_records';
import type { Id } from '@/store/records';

/**
 * The records that are not hidden from the current user's role, which a record names by its id or its name. A role of
 * the team's own has its id in a field of its own.
 */
export function useNonHiddenResources<Item extends { hidden?: readonly string[] }>(
  records: readonly Item[],
): readonly Item[] {
  const roleName = useCurrentUserRoleName();
  const { role, role_id } = useCurrentUser() ?? {};
  return useMemo(() => {
    const names = [roleName, role, role_id].filter((name): name is string => !!name);
    const isVisible = ({ hidden }: Item) => !hidden?.length || !names.some((name) => hidden.includes(name));
    return records.every(isVisible) ? records : records.filter(isVisible);
  }, [records, roleName, role, role_id]);
}

/** Tells whether the service would hide a record from the current user. Whoever has made it goes on seeing it. */
export function useIsHidden() {
  const user = useCurrentUser();
  return useMemo(() => makeIsHidden(user ?? undefined), [user]);
}

/** Hides an item from the wanted roles alone, given those that it is hidden from at the moment. */
export async function changeHidden(
  hidden: readonly Id[] = [],
  wanted: readonly Id[],
  setVisibility: (visible: boolean, roles: Id[]) => Promise<unknown>,
) {
  const toReveal = hidden.filter((role) => !wanted.includes(role));
  const toHide = wanted.filter((role) => !hidden.includes(role));
  if (toReveal.length) await setVisibility(true, toReveal);
  if (toHide.length) await setVisibility(false, toHide);
}
