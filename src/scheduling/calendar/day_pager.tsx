import { memo, useRef, useState } from 'react';
import {
  StyleSheet,
  View,
  VirtualizedList,
  type ViewProps,
  type ViewStyle,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import { offLimits } from '@/navigation/off_limits';
import { Day } from './day';
import type { FetchProgress } from './fetchers';
import type { CalendarItem } from './items';

/** Some years to either side of the day that was jumped to. */
const REACH = 2000;

interface DayPagerProps {
  /** of each day; for another one, build the pager anew */
  width: number;
  /** the day on screen; to jump to another one, build the pager anew */
  selected: number;
  items: readonly CalendarItem[];
  progress: FetchProgress;
  onDayChange: (day: number) => void;
}

/** Days to swipe through. */
export const DayPager = memo(function DayPager({
  width,
  selected,
  items,
  progress,
  onDayChange,
}: DayPagerProps) {
  const [start] = useState(selected);
  const shown = useRef(start);
  const first = start - REACH;
  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const day = first + Math.round(nativeEvent.contentOffset.x / width);
    // In browsers a pager that has just gone reports once more, as if it stood at its beginning.
    if (day === first || day === shown.current) return;
    shown.current = day;
    onDayChange(day);
  };
  return (
    <VirtualizedList<number>
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      getItemCount={() => 2 * REACH + 1}
      getItem={(_data, index) => first + index}
      keyExtractor={String}
      getItemLayout={(_data, index) => ({ index, length: width, offset: width * index })}
      initialScrollIndex={REACH}
      initialNumToRender={1}
      maxToRenderPerBatch={1}
      windowSize={3}
      scrollEventThrottle={32}
      onScroll={follow}
      CellRendererComponent={Page}
      renderItem={({ item }) => (
        // Screen readers would go on into the days beside it.
        <View {...offLimits(item !== selected)} style={styles.day}>
          <Day day={item} items={items} width={width} progress={progress} />
        </View>
      )}
    />
  );
});

/** In browsers the list's own cells grow with their content, and a quick swipe passes over several. */
const Page = ({ style, ...page }: ViewProps) => <View {...page} style={[style, styles.page]} />;

const styles = StyleSheet.create({
  page: { height: '100%', scrollSnapAlign: 'start', scrollSnapStop: 'always' } as ViewStyle,
  day: { flex: 1 },
});
