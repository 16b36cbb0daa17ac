import { DiscussionContainer } from '@/domain/containers';
import { type NameProps, ShownName } from '@/domain/names';

/** A chat's name by its id; nothing while it loads, and for a chat that goes by its members. */
export const DiscussionName = (props: NameProps) => (
  <DiscussionContainer id={props.id}>
    {({ name }) => <ShownName {...props}>{name}</ShownName>}
  </DiscussionContainer>
);
