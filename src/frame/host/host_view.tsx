import { StatusBar } from 'expo-status-bar';
import { useEffect, useState } from 'react';
import { AccessibilityInfo, Dimensions, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { useTheme, useThemeName } from '@/core/theme';
import { useCell } from '@/core/utils/cell';
import { host } from '@/navigation/host';
import { Layers } from './layers';
import { offLimits } from '@/navigation/off_limits';
import { pickColor } from '@/navigation/options';
import { ScreenView } from './screen_view';
import { ShownComponent } from '@/navigation/shown_component';
import { SideMenuView } from './side_menu';
import { connectSystemBack } from '@/navigation/system_back';
import { isPresent, type Shown, type Stack, type Tree } from '@/navigation/tree';
import { keepFocus } from '@/ui/keep_focus';

// Without first values nothing is drawn until the window has been measured.
const windowMetrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

/** Draws all that the host shows. It stands once in the app, inside whatever every screen needs around it. */
export function HostView() {
  // Before anything inside is mounted, so that a control that also listens for Back is asked first.
  const [disconnectSystemBack] = useState(() => connectSystemBack(host));
  useEffect(() => disconnectSystemBack, [disconnectSystemBack]);
  useLessMotion();
  useEffect(() => {
    const launch = setTimeout(() => host.emit('launched', {}), 0);
    return () => clearTimeout(launch);
  }, []);

  const tree = useCell(host.tree);
  const theme = useTheme();
  const isBlocked = tree.overlays.some(
    (overlay) => isPresent(overlay) && overlay.options.get().overlay?.interceptTouchOutside === true,
  );
  return (
    <GestureHandlerRootView style={[styles.fill, { backgroundColor: theme['background-basic-color-1'] }]}>
      <SafeAreaProvider initialMetrics={windowMetrics}>
        <StatusBar style={useThemeName() === 'dark' ? 'light' : 'dark'} />
        <View style={styles.fill} {...offLimits(isBlocked)}>
          <Layers
            layers={tree.root ? [tree.root, ...tree.modals] : tree.modals}
            draw={(stack) =>
              stack === tree.root ? <RootView stack={stack} tree={tree} /> : <StackView stack={stack} />
            }
          />
        </View>
        {tree.overlays.map((overlay) => (
          <OverlayView key={overlay.key} overlay={overlay} />
        ))}
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

function RootView({ stack, tree: { sideMenu, menuOpen } }: { stack: Stack; tree: Tree }) {
  const content = <StackView stack={stack} />;
  if (!sideMenu) return content;
  const canSwipe = stack.screens.filter(isPresent).length === 1;
  return (
    <SideMenuView key={sideMenu.panel.key} menu={sideMenu} isOpen={menuOpen} canSwipe={canSwipe}>
      {content}
    </SideMenuView>
  );
}

function StackView({ stack }: { stack: Stack }) {
  const getBelow = (screen: Shown) =>
    stack.screens.slice(0, stack.screens.indexOf(screen)).findLast(isPresent);
  return (
    <Layers
      layers={stack.screens}
      draw={(screen) => <ScreenView screen={screen} below={getBelow(screen)} />}
    />
  );
}

function OverlayView({ overlay }: { overlay: Shown }) {
  const isDark = useThemeName() === 'dark';
  const { layout, overlay: touches } = useCell(overlay.options);
  return (
    <View
      // While it goes, the second of a double tap must not take the focus from where the first has led.
      {...(!isPresent(overlay) && { ...keepFocus, ...offLimits(true, false) })}
      style={[
        StyleSheet.absoluteFill,
        !touches?.interceptTouchOutside && styles.letsTouchesThrough,
        { backgroundColor: pickColor(layout?.componentBackgroundColor, isDark) },
      ]}
    >
      <ShownComponent shown={overlay} />
    </View>
  );
}

function useLessMotion() {
  useEffect(() => {
    AccessibilityInfo.isReduceMotionEnabled().then(
      (isReduced) => isReduced && host.motion.set(false),
      () => {},
    );
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', (isReduced) =>
      host.motion.set(!isReduced),
    );
    return () => subscription.remove();
  }, []);
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Notices: they also stand above sheets that open after them.
  letsTouchesThrough: { pointerEvents: 'box-none', zIndex: 1 },
});
