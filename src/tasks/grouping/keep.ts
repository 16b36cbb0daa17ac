import { hashKey } from '@tanstack/react-query';
import type { ViewTaskGroup } from './group';

type Groups = readonly ViewTaskGroup[];

/**
 * Gives the groups of before wherever the new ones say the same, so that a changed task draws its own column anew
 * and no other.
 */
export function keepGroups(former: Groups, groups: Groups): Groups {
  const known = new Map(former.map((group) => [group.id, group]));
  const kept = groups.map((group) => {
    const old = known.get(group.id);
    return old ? keepFields(old, group) : group;
  });
  return isSameList(former, kept) ? former : kept;
}

function keepFields(old: ViewTaskGroup, group: ViewTaskGroup): ViewTaskGroup {
  const kept: any = { ...group };
  let isSame = Object.keys(old).length === Object.keys(group).length;
  for (const key of Object.keys(group) as (keyof ViewTaskGroup)[]) {
    const isSameField =
      key === 'tasks' ? isSameList(old.tasks, group.tasks) : isSameValue(old[key], group[key]);
    if (isSameField) kept[key] = old[key];
    else isSame = false;
  }
  return isSame ? old : kept;
}

const isSameList = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((item, index) => item === other[index]);

const isSameValue = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'object' && typeof other === 'object' && hashKey([one]) === hashKey([other]));
