import { MilestoneContainer } from '@/domain/containers';
import { ShownName, type NameProps } from '@/domain/names';
import { TaskGroupName } from './task_group_name';

/** A milestone's name by its id, or that of the task list that it stands for; nothing while it loads. */
export const MilestoneName = (props: NameProps) => (
  <MilestoneContainer id={props.id}>
    {({ name, task_group, removed }) =>
      task_group && !removed ? (
        <TaskGroupName {...props} id={task_group} />
      ) : (
        <ShownName {...props}>{removed ? '(Removed Milestone)' : name}</ShownName>
      )
    }
  </MilestoneContainer>
);
