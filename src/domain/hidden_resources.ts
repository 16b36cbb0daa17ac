import { useCallback, useMemo } from 'react';
import { useCurrentUserRoleName } from '@/domain/permissions/provider';
import { useCurrentUser } from '@/domain/users/hooks';
import type { Id } from '@/store/records';

interface Hideable {
  hidden?: readonly string[] | null;
}

/**
 * Tells whether a record is hidden from the current user's role, which it names by its id or its name. A role of the
 * team's own has its id in a field of its own.
 */
export function useIsHidden() {
  const roleName = useCurrentUserRoleName();
  const { role, role_id } = useCurrentUser() ?? {};
  return useCallback(
    ({ hidden }: Hideable) => !!hidden?.some((name) => [roleName, role, role_id].includes(name)),
    [roleName, role, role_id],
  );
}

export function useNonHiddenResources<Item extends Hideable>(records: readonly Item[]): readonly Item[] {
  const isHidden = useIsHidden();
  return useMemo(
    () => (records.some(isHidden) ? records.filter((record) => !isHidden(record)) : records),
    [records, isHidden],
  );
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
