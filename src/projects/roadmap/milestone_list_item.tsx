import { memo } from 'react';
import { useTheme } from '@/core/theme';
import {
  getMilestoneCompletedTasksCount,
  getMilestoneOpenTasksCount,
  getMilestoneProgress,
  getMilestoneType,
} from '@/domain/milestones/statistics';
import type { Id, MilestoneRecord } from '@/store/records';
import { CalendarIcon, RoadmapIcon, SubtaskIcon } from '@/ui/icon';
import { MilestoneName } from '@/shared/names/milestone_name';
import { RichListItem } from '@/shared/rich_list_item';
import { MilestoneDates } from '../milestone/milestone_dates';

/** How many tasks are open, or once there are none, how many are done. */
export function describeTasks(milestone: MilestoneRecord): string {
  const open = getMilestoneOpenTasksCount(milestone);
  const count = open || getMilestoneCompletedTasksCount(milestone);
  if (!count) return 'No tasks yet';
  return `${count} ${open ? 'Open' : 'Completed'} task${count > 1 ? 's' : ''}`;
}

interface MilestoneListItemProps {
  milestone: MilestoneRecord;
  onPress: (id: Id) => void;
}

/** A milestone as a card of the roadmap. */
export const MilestoneListItem = memo(function MilestoneListItem({
  milestone,
  onPress,
}: MilestoneListItemProps) {
  const { id, start, end, dependency } = milestone;
  const icon = { size: 14, color: useTheme()['text-hint-color'] };
  const facts = [
    { id: 'dates', icon: <CalendarIcon {...icon} />, value: <MilestoneDates start={start} end={end} /> },
    { id: 'tasks', icon: <SubtaskIcon {...icon} />, value: describeTasks(milestone) },
  ];
  if (dependency)
    facts.push({
      id: 'dependency',
      icon: <RoadmapIcon {...icon} />,
      value: <MilestoneName id={dependency} />,
    });
  return (
    <RichListItem
      id={id}
      type={getMilestoneType(milestone)}
      title={<MilestoneName id={id} />}
      progress={getMilestoneProgress(milestone)}
      metaItems={facts}
      onPress={onPress}
    />
  );
});
