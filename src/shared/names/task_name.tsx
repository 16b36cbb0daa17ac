import { TaskContainer } from '@/domain/containers';
import { ShownName, type NameProps } from '@/domain/names';

/** A task's name by its id; nothing while it loads and for a removed task. */
export const TaskName = (props: NameProps) => (
  <TaskContainer id={props.id}>{({ name }) => <ShownName {...props}>{name}</ShownName>}</TaskContainer>
);
