import type { CustomFieldRecord } from '@/store/records';
import type { TasksScreenType } from '../screen_groups';
import type { TasksViewFilter } from './config';

type Condition = keyof TasksViewFilter;

/** The conditions that only some screens offer. */
const OFFERED_ON: Partial<Record<Condition, readonly TasksScreenType[]>> = {
  user: ['project', 'projectCalendar', 'team', 'workloads'],
  milestone: ['project', 'projectCalendar', 'team'],
  userLabel: ['project', 'projectCalendar', 'team'],
};

export const offersCondition = (screenType: TasksScreenType, condition: Condition): boolean =>
  OFFERED_ON[condition]?.includes(screenType) ?? true;

/** There is no list of one user's archived tasks. */
export const offersArchived = (screenType: TasksScreenType): boolean => screenType !== 'user';

/**
 * My Work and All Tasks share one saved filter. What only the other one offers must not work here, where nobody sees it
 * or could take it away.
 */
export function splitFilter(
  filter: TasksViewFilter,
  screenType: TasksScreenType,
): { own: TasksViewFilter; others: TasksViewFilter } {
  const entries = Object.entries(filter) as [Condition, unknown][];
  const pick = (isOwn: boolean) =>
    Object.fromEntries(entries.filter(([key]) => offersCondition(screenType, key) === isOwn));
  return { own: pick(true), others: pick(false) };
}

/** Nor may a condition work whose field has been deleted since, or hidden from the user. */
export function withShownFields(
  filter: TasksViewFilter,
  shown: readonly CustomFieldRecord[],
): TasksViewFilter {
  const conditions = Object.entries(filter.fields ?? {});
  const own = conditions.filter(([fieldId]) => shown.some(({ id }) => id === fieldId));
  return own.length === conditions.length ? filter : { ...filter, fields: Object.fromEntries(own) };
}
