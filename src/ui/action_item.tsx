import type { ReactNode } from 'react';
import {
  Pressable,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type StyleProp,
  type TextProps,
  type ViewStyle,
} from 'react-native';
import type { Theme } from '@/core/theme';
import { PlusButton } from './plus_button';
import { useStyled } from './use_styled';

interface ActionItemProps {
  icon?: ReactNode;
  title?: string;
  /** makes the whole row a button */
  onPress?: (() => void) | false;
  onLongPress?: () => void;
  /** adds a plus after the title */
  onPlusPress?: () => void;
  /** stands at the end of the row and takes its own touches, such as a button that clears the field */
  accessory?: ReactNode;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

// Wide enough for "Task dependency", so that all values of a screen begin at the same line.
const HEADER_WIDTH = 140;
/**
 * What a value needs beside the title, at least; more with larger text. The narrowest phones have as much beside a
 * button.
 */
const VALUE_WIDTH = 112;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 44,
      borderColor: theme['border-basic-color-5'],
    },
    main: {
      flex: 1,
      minWidth: 0,
      flexDirection: 'row',
      flexWrap: 'wrap', // with larger text the value may need a line of its own
      alignItems: 'center',
      alignContent: 'center',
      columnGap: 8,
      rowGap: 4,
      minHeight: 44,
      paddingHorizontal: 16,
      paddingVertical: 4,
    },
    beforeAccessory: { paddingRight: 0 },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    header: { minWidth: HEADER_WIDTH, maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 8 },
    title: { flexShrink: 1, fontSize: 14, color: theme['text-hint-color'] },
    body: {
      flexGrow: 1,
      flexShrink: 1,
      minWidth: 0,
      flexDirection: 'row',
      alignItems: 'center',
    },
    // A long address breaks, also in a browser.
    text: { flexShrink: 1, minWidth: 0, fontSize: 16, lineHeight: 20, color: theme['text-basic-color'] },
    prompt: { color: theme['text-primary-color'] },
  });

/** One field of a task: its name at the left, its value beside it. */
export function ActionItem({
  icon,
  title,
  onPress,
  onLongPress,
  onPlusPress,
  accessory,
  style,
  children,
}: ActionItemProps) {
  const styles = useStyled(makeStyles);
  const { fontScale } = useWindowDimensions();
  const content = (
    <>
      {(icon || title) && (
        <View style={styles.header}>
          {icon}
          {title ? <Text style={styles.title}>{title}</Text> : null}
          {onPlusPress && <PlusButton onPress={onPlusPress} />}
        </View>
      )}
      <View style={[styles.body, { flexBasis: VALUE_WIDTH * fontScale }]}>{children}</View>
    </>
  );
  const inner = [styles.main, !!accessory && styles.beforeAccessory];
  return (
    <View style={[styles.row, style]}>
      {onPress || onLongPress ? (
        <Pressable
          role={onPress ? 'button' : undefined}
          tabIndex={onPress ? 0 : -1}
          onPress={onPress || undefined}
          onLongPress={onLongPress}
          style={({ pressed }) => [inner, pressed && styles.pressed]}
        >
          {content}
        </Pressable>
      ) : (
        <View style={inner}>{content}</View>
      )}
      {accessory}
    </View>
  );
}

/** What a row says: a value, or with `prompt` an invitation to set one. */
export function RowText({ prompt, style, ...text }: TextProps & { prompt?: boolean }) {
  const styles = useStyled(makeStyles);
  return <Text {...text} style={[styles.text, prompt && styles.prompt, style]} />;
}
