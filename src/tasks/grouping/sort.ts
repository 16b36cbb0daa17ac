import { DEFAULT_LABELS } from '@/core/constants';
import { compareNames } from '@/domain/sorting';
import type { Id } from '@/store/records';
import type { ViewTaskGroup } from './group';

const getPlace = ({ defaultLabel, name }: ViewTaskGroup) =>
  defaultLabel ? DEFAULT_LABELS.indexOf(name) : DEFAULT_LABELS.length;

/** Sorts the list itself: the built-in tags first, tasks without anything last, the others by name. */
export const sortTaskGroupsByName = (groups: ViewTaskGroup[]): ViewTaskGroup[] =>
  groups.sort(
    (a, b) =>
      getPlace(a) - getPlace(b) ||
      Number(a.id === 'unassigned') - Number(b.id === 'unassigned') ||
      compareNames(a, b),
  );

/** Without the empty groups that are hidden from either of the two. */
export const filterHiddenGroupsWithoutTasks = (
  groups: readonly ViewTaskGroup[],
  ...hiddenFor: readonly (Id | null | undefined)[]
): ViewTaskGroup[] =>
  groups.filter(({ tasks, hidden }) => tasks.length > 0 || !hidden?.some((id) => hiddenFor.includes(id)));
