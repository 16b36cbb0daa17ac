import { useMemo } from 'react';
import { joinProgress } from '@/domain/fetch_missing';
import { useTaskGroups } from '@/domain/task_groups/hooks';
import type { Id, MilestoneRecord } from '@/store/records';
import type { ListProgress } from '@/store/shapes';

type Milestones = readonly MilestoneRecord[];

/** The milestones with that text in the name that they show: one that stands for a status has the status's. */
export function useFoundMilestones(
  projectId: Id,
  milestones: Milestones,
  progress: ListProgress,
  searchTerm: string,
): { found: Milestones; progress: ListProgress } {
  const term = searchTerm.toLowerCase();
  const needsStatuses = !!term && milestones.some(({ task_group }) => task_group);
  const statuses = useTaskGroups(needsStatuses ? projectId : null);
  const found = useMemo(() => {
    if (!term) return milestones;
    const names = new Map(statuses.data.map(({ id, name }) => [id, name]));
    return milestones.filter(({ name, task_group }) =>
      (task_group ? names.get(task_group) : name)?.toLowerCase().includes(term),
    );
  }, [milestones, statuses.data, term]);
  return { found, progress: needsStatuses ? joinProgress(progress, statuses.progress) : progress };
}
