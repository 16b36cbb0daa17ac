import { memo, useDeferredValue, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme, useThemeName } from '@/core/theme';
import { pickColor } from '@/navigation/options';
import { ShownComponent, useOptions } from '@/navigation/shown_component';
import { TopBar } from './top_bar';
import type { Shown } from '@/navigation/tree';

type ScreenViewProps = { screen: Shown; below?: Shown };

/** A screen of a stack: its top bar and, under that, its component. */
export const ScreenView = memo(
  function ScreenView({ screen, below }: ScreenViewProps) {
    const { layout, topBar = {} } = useOptions(screen);
    const theme = useTheme();
    const isDark = useThemeName() === 'dark';
    const insets = useSafeAreaInsets();
    // A tap is answered at once by the screen that slides in; what it shows is drawn on its way.
    const hasContent = useDeferredValue(true, false);
    const hasTopBar = topBar.visible !== false;
    // The bar already keeps clear of the status bar.
    const innerInsets = useMemo(() => (hasTopBar ? { ...insets, top: 0 } : insets), [hasTopBar, insets]);
    const backgroundColor =
      pickColor(layout?.componentBackgroundColor, isDark) ?? theme['background-basic-color-1'];
    return (
      // When a phone lies on its side, its notch and the system's buttons are beside the screen, not over it.
      <View
        style={[styles.screen, { backgroundColor, paddingLeft: insets.left, paddingRight: insets.right }]}
      >
        {hasTopBar && <TopBar screen={screen} below={below} options={topBar} />}
        <SafeAreaInsetsContext value={innerInsets}>
          <View style={styles.content}>{hasContent && <ShownComponent shown={screen} />}</View>
        </SafeAreaInsetsContext>
      </View>
    );
  },
  (before, after) => before.screen.key === after.screen.key && before.below?.key === after.below?.key,
);

const styles = StyleSheet.create({ screen: { flex: 1 }, content: { flex: 1 } });
