import type { ComponentProps } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { useTheme } from '@/core/theme';
import { DocContainer, EmbedContainer, FileContainer } from '@/domain/containers';

// Names by id. They are bare text for the caller's text element, and nothing until the record is there.

type RecordId = ComponentProps<typeof DocContainer>['id'];

export interface NameProps {
  id: RecordId;
  /** gives the name a text element of its own, with the style and the number of lines */
  wrap?: boolean;
  textStyle?: StyleProp<TextStyle>;
  numberOfLines?: number;
  maxFontSizeMultiplier?: number;
  role?: 'heading';
}

/** For further kinds of names: what their container's children draw. */
export function ShownName({
  children,
  wrap,
  textStyle,
  numberOfLines,
  maxFontSizeMultiplier,
  role,
}: Omit<NameProps, 'id'> & { children: string | null | undefined }) {
  const color = useTheme()['text-basic-color'];
  if (!wrap) return children;
  return (
    <Text
      role={role}
      style={[{ color }, textStyle]}
      numberOfLines={numberOfLines}
      maxFontSizeMultiplier={maxFontSizeMultiplier}
    >
      {children}
    </Text>
  );
}

export const DocName = (props: NameProps) => (
  <DocContainer id={props.id}>{({ name }) => <ShownName {...props}>{name}</ShownName>}</DocContainer>
);

export const FileName = (props: NameProps) => (
  <FileContainer id={props.id}>{({ name }) => <ShownName {...props}>{name}</ShownName>}</FileContainer>
);

export const EmbedName = ({ id }: { id: RecordId }) => (
  <EmbedContainer id={id}>{({ title }) => title}</EmbedContainer>
);
