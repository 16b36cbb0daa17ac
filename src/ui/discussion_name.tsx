import { DiscussionContainer } from '@/domain/containers';
import { type NameProps, ShownName } from '@/domain/names';

/** TODO: who is in a chat without a name. */
export const DiscussionName = (props: NameProps) => (
  <DiscussionContainer id={props.id}>
    {({ name }) => <ShownName {...props}>{name}</ShownName>}
  </DiscussionContainer>
);
