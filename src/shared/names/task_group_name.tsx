import { TaskGroupContainer } from '@/domain/containers';
import { ShownName, type NameProps } from '@/domain/names';

/** A task list's name by its id; nothing while it loads. */
export const TaskGroupName = (props: NameProps) => (
  <TaskGroupContainer id={props.id}>
    {({ name, removed }) => <ShownName {...props}>{removed ? '(Removed Task List)' : name}</ShownName>}
  </TaskGroupContainer>
);
