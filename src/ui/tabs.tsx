import {
  Children,
  isValidElement,
  useEffect,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
} from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View, type LayoutRectangle } from 'react-native';
import type { Theme } from '@/core/theme';
import { KeptPlaces } from './kept_places';
import { HiddenWhenCramped } from './keyboard_room';
import { useStable } from './use_stable';
import { useStyled } from './use_styled';

export interface TabsProps {
  initialIndex?: number;
  /** gives the bar this width at least, for long lists of tabs */
  barWidth?: number;
  onChange?: (index: number) => void;
  /** the pages; each has a `title`: a text, or an element that is drawn as it is */
  children?: ReactNode;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    scroller: { flexGrow: 0, flexShrink: 0 },
    bar: {
      flexDirection: 'row',
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    // Equal widths, as long as the titles leave them; larger ones scroll.
    tab: {
      flexGrow: 1,
      flexBasis: 'auto',
      minHeight: 44,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 8,
    },
    content: { minWidth: '100%' },
    // The first title stands in line with what is below.
    long: { paddingHorizontal: 8 },
    title: { fontSize: 15, fontWeight: '600', lineHeight: 24, color: theme['text-hint-color'] },
    selectedTitle: { color: theme['text-primary-color'] },
    mark: {
      position: 'absolute',
      left: 0,
      right: 0,
      bottom: 0,
      height: 2,
      backgroundColor: theme['text-primary-color'],
    },
  });

/** A bar of tabs over the chosen page. The other pages are not there, and keep nothing but their place. */
export function Tabs({ initialIndex = 0, barWidth, onChange, children }: TabsProps) {
  const styles = useStyled(makeStyles);
  const [selected, setSelected] = useState(initialIndex);
  const pages = Children.toArray(children).filter((page) => isValidElement(page)) as ReactElement<{
    title?: ReactNode;
  }>[];
  const { scroller, followWindow, followTab } = useTabInView(selected);
  const bar = (
    <View
      role="tablist"
      style={[styles.bar, barWidth ? [styles.long, { minWidth: barWidth }] : styles.content]}
    >
      {pages.map(({ key, props: { title } }, index) => (
        <Pressable
          key={key}
          role="tab"
          aria-selected={index === selected}
          onLayout={({ nativeEvent }) => followTab(index, nativeEvent.layout)}
          style={styles.tab}
          onPress={() => {
            setSelected(index);
            onChange?.(index);
          }}
        >
          {typeof title === 'string' ? (
            <Text style={[styles.title, index === selected && styles.selectedTitle]}>{title}</Text>
          ) : (
            title
          )}
          {index === selected && <View style={styles.mark} />}
        </Pressable>
      ))}
    </View>
  );
  return (
    <>
      <HiddenWhenCramped>
        <ScrollView
          ref={scroller}
          horizontal
          keyboardShouldPersistTaps="handled"
          onLayout={({ nativeEvent }) => followWindow(nativeEvent.layout)}
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.content}
          style={styles.scroller}
        >
          {bar}
        </ScrollView>
      </HiddenWhenCramped>
      <KeptPlaces page={String(selected)}>{pages[selected]}</KeptPlaces>
    </>
  );
}

/** Scrolls the bar when the chosen tab lies beyond its edge, also at the start. */
function useTabInView(selected: number) {
  const scroller = useRef<ScrollView>(null);
  const measured = useRef({ width: 0, tabs: [] as LayoutRectangle[] });
  const show = useStable(() => {
    const { width, tabs } = measured.current;
    const [tab, last] = [tabs[selected], tabs.at(-1)];
    if (!width || !tab || !last) return;
    const middle = tab.x + (tab.width - width) / 2;
    scroller.current?.scrollTo({ x: Math.max(0, Math.min(middle, last.x + last.width - width)) });
  });
  useEffect(() => show(), [selected, show]);
  return {
    scroller,
    followWindow({ width }: LayoutRectangle) {
      measured.current.width = width;
      show();
    },
    followTab(index: number, layout: LayoutRectangle) {
      measured.current.tabs[index] = layout;
      if (index === selected) show();
    },
  };
}
