import {
  useCallback,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react';
import {
  Keyboard,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type ScrollViewProps,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { offLimits } from '@/navigation/off_limits';
import { SIDEBAR_ELEMENT } from '@/navigation/screens';
import { ThemeConstants } from '@/core/theme';
import { host } from '@/navigation';
import type { Id } from '@/store/records';
import { useStable } from '@/ui/use_stable';
import { useFlashListContext, type RenderScroller } from '@/ui/virtual_list';
import { SidebarChats } from './chats_page';
import { FavoritesNav } from './favorites';
import { SidebarSwiperNav } from './header';
import type { NavigateToPath } from './navigate';
import { SidebarSubteams } from './projects_page';
import { SearchingContext } from './search';
import { SidebarTopActions } from './top_actions';

interface FrontSideProps {
  navigateToPath: NavigateToPath;
  onProjectPress: (projectId: Id) => void;
}

/** All of it scrolls as one list, which draws only the projects near the window. */
export function FrontSide({ navigateToPath, onProjectPress }: FrontSideProps) {
  const renderScroller = useCallback<RenderScroller>(
    (props) => <Scroller {...props} navigateToPath={navigateToPath} />,
    [navigateToPath],
  );
  return <SidebarSubteams onProjectPress={onProjectPress} renderScroller={renderScroller} />;
}

interface ScrollerProps extends ScrollViewProps {
  ref?: Ref<unknown>;
  navigateToPath: NavigateToPath;
  /** the projects */
  children?: ReactNode;
}

function Scroller({ ref, navigateToPath, children, ...props }: ScrollerProps) {
  const { bottom } = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const { sidebarWidth: width } = ThemeConstants.base();
  const [currentPage, setCurrentPage] = useState(0);
  const [searchField, setSearchField] = useState<string>();
  const list = useFlashListContext();
  const outer = useRef<ScrollView>(null);
  const pager = useRef<ScrollView>(null);
  const pagerTop = useRef(0);
  /** the page that the pager is moving to by itself */
  const goal = useRef<number>(undefined);
  useImperativeHandle(ref, () => outer.current);

  // The fields of the pages stand at their top.
  useEffect(() => {
    const subscription = Keyboard.addListener('keyboardDidShow', () => {
      if (host.isShown(SIDEBAR_ELEMENT)) outer.current?.scrollTo({ y: pagerTop.current });
    });
    return () => subscription.remove();
  }, []);

  const swipeToPage = useCallback(
    (page: number) => {
      // At once: a key that is pressed during the move would lead back into the page that leaves.
      setCurrentPage(page);
      goal.current = page;
      pager.current?.scrollTo({ x: page * width });
    },
    [width],
  );

  // Once the device has been turned, the pages may have another width.
  const stayOnPage = useStable(() => pager.current?.scrollTo({ x: currentPage * width, animated: false }));
  useEffect(() => stayOnPage(), [width, stayOnPage]);

  return (
    <ScrollView
      {...props}
      ref={outer}
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={50}
      contentContainerStyle={[styles.content, { paddingBottom: bottom + 16 }]}
    >
      <View
        onLayout={({ nativeEvent }) => {
          pagerTop.current = nativeEvent.layout.height;
          list?.layout(); // its rows have moved
        }}
      >
        <SidebarTopActions navigateToPath={navigateToPath} />
        <FavoritesNav />
        <SidebarSwiperNav currentPage={currentPage} swipeToPage={swipeToPage} />
      </View>
      <SearchingContext value={setSearchField}>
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
          {[children, <SidebarChats key="chats" />].map((page, index) => (
            // The pager is as high as the page that is shown. The keyboard covers the lower half: however little is
            // found, the field stays at the top.
            <View
              key={index}
              {...offLimits(index !== currentPage)}
              style={[{ width }, index !== currentPage ? styles.aside : searchField && { minHeight: height }]}
            >
              {page}
            </View>
          ))}
        </ScrollView>
      </SearchingContext>
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1 }, aside: { height: 0 } });
