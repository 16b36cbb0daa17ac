import { Fragment, memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type PressableProps } from 'react-native';
import type { Theme } from '@/core/theme';
import type { Id } from '@/store/records';
import { Bubble } from '../count_bubble';
import { getLongPressKeys } from '../long_press_keys';
import { TouchMargin } from '../touch_margin';
import { useStyled } from '../use_styled';
import type { ListAction } from './swipe_row';

/** An entry of the line under a row's text. */
export interface ListMetaItem {
  text?: string | null;
  icon?: ReactNode;
  /** stands after the text */
  component?: ReactNode;
  /** begins a new line */
  newLine?: boolean;
  /** what a tap does, where the text doesn't tell */
  label?: string;
  /** called with the row's id */
  onPress?: (id: Id) => void;
}

export interface ListItemProps {
  id: Id;
  text?: string | null;
  icon?: ReactNode;
  meta?: readonly ListMetaItem[];
  /** a fixed word at the row's end */
  footerText?: string;
  /** shows at the row's end whether it is selected */
  selectable?: boolean;
  selected?: boolean;
  selectText?: string;
  selectedText?: string;
  /** draws the text of a selected row in the accent colour */
  coloredValue?: boolean;
  withMetaDividers?: boolean;
  notificationsCount?: number;
  /** what dragging the row aside offers: a screen reader, which can't drag, lists them */
  actions?: readonly ListAction[];
  onRowPress?: (id: Id) => void;
  onRowLongPress?: (id: Id) => void;
}

const NO_META: readonly ListMetaItem[] = [];

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      minHeight: 52,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      paddingHorizontal: 16,
      paddingVertical: 10,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    main: { flex: 1, minWidth: 0, pointerEvents: 'box-none' },
    still: { pointerEvents: 'none' },
    // As wide as it is: what is written from the right would stand far from its icon.
    text: { alignSelf: 'flex-start', fontSize: 16, lineHeight: 20, color: theme['text-basic-color'] },
    accent: { color: theme['text-primary-color'] },
    meta: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      marginTop: 3,
      pointerEvents: 'box-none',
    },
    newLine: { width: '100%', height: 0 },
    metaItem: { maxWidth: '100%', minHeight: 20, flexDirection: 'row', alignItems: 'center', gap: 5 },
    metaText: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: theme['text-hint-color'] },
    dot: {
      width: 4,
      height: 4,
      marginHorizontal: 5,
      borderRadius: 2,
      backgroundColor: theme['text-hint-color'],
    },
    footer: { fontSize: 14, color: theme['text-hint-color'] },
  });

/** The standard row of a `List`: text, icon, a line of facts, and what a press does or has done. */
export const ListItem = memo(function ListItem({
  id,
  text,
  icon,
  meta = NO_META,
  footerText,
  selectable,
  selected = false,
  selectText = 'Select',
  selectedText = 'Selected',
  coloredValue,
  withMetaDividers = true,
  notificationsCount = 0,
  actions,
  onRowPress,
  onRowLongPress,
}: ListItemProps) {
  const styles = useStyled(makeStyles);
  const showMenu = onRowLongPress && (() => onRowLongPress(id));
  const button: PressableProps = {
    role: selectable ? 'checkbox' : 'button',
    'aria-checked': selectable ? selected : undefined,
    onPress: () => onRowPress?.(id),
    onLongPress: showMenu,
    ...getLongPressKeys(showMenu),
    accessibilityActions: actions?.map((action) => ({ name: action.text, label: action.text })),
    onAccessibilityAction: ({ nativeEvent: { actionName } }) =>
      actions?.find((action) => action.text === actionName)?.onPress?.(id),
  };
  const content = (
    <>
      {icon && <View style={styles.still}>{icon}</View>}
      <View style={styles.main}>
        <View style={styles.still}>
          <Text numberOfLines={2} style={[styles.text, selected && coloredValue && styles.accent]}>
            {text}
          </Text>
        </View>
        {meta.length > 0 && (
          <View style={styles.meta}>
            {meta.map(({ newLine, onPress, label, ...entry }, index) => {
              const next = meta[index + 1];
              return (
                <Fragment key={index}>
                  {newLine && <View style={styles.newLine} />}
                  {onPress ? (
                    <Pressable
                      role="button"
                      aria-label={label}
                      onPress={() => onPress(id)}
                      style={styles.metaItem}
                    >
                      <TouchMargin size={8} high={12} />
                      <MetaContent {...entry} />
                    </Pressable>
                  ) : (
                    <View style={[styles.metaItem, styles.still]}>
                      <MetaContent {...entry} />
                    </View>
                  )}
                  {withMetaDividers && next && !next.newLine && <View style={styles.dot} />}
                </Fragment>
              );
            })}
          </View>
        )}
      </View>
      {footerText ? <Text style={styles.footer}>{footerText}</Text> : null}
      {selectable && (
        <Text style={[styles.footer, selected && styles.accent]}>{selected ? selectedText : selectText}</Text>
      )}
      <Bubble count={notificationsCount} />
    </>
  );
  // No button may hold another one: beneath facts that can be pressed, the row's own lies on its whole ground.
  return meta.some(({ onPress }) => onPress) ? (
    <View style={styles.row}>
      <Pressable {...button} aria-label={text ?? undefined} style={StyleSheet.absoluteFill} />
      {content}
    </View>
  ) : (
    <Pressable {...button} style={styles.row}>
      {content}
    </Pressable>
  );
});

function MetaContent({ icon, text, component }: ListMetaItem) {
  const styles = useStyled(makeStyles);
  return (
    <>
      {icon}
      {text ? <Text style={styles.metaText}>{text}</Text> : null}
      {component}
    </>
  );
}
