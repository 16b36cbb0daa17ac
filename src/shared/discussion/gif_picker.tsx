import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { fetchTrendingGifs, searchGifs } from '@/api/gifs';
import type { Theme } from '@/core/theme';
import { debounce } from '@/core/utils';
import { sizeGif, writeGifAddress, type GifChoice } from '@/domain/messages/gif_address';
import { Failed } from '@/ui/failed';
import { useNarrowWidth } from '@/ui/narrow';
import { NoEntries } from '@/ui/no_entries';
import { SearchInput } from '@/ui/search_input';
import type { SheetHandle } from '@/ui/sheet';
import { SheetOverlay } from '@/ui/sheet_overlay';
import { useStyled } from '@/ui/use_styled';
import { Attribution, GifImage } from './gif_image';

const SEARCH_AFTER_MS = 300;
const GAP = 4;
/** The sides of the sheet and the gap between its columns. */
const BESIDE = 28;

type Found = readonly GifChoice[] | 'failed';

function useGifs(columnWidth: number) {
  // A new object is a new question, also with the same words.
  const [wanted, setWanted] = useState({ words: '' });
  const [answer, setAnswer] = useState<{ to: typeof wanted; found: Found }>();
  useEffect(() => {
    let isLatest = true;
    const tell = (found: Found) => isLatest && setAnswer({ to: wanted, found });
    (wanted.words ? searchGifs(wanted.words) : fetchTrendingGifs()).then(
      (gifs) => tell(gifs.map((gif) => sizeGif(gif, columnWidth))),
      () => tell('failed'),
    );
    return () => {
      isLatest = false;
    };
  }, [wanted, columnWidth]);
  const [search] = useState(() => debounce((words: string) => setWanted({ words }), SEARCH_AFTER_MS));
  return {
    /** nothing while they are on their way */
    found: answer?.to === wanted ? answer.found : undefined,
    search,
    tryAgain: () => setWanted({ ...wanted }),
  };
}

/** Each GIF goes into the column that is shorter so far. */
function fillColumns(gifs: readonly GifChoice[]): [GifChoice[], GifChoice[]] {
  const columns: [GifChoice[], GifChoice[]] = [[], []];
  const heights = [0, 0];
  for (const gif of gifs) {
    const index = heights[0]! <= heights[1]! ? 0 : 1;
    columns[index].push(gif);
    heights[index]! += gif.smallheight + GAP;
  }
  return columns;
}

interface GifPickerProps {
  /** gets the address of the chosen GIF, with its sizes */
  onSelect: (url: string) => void;
  onClose: () => void;
}

export function GifPicker({ onSelect, onClose }: GifPickerProps) {
  const styles = useStyled(makeStyles);
  const width = useNarrowWidth();
  const sheet = useRef<SheetHandle>(null);
  const [term, setTerm] = useState('');
  const { found, search, tryAgain } = useGifs((width - BESIDE) / 2);

  const choose = (gif: GifChoice) => {
    sheet.current?.close();
    onSelect(writeGifAddress(gif));
  };
  const drawFound = () => {
    if (!found)
      return (
        <View role="progressbar" aria-label="Loading" style={styles.busy}>
          <ActivityIndicator />
        </View>
      );
    if (found === 'failed') return <Failed text="The GIFs could not be loaded." tryAgain={tryAgain} />;
    if (!found.length) return <NoEntries regularFontSize text="No GIF fits these words." />;
    return (
      <ScrollView
        style={styles.grid}
        contentContainerStyle={styles.columns}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="always"
      >
        {fillColumns(found).map((column, index) => (
          <View key={index} style={styles.column}>
            {column.map((gif) => (
              <GifImage
                key={gif.url}
                url={gif.url}
                width={gif.smallwidth}
                height={gif.smallheight}
                label="Send this GIF"
                onPress={() => choose(gif)}
              />
            ))}
          </View>
        ))}
      </ScrollView>
    );
  };
  return (
    <SheetOverlay ref={sheet} title="Send a GIF" onClosed={onClose}>
      <View style={styles.search}>
        <SearchInput
          value={term}
          placeholder="Search GIFs"
          onChangeText={(text) => {
            setTerm(text);
            if (text !== term) search(text);
          }}
        />
      </View>
      <View style={styles.found}>
        {drawFound()}
        <Attribution>GIPHY</Attribution>
      </View>
    </SheetOverlay>
  );
}

const makeStyles = (_theme: Theme) =>
  StyleSheet.create({
    search: { paddingHorizontal: 12, paddingBottom: 8 },
    found: { minHeight: 240, justifyContent: 'center' },
    busy: { padding: 40, alignItems: 'center' },
    grid: { height: 500, maxHeight: '100%' },
    columns: { flexDirection: 'row', gap: GAP, paddingHorizontal: 12 },
    column: { flex: 1, gap: GAP, alignItems: 'center' },
  });
