import { memo } from 'react';
import { useSelector } from 'react-redux';
import { useTheme } from '@/core/theme';
import { useMilestones } from '@/domain/milestones/hooks';
import { getMilestonesEnd } from '@/domain/milestones/statistics';
import { useProject } from '@/domain/projects/hooks';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { DateTimeText } from '@/ui/date_time_text';
import { CalendarIcon, NumberIcon, RoadmapIcon, UserIcon } from '@/ui/icon';
import { RichListItem, type RichListItemProps } from '@/shared/rich_list_item';
import { UserName } from '@/shared/people/user_name';

/** `progress` from 0 to 1, as the service counts it. */
export function getProjectStatus(progress: number | null | undefined) {
  if (!progress) return 'default';
  return progress === 1 ? 'completed' : 'in-progress';
}

interface ProjectListItemProps {
  id: Id;
  onPress: (projectId: Id) => void;
}

/** A project with its owner and how far its roadmap has come. */
export const ProjectListItem = memo(function ProjectListItem({ id, onPress }: ProjectListItemProps) {
  const color = useTheme()['text-hint-color'];
  const project = useProject(id);
  const { data: milestones } = useMilestones(id, false, true);
  const fetched = useSelector((state: RootState) => state.milestones.fetchInfo.project[id]);
  if (!project) return null;

  const { owner, progress, total_story_points, completed_story_points } = project;
  const status = getProjectStatus(progress);
  const count = milestones.length;
  const describeEnd = () => {
    if (count)
      return (
        <>
          {status === 'completed' ? 'Completed on' : 'Est Completion'}:{'\u00a0'}
          <DateTimeText format="date" style={{ color }}>
            {getMilestonesEnd(milestones)}
          </DateTimeText>
        </>
      );
    if (fetched?.error) return 'The milestones could not be loaded';
    return fetched?.fetched ? 'No milestones yet' : '…';
  };
  const icon = { size: 11, color };
  const metaItems: NonNullable<RichListItemProps['metaItems']>[number][] = [];
  if (owner)
    metaItems.push({
      id: 'owner',
      icon: <UserIcon {...icon} />,
      value: (
        <>
          Owner:{'\u00a0'}
          <UserName id={owner} />
        </>
      ),
    });
  metaItems.push({ id: 'completion', icon: <CalendarIcon {...icon} />, value: describeEnd() });
  if (total_story_points)
    metaItems.push({
      id: 'storyPoints',
      icon: <NumberIcon {...icon} />,
      value: `Story Points:\u00a0${completed_story_points ?? 0} of ${total_story_points}`,
    });
  if (count)
    metaItems.push({
      id: 'milestones',
      icon: <RoadmapIcon {...icon} />,
      value: `${count} milestone${count === 1 ? '' : 's'}`,
    });
  return (
    <RichListItem
      id={id}
      type={status}
      avatarProps={{
        text: project.initials,
        color: project.color,
        secondaryColor: project.secondary_color,
      }}
      title={project.name}
      progress={Math.round((progress ?? 0) * 100)}
      metaItems={metaItems}
      onPress={onPress}
    />
  );
});
