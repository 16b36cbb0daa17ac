import type { ComponentType } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import {
  BoldIcon,
  CommentsIcon,
  HeadingOneIcon,
  HeadingThreeIcon,
  HeadingTwoIcon,
  ItalicIcon,
  LineSeparatorIcon,
  ListIcon,
  OrderedListIcon,
  QuoteIcon,
  StrikethroughIcon,
  TableIcon,
  TaskIcon,
  UnderlineIcon,
} from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { keepFocus } from '@/ui/keep_focus';
import { useStyled } from '@/ui/use_styled';

type Attributes = Record<string, unknown>;

interface DocToolbarItem {
  key: string;
  /** the editor's word for it, or "divider" */
  action: string;
  label?: string;
  Icon?: ComponentType<{ size?: number; color?: string }>;
  /** whether the text at the caret has it already */
  isActive?: (attributes: Attributes, lineAttributes: Attributes) => boolean;
}

const isHeading = (level: string) => (_text: Attributes, line: Attributes) => line.heading === level;
const isList = (type: string) => (_text: Attributes, line: Attributes) => line.lt === type;
const has = (name: string) => (text: Attributes) => text[name] === true;

const ITEMS: readonly DocToolbarItem[] = [
  { key: 'h1', action: 'heading-one', label: 'Heading 1', Icon: HeadingOneIcon, isActive: isHeading('h1') },
  { key: 'h2', action: 'heading-two', label: 'Heading 2', Icon: HeadingTwoIcon, isActive: isHeading('h2') },
  {
    key: 'h3',
    action: 'heading-three',
    label: 'Heading 3',
    Icon: HeadingThreeIcon,
    isActive: isHeading('h3'),
  },
  { key: 'lineSeparator', action: 'line-separator', label: 'Line', Icon: LineSeparatorIcon },
  { key: 'divider1', action: 'divider' },
  { key: 'bold', action: 'bold', label: 'Bold', Icon: BoldIcon, isActive: has('b') },
  { key: 'italic', action: 'italic', label: 'Italic', Icon: ItalicIcon, isActive: has('i') },
  { key: 'underline', action: 'underline', label: 'Underline', Icon: UnderlineIcon, isActive: has('u') },
  {
    key: 'strikethrough',
    action: 'strikethrough',
    label: 'Strikethrough',
    Icon: StrikethroughIcon,
    isActive: has('s'),
  },
  { key: 'divider2', action: 'divider' },
  { key: 'table', action: 'table', label: 'Table', Icon: TableIcon },
  {
    key: 'unorderedList',
    action: 'unordered-list',
    label: 'Bulleted list',
    Icon: ListIcon,
    isActive: isList('u'),
  },
  {
    key: 'orderedList',
    action: 'ordered-list',
    label: 'Numbered list',
    Icon: OrderedListIcon,
    isActive: isList('o'),
  },
  { key: 'blockQuote', action: 'block-quote', label: 'Quote', Icon: QuoteIcon },
  { key: 'todo', action: 'checklist-item', label: 'To-do', Icon: TaskIcon, isActive: isList('t') },
  { key: 'divider3', action: 'divider' },
  { key: 'comment', action: 'comment', label: 'Comment', Icon: CommentsIcon },
];

interface DocToolbarProps {
  visible: boolean;
  onAction: (message: { type: 'action'; action: string }) => void;
  /** of the text at the caret */
  currentAttributes: Attributes;
  /** of its line */
  currentLineAttributes: Attributes;
}

/** What the selected text can be made. */
export function DocToolbar({ visible, onAction, currentAttributes, currentLineAttributes }: DocToolbarProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  if (!visible) return null;
  return (
    <View {...keepFocus} role="toolbar" aria-label="Format" style={styles.bar}>
      <ScrollView horizontal keyboardShouldPersistTaps="always" showsHorizontalScrollIndicator={false}>
        {ITEMS.map(({ key, action, label = '', Icon, isActive }) => {
          if (!Icon) return <View key={key} style={styles.divider} />;
          const isOn = isActive?.(currentAttributes, currentLineAttributes);
          return (
            <IconButton
              key={key}
              label={label}
              accessibilityState={isOn ? { selected: true } : undefined}
              aria-pressed={isActive && !!isOn}
              onPress={() => onAction({ type: 'action', action })}
              style={isOn && styles.active}
            >
              <Icon size={20} color={isOn ? theme['text-primary-color'] : undefined} />
            </IconButton>
          );
        })}
      </ScrollView>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bar: {
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    divider: {
      width: StyleSheet.hairlineWidth,
      marginVertical: 12,
      marginHorizontal: 4,
      backgroundColor: theme['border-basic-color-5'],
    },
    active: { borderRadius: 8, backgroundColor: theme['background-basic-color-3'] },
  });
