import { memo, type ReactElement, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import type { Id } from '@/store/records';
import { AvatarBase } from '@/shared/people/avatars';
import { BackIcon, RightIcon } from '@/ui/icon';
import { List } from '@/ui/list';
import { SearchInput } from '@/ui/search_input';
import { useStyled } from '@/ui/use_styled';

// What the pages are made of on which the user looks for a place to share into.

export interface BrowserItemProps {
  id: Id;
  name?: string;
  /** in place of a face made of the next four */
  avatar?: ReactElement;
  avatarText?: string | null;
  avatarImage?: string | null;
  avatarColor?: string | null;
  avatarSecondaryColor?: string | null;
  /** leads to a further page; otherwise a tap chooses the item */
  hasInner?: boolean;
  onSelect: (id: Id) => void;
}

export const BrowserItem = memo(function BrowserItem({
  id,
  name,
  avatar,
  avatarText,
  avatarImage,
  avatarColor,
  avatarSecondaryColor,
  hasInner,
  onSelect,
}: BrowserItemProps) {
  const { t } = useTranslation('common');
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      onPress={() => onSelect(id)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {avatar}
      {!avatar && (avatarText || avatarImage) && (
        <View aria-hidden>
          <AvatarBase
            image={avatarImage}
            text={avatarText}
            color={avatarColor}
            secondaryColor={avatarSecondaryColor}
          />
        </View>
      )}
      <Text style={styles.name}>{name}</Text>
      {hasInner ? <RightIcon size={20} /> : <Text style={styles.select}>{t('Select')}</Text>}
    </Pressable>
  );
});

interface BrowserListProps<Item extends { id: Id }> {
  items: readonly Item[];
  loading?: boolean;
  /** what stands there when there is nothing */
  emptyText: string;
  renderItem: (item: Item) => ReactElement;
}

/** It may hold thousands of items, and draws those in sight. */
export function BrowserList<Item extends { id: Id }>({
  items,
  loading,
  emptyText,
  renderItem,
}: BrowserListProps<Item>) {
  const styles = useStyled(makeStyles);
  if (!items.length && !loading) return <Text style={styles.empty}>{emptyText}</Text>;
  return <List items={items} loading={loading} renderItem={({ item }) => renderItem(item)} />;
}

export function BrowserSearchField({ value, onChange }: { value: string; onChange: (text: string) => void }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.search}>
      <SearchInput value={value} onChangeText={onChange} placeholder="Search..." />
    </View>
  );
}

export function BrowserPage({ children }: { children: ReactNode }) {
  const styles = useStyled(makeStyles);
  return <View style={styles.page}>{children}</View>;
}

interface BrowserBackProps {
  icon: ReactElement;
  onPress: () => void;
  /** the title */
  children: string;
}

/** Names the page and leads back to the one before. */
export function BrowserBack({ icon, onPress, children }: BrowserBackProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      aria-label={`Back, ${children}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, styles.back, pressed && styles.pressed]}
    >
      <BackIcon size={20} />
      {icon}
      <Text style={[styles.name, styles.title]}>{children}</Text>
    </Pressable>
  );
}

/** A task's short number. */
export function TaskNiceIdSimple({ niceId }: { niceId?: string | null }) {
  const styles = useStyled(makeStyles);
  return <Text style={styles.niceId}>{niceId}</Text>;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: { flex: 1, minHeight: 0 },
    search: { paddingHorizontal: 16, paddingVertical: 8 },
    row: {
      minHeight: 52,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 8,
    },
    back: {
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    // As wide as its text: one that is written from the right would stand far from its face.
    name: {
      flexShrink: 1,
      minWidth: 0,
      marginRight: 'auto',
      fontSize: 16,
      color: theme['text-basic-color'],
    },
    title: { fontWeight: '600' },
    select: { fontSize: 14, fontWeight: '500', color: theme['text-primary-color'] },
    niceId: {
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderWidth: 1,
      borderRadius: 4,
      borderColor: theme['border-control-color'],
      fontSize: 12,
      fontWeight: '700',
      color: theme['text-hint-color'],
    },
    empty: { padding: 24, fontSize: 15, textAlign: 'center', color: theme['text-hint-color'] },
  });
