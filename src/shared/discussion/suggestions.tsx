import { useContext, useLayoutEffect, useMemo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { MentionSpecialSuggestion, MentionSuggestionType } from '@/core/enums';
import { useTheme, type Theme } from '@/core/theme';
import { ShownIdContext } from '@/navigation/shown_component';
import type { Id, LabelRecord, UserRecord } from '@/store/records';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { UserFaces } from '../people/avatars';
import { LabelIcon, NotificationIcon } from '@/ui/icon';
import { SPECIAL_MENTIONS } from '../mentions';
import type { MentionWords } from './mention_texts';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';

export const SUGGESTION_HEIGHT = 46;

export interface Suggestion {
  type: MentionSuggestionType;
  id: Id;
  text: string;
  record?: UserRecord | LabelRecord;
}

interface Sources {
  term: string;
  users: readonly UserRecord[];
  userLabels: readonly LabelRecord[];
  allowedSpecialSuggestions?: readonly string[];
}

const USUAL_SPECIAL: readonly string[] = [MentionSpecialSuggestion.everyone, MentionSpecialSuggestion.here];

/** Those whose name has the text in it, the earlier the better. */
function findByName<Item extends { name?: string | null; removed?: boolean }>(
  items: readonly Item[],
  wanted: string,
) {
  return items
    .map((item) => ({ item, place: item.removed ? -1 : (item.name ?? '').toLowerCase().indexOf(wanted) }))
    .filter(({ item, place }) => item.name && place >= 0)
    .sort((a, b) => a.place - b.place)
    .map(({ item }) => item);
}

export function findSuggestions({
  term,
  users,
  userLabels,
  allowedSpecialSuggestions = USUAL_SPECIAL,
}: Sources): Suggestion[] {
  const wanted = term.toLowerCase();
  return [
    ...SPECIAL_MENTIONS.filter(
      (word) => allowedSpecialSuggestions.includes(word) && word.startsWith(wanted),
    ).map((word) => ({ type: MentionSuggestionType.special, id: word, text: word })),
    ...findByName(userLabels, wanted).map((record) => ({
      type: MentionSuggestionType.label,
      id: record.id,
      text: record.name ?? '',
      record,
    })),
    ...findByName(users, wanted).map((record) => ({
      type: MentionSuggestionType.user,
      id: record.id,
      text: record.name ?? '',
      record,
    })),
  ];
}

/** What is inserted: of two people with one name, the chosen one's. */
export const getSuggestedName = ({ type, id, text }: Suggestion, { names }: MentionWords): string =>
  names.get(type === MentionSuggestionType.label ? `<~${id}>` : `<@${id}>`) ?? text;

interface SuggestionsProps extends Sources {
  maxHeight: number;
  /** hears how much of it they take, and 0 when they go */
  onHeight: (height: number) => void;
  onSelect: (suggestion: Suggestion) => void;
  /** the system's Back, or Escape */
  onClose: () => void;
}

/** Whom or what the mention that is being typed may mean. */
export function Suggestions({ maxHeight, onHeight, onSelect, onClose, ...sources }: SuggestionsProps) {
  const styles = useStyled(makeStyles);
  const { term, users, userLabels, allowedSpecialSuggestions } = sources;
  const items = useMemo(
    () => findSuggestions({ term, users, userLabels, allowedSpecialSuggestions }),
    [term, users, userLabels, allowedSpecialSuggestions],
  );
  const height = Math.min(items.length * SUGGESTION_HEIGHT, maxHeight);
  useLayoutEffect(() => {
    onHeight(height);
    return () => onHeight(0);
  }, [height, onHeight]);
  const screenId = useContext(ShownIdContext);
  useOnBack(items.length ? screenId : undefined, () => {
    onClose();
    return true;
  });
  if (!items.length) return null;
  return (
    <View role="list" aria-label="Mention" style={[styles.panel, { height }]}>
      <FlatList
        data={items}
        keyExtractor={({ type, id }) => `${type} ${id}`}
        getItemLayout={(_items, index) => ({
          index,
          length: SUGGESTION_HEIGHT,
          offset: SUGGESTION_HEIGHT * index,
        })}
        initialNumToRender={8}
        keyboardShouldPersistTaps="always"
        renderItem={({ item }) => (
          <View role="listitem">
            <SuggestionRow item={item} users={users} onPress={onSelect} />
          </View>
        )}
      />
    </View>
  );
}

interface SuggestionRowProps {
  item: Suggestion;
  users: readonly UserRecord[];
  onPress: (item: Suggestion) => void;
}

function SuggestionRow({ item, users, onPress }: SuggestionRowProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const { t } = useTranslation('chat');
  const looks: Record<MentionSuggestionType, () => [icon: ReactNode, text: string, more?: ReactNode]> = {
    special: () => [
      <NotificationIcon key="icon" size={18} color={theme['text-hint-color']} />,
      `@${item.text}`,
      <Text key="more" numberOfLines={1} style={styles.description}>
        {t(`mention.${item.id}.description`)}
      </Text>,
    ],
    label: () => [
      <LabelIcon key="icon" size={18} color={theme['text-hint-color']} />,
      item.text,
      <UserFaces
        key="more"
        size={24}
        maxUsersCount={4}
        users={users.filter(({ labels }) => labels?.includes(item.id))}
      />,
    ],
    user: () => [<AvatarBase key="icon" size={24} {...getFace(item.record as UserRecord)} />, item.text],
  };
  const [icon, text, more] = looks[item.type]();
  return (
    <Pressable
      role="button"
      aria-label={text}
      onPress={() => onPress(item)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.icon}>{icon}</View>
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
      {more}
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    panel: {
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    row: {
      height: SUGGESTION_HEIGHT,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 12,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-4'],
    },
    pressed: { backgroundColor: theme['background-basic-color-3'] },
    icon: { width: 36, alignItems: 'center' },
    text: { flexShrink: 1, fontSize: 15, color: theme['text-basic-color'] },
    description: { flex: 1, fontSize: 13, color: theme['text-hint-color'] },
  });
