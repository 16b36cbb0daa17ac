import { useEffect, useRef, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { offLimits } from '@/navigation/off_limits';
import { SIDEBAR_ELEMENT } from '@/navigation/screens';
import { ThemeConstants } from '@/core/theme';
import { host } from '@/navigation';
import type { Id } from '@/store/records';
import { SidebarChats } from './chats_page';
import { FavoritesNav } from './favorites';
import { SidebarSwiperNav } from './header';
import type { NavigateToPath } from './navigate';
import { SidebarSubteams } from './projects_page';
import { SidebarTopActions } from './top_actions';

interface FrontSideProps {
  navigateToPath: NavigateToPath;
  onProjectPress: (projectId: Id) => void;
}

export function FrontSide({ navigateToPath, onProjectPress }: FrontSideProps) {
  const { bottom } = useSafeAreaInsets();
  useWindowDimensions();
  const { sidebarWidth: width } = ThemeConstants.base();
  const [currentPage, setCurrentPage] = useState(0);
  const outer = useRef<ScrollView>(null);
  const pager = useRef<ScrollView>(null);
  const pagerTop = useRef(0);
  /** the page that the pager is moving to by itself */
  const goal = useRef<number>(undefined);

  // The fields of the pages stand at their top.
  useEffect(() => {
    const subscription = Keyboard.addListener('keyboardDidShow', () => {
      if (host.isShown(SIDEBAR_ELEMENT)) outer.current?.scrollTo({ y: pagerTop.current });
    });
    return () => subscription.remove();
  }, []);

  const pages = [
    <SidebarSubteams key="projects" onProjectPress={onProjectPress} />,
    <SidebarChats key="chats" />,
  ];
  return (
    <ScrollView
      ref={outer}
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[styles.content, { paddingBottom: bottom + 16 }]}
    >
      <SidebarTopActions navigateToPath={navigateToPath} />
      <FavoritesNav />
      <SidebarSwiperNav
        currentPage={currentPage}
        swipeToPage={(page) => {
          // At once: a key that is pressed during the move would lead back into the page that leaves.
          setCurrentPage(page);
          goal.current = page;
          pager.current?.scrollTo({ x: page * width });
        }}
      />
      <View style={styles.content} onLayout={({ nativeEvent }) => (pagerTop.current = nativeEvent.layout.y)}>
        <ScrollView
          ref={pager}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={16}
          onTouchStart={() => (goal.current = undefined)}
          onScroll={({ nativeEvent }) => {
            const page = Math.round(nativeEvent.contentOffset.x / width);
            if (goal.current !== undefined && page !== goal.current) return;
            goal.current = undefined;
            setCurrentPage(page);
          }}
          style={styles.content}
        >
          {pages.map((page, index) => (
            // The pager is as high as the page that is shown.
            <View
              key={page.key}
              {...offLimits(index !== currentPage)}
              style={[{ width }, index !== currentPage && styles.aside]}
            >
              {page}
            </View>
          ))}
        </ScrollView>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1 }, aside: { height: 0 } });
