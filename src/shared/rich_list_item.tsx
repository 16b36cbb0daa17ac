import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import type { Id } from '@/store/records';
import { AvatarBase, type AvatarBaseProps } from './people/avatars';
import { WarningIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

/** The colour of the card's edge, and faintly that of its progress. */
const STATUS_COLORS = {
  default: '#9da8bf',
  'in-progress': '#fab35c',
  completed: '#02bdad',
  overdue: '#ff4b4b',
};

const isStatus = (type: string): type is keyof typeof STATUS_COLORS => type in STATUS_COLORS;

export interface RichListItemProps {
  id: Id;
  avatarProps?: AvatarBaseProps;
  /** "in-progress", "completed" and "overdue" have a colour of their own */
  type?: string;
  /** a text, or an element that may stand within one */
  title?: ReactNode;
  /** percent */
  progress?: number;
  /** a line each; `value` is a text, or an element that may stand within one */
  metaItems?: readonly { id: string; icon?: ReactNode; value: ReactNode }[];
  onPress?: (id: Id) => void;
}

/** A milestone or a project as a card, with the room around it that a list of cards needs. */
export const RichListItem = memo(function RichListItem({
  id,
  avatarProps,
  type = 'default',
  title,
  progress,
  metaItems = [],
  onPress,
}: RichListItemProps) {
  const styles = useStyled(makeStyles);
  const color = STATUS_COLORS[isStatus(type) ? type : 'default'];
  const isOverdue = type === 'overdue';
  return (
    <Pressable
      role={onPress ? 'button' : undefined}
      disabled={!onPress}
      onPress={() => onPress?.(id)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={[styles.edge, { backgroundColor: color }]} />
      <View style={styles.head}>
        <View style={styles.name}>
          {avatarProps && <AvatarBase size={22} {...avatarProps} />}
          <Text style={styles.title}>{title}</Text>
        </View>
        {(progress !== undefined || isOverdue) && (
          <View style={[styles.tab, { backgroundColor: `${color}40` }]}>
            {isOverdue && (
              <View role="img" aria-label="Overdue">
                <WarningIcon size={14} />
              </View>
            )}
            {progress !== undefined && <Text style={styles.progress}>{`${progress}%`}</Text>}
          </View>
        )}
      </View>
      {metaItems.map((item) => (
        <View key={item.id} style={styles.line}>
          {item.icon}
          <Text style={styles.meta}>{item.value}</Text>
        </View>
      ))}
    </Pressable>
  );
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    card: {
      minHeight: 44,
      marginHorizontal: 16,
      marginVertical: 4,
      gap: 4,
      paddingLeft: 16,
      paddingBottom: 12,
      overflow: 'hidden',
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-card-color'],
    },
    pressed: { opacity: 0.6 },
    edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
    head: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
    name: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'flex-start',
      gap: 8,
      paddingTop: 12,
      paddingBottom: 4,
    },
    title: {
      flexShrink: 1,
      minWidth: 0,
      fontSize: 16,
      lineHeight: 22,
      fontWeight: '600',
      color: theme['text-basic-color'],
    },
    tab: {
      minWidth: 48,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 4,
      paddingHorizontal: 8,
      paddingVertical: 4,
      borderBottomLeftRadius: 8,
    },
    progress: { fontSize: 12, lineHeight: 16, fontWeight: '600', color: theme['text-basic-color'] },
    line: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 16 },
    meta: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: theme['text-hint-color'] },
  });
