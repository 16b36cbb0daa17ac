import type { EmojiMartData } from '@emoji-mart/data';
import { useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { host } from '@/navigation';
import { genericModal } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import { useEmojiData } from './emoji_data';
import { Failed } from './failed';
import { ListItemPlaceholder } from './list';
import { useNarrowWidth } from './narrow';
import { NoEntries } from './no_entries';
import { SearchInput } from '@/ui/search_input';
import { useStyled } from './use_styled';
import { VirtualList } from './virtual_list';

const CELL = 46;

const TITLES: Record<string, string> = {
  people: 'Faces and people',
  nature: 'Animals and nature',
  foods: 'Food and drink',
  activity: 'Activities',
  places: 'Travel and places',
  objects: 'Objects',
  symbols: 'Symbols',
  flags: 'Flags',
};

type Row = string | readonly string[];

const getRowKey = (row: Row) => (typeof row === 'string' ? row : row[0]!);

const cut = (ids: readonly string[], size: number) =>
  Array.from({ length: Math.ceil(ids.length / size) }, (_, row) => ids.slice(row * size, (row + 1) * size));

/** Rows of emoji under their titles; with a search text only those that go by it. */
function makeRows({ categories, emojis }: EmojiMartData, term: string, columns: number): Row[] {
  const wanted = term.trim().toLowerCase();
  if (!wanted) return categories.flatMap(({ id, emojis: ids }) => [TITLES[id] ?? id, ...cut(ids, columns)]);
  const fits = ({ id, name, keywords = [] }: (typeof emojis)[string]) =>
    [id, name.toLowerCase(), ...keywords].some((word) => word.includes(wanted));
  return cut(
    Object.values(emojis)
      .filter(fits)
      .map(({ id }) => id),
    columns,
  );
}

interface EmojiPickerProps {
  /** gets the name of the chosen emoji between colons, such as ":wave:" */
  onPick: (colons: string) => void;
}

function EmojiPicker({ onPick }: EmojiPickerProps) {
  const { data, isError, refetch } = useEmojiData();
  if (isError) return <Failed text="The emoji could not be loaded." tryAgain={() => void refetch()} />;
  return data ? <Emojis data={data} onPick={onPick} /> : <ListItemPlaceholder count={8} />;
}

function Emojis({ data, onPick }: EmojiPickerProps & { data: EmojiMartData }) {
  const styles = useStyled(makeStyles);
  const width = useNarrowWidth();
  const [term, setTerm] = useState('');
  const columns = Math.floor((width - 16) / CELL);
  const rows = useMemo(() => makeRows(data, term, columns), [data, term, columns]);
  const { emojis } = data;
  return (
    <View style={styles.picker}>
      <View style={styles.search}>
        <SearchInput value={term} placeholder="Search emoji" onChangeText={setTerm} />
      </View>
      {rows.length ? (
        <VirtualList
          data={rows}
          keyExtractor={getRowKey}
          getItemType={(row) => typeof row}
          renderItem={({ item }) =>
            typeof item === 'string' ? (
              <Text role="heading" aria-level={2} style={styles.title}>
                {item}
              </Text>
            ) : (
              <View style={styles.row}>
                {item.map((id) => (
                  <Pressable
                    key={id}
                    role="button"
                    aria-label={emojis[id]?.name}
                    onPress={() => onPick(`:${id}:`)}
                    style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
                  >
                    <Text allowFontScaling={false} style={styles.emoji}>
                      {emojis[id]?.skins[0]?.native}
                    </Text>
                  </Pressable>
                ))}
              </View>
            )
          }
        />
      ) : (
        <NoEntries regularFontSize text="No emoji goes by this word." />
      )}
    </View>
  );
}

/** Shows all emoji in a modal, which closes with the choice. */
export function pickEmoji(title: string, onPick: (colons: string) => void): void {
  let chosen = false;
  const pick = (colons: string) => {
    if (chosen) return;
    chosen = true;
    onPick(colons);
    void shown.then(dismissModal);
  };
  const shown = host.showModal(genericModal({ title, children: <EmojiPicker onPick={pick} /> }));
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    picker: { flex: 1 },
    search: { paddingHorizontal: 16, paddingVertical: 8 },
    title: {
      paddingHorizontal: 16,
      paddingTop: 12,
      paddingBottom: 4,
      fontSize: 13,
      fontWeight: '500',
      color: theme['text-hint-color'],
    },
    row: { flexDirection: 'row', paddingHorizontal: 8 },
    cell: { width: CELL, height: CELL, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
    pressed: { backgroundColor: theme['background-basic-color-3'] },
    emoji: { fontSize: 26, lineHeight: 32, color: theme['text-basic-color'] },
  });
