import type { ComponentProps } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { DocContainer, EmbedContainer, FileContainer } from '@/domain/containers';

// Names by id. They are bare text for the caller's text element, and nothing until the record is there.

type RecordId = ComponentProps<typeof DocContainer>['id'];

interface NameProps {
  id: RecordId;
  /** gives the name a text element of its own, with the style and the number of lines */
  wrap?: boolean;
  textStyle?: StyleProp<TextStyle>;
  numberOfLines?: number;
}

const draw = (name: string | null | undefined, { wrap, textStyle, numberOfLines }: NameProps) =>
  wrap ? (
    <Text style={textStyle} numberOfLines={numberOfLines}>
      {name}
    </Text>
  ) : (
    name
  );

export const DocName = (props: NameProps) => (
  <DocContainer id={props.id}>{({ name }) => draw(name, props)}</DocContainer>
);

export const FileName = (props: NameProps) => (
  <FileContainer id={props.id}>{({ name }) => draw(name, props)}</FileContainer>
);

export const EmbedName = ({ id }: { id: RecordId }) => (
  <EmbedContainer id={id}>{({ title }) => title}</EmbedContainer>
);
