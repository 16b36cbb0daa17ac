import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import type { Id } from '@/store/records';
import type { AvatarBaseProps } from './avatars';
import { useStyled } from './use_styled';

export interface RichListItemProps {
  id: Id;
  avatarProps?: AvatarBaseProps;
  /** "in-progress", "completed" and "overdue" have a colour of their own */
  type?: string;
  title?: string;
  /** percent */
  progress?: number;
  metaItems?: readonly { id: string; icon?: ReactNode; value: ReactNode }[];
  onPress?: (id: Id) => void;
}

/** TODO: its colours and progress. A milestone or a project as a card. */
export function RichListItem({ id, title, metaItems = [], onPress }: RichListItemProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable role="button" disabled={!onPress} onPress={() => onPress?.(id)} style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      {metaItems.map((item) => (
        <View key={item.id} style={styles.line}>
          {item.icon}
          <Text style={styles.meta}>{item.value}</Text>
        </View>
      ))}
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    card: {
      gap: 4,
      padding: 12,
      borderLeftWidth: 4,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    title: { fontSize: 16, fontWeight: '600', color: theme['text-basic-color'] },
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    meta: { flexShrink: 1, fontSize: 13, color: theme['text-hint-color'] },
  });
