import { ProjectContainer } from '@/domain/containers';
import { ShownName, type NameProps } from '@/domain/names';

/** A project's name by its id; nothing while it loads and for a removed project. */
export const ProjectName = (props: NameProps) => (
  <ProjectContainer id={props.id}>{({ name }) => <ShownName {...props}>{name}</ShownName>}</ProjectContainer>
);
