import { differenceInDays } from 'date-fns';
import { getLatestDate } from '@/core/dates';
import type { MilestoneRecord } from '@/store/records';

export type MilestoneType = 'default' | 'in-progress' | 'completed' | 'overdue';

/** The service may write the counts as text. */
const getCounts = ({ statistic }: MilestoneRecord) => ({
  total: Number(statistic?.total) || 0,
  completed: Number(statistic?.completed) || 0,
});

/** In whole percent. */
export function getMilestoneProgress(milestone: MilestoneRecord): number {
  const { total, completed } = getCounts(milestone);
  return total ? Math.round((completed / total) * 100) : 0;
}

export function getMilestoneOpenTasksCount(milestone: MilestoneRecord): number {
  const { total, completed } = getCounts(milestone);
  return total - completed;
}

export const getMilestoneCompletedTasksCount = (milestone: MilestoneRecord): number =>
  getCounts(milestone).completed;

/** A milestone is late a whole day after its end, not before. */
export const milestoneHasOverdueTasks = (milestone: MilestoneRecord): boolean =>
  !!milestone.end &&
  differenceInDays(new Date(), milestone.end) >= 1 &&
  getMilestoneOpenTasksCount(milestone) !== 0;

export function getMilestoneType(milestone: MilestoneRecord): MilestoneType {
  if (milestoneHasOverdueTasks(milestone)) return 'overdue';
  const progress = getMilestoneProgress(milestone);
  if (progress === 0) return 'default';
  return progress === 100 ? 'completed' : 'in-progress';
}

/** The start of the day on which the last of them ends, or of today when none has an end. */
export function getMilestonesEnd(milestones: readonly MilestoneRecord[]): number {
  const ends = milestones.flatMap(({ end }) => (end ? [end] : []));
  return getLatestDate(ends.length ? ends : [Date.now()]);
}
