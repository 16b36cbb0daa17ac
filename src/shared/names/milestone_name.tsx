import { MilestoneContainer } from '@/domain/containers';
import { useIsHidden } from '@/domain/hidden_resources';
import { ShownName, type NameProps } from '@/domain/names';
import { TaskGroupName } from './task_group_name';

/** A milestone's name by its id, or that of the task list that it stands for; nothing while it loads. */
export function MilestoneName(props: NameProps) {
  const isHidden = useIsHidden();
  return (
    <MilestoneContainer id={props.id}>
      {({ name, task_group, removed, ...milestone }) => {
        const isGone = removed || isHidden(milestone);
        return task_group && !isGone ? (
          <TaskGroupName {...props} id={task_group} />
        ) : (
          <ShownName {...props}>{isGone ? '(Removed Milestone)' : name}</ShownName>
        );
      }}
    </MilestoneContainer>
  );
}
