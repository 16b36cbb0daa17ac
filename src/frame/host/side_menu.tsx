import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Drawer } from 'react-native-drawer-layout';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ThemeConstants, useTheme } from '@/core/theme';
import { afterPaint } from '@/core/utils/async';
import { useCell } from '@/core/utils/cell';
import { host } from '@/navigation/host';
import { offLimits } from '@/navigation/off_limits';
import { ShownComponent } from '@/navigation/shown_component';
import type { SideMenu } from '@/navigation/tree';

type SideMenuViewProps = {
  menu: SideMenu;
  isOpen: boolean;
  /** False while a pushed screen needs the same edge for swiping back. */
  canSwipe: boolean;
  children: ReactNode;
};

/** In a browser the keyboard goes on in the menu, and after it where it was. */
function useFocusInMenu(isOpen: boolean) {
  const panel = useRef<View>(null);
  useLayoutEffect(() => {
    if (Platform.OS !== 'web' || !isOpen) return;
    const node = panel.current as unknown as HTMLElement | null;
    const opener = document.activeElement as HTMLElement | null;
    const callOff = afterPaint(() => node?.focus({ preventScroll: true }));
    return () => {
      callOff();
      afterPaint(() => {
        const { activeElement } = document;
        if (activeElement === document.body || node?.contains(activeElement))
          opener?.focus({ preventScroll: true });
      });
    };
  }, [isOpen]);
  return panel;
}

/** Whether it has been closed for a frame: shutting off so many controls would delay the answer to a tap. */
function useIsAway(isOpen: boolean) {
  const [isAway, setAway] = useState(!isOpen);
  useEffect(() => afterPaint(() => setAway(!isOpen)), [isOpen]);
  return isAway && !isOpen;
}

/** The root's side menu beside its stack. The panel stays mounted while it is closed. */
export function SideMenuView({ menu, isOpen, canSwipe, children }: SideMenuViewProps) {
  const theme = useTheme();
  const panel = useFocusInMenu(isOpen);
  const isAway = useIsAway(isOpen);
  useWindowDimensions(); // the device may be turned
  const { left } = useSafeAreaInsets();
  const width = useCell(menu.options).sideMenu?.left?.width && left + ThemeConstants.base().sidebarWidth;
  const panelStyle = { width, backgroundColor: theme['background-basic-color-1'] };
  const atOnce = { transition: 'none' } as ViewStyle;
  return (
    <Drawer
      open={isOpen}
      onOpen={() => host.setMenuOpen(true)}
      onClose={() => host.setMenuOpen(false)}
      onTransitionEnd={(isClosing) => {
        if (isClosing !== isOpen) host.cameToRest(menu.panel.key);
      }}
      drawerType="front"
      drawerStyle={[panelStyle, !useCell(host.motion) && atOnce]}
      overlayStyle={{ backgroundColor: theme['backdrop-color'] }}
      overlayAccessibilityLabel="Close menu"
      swipeEnabled={canSwipe}
      renderDrawerContent={() => (
        <View ref={panel} tabIndex={-1} style={[styles.fill, styles.panel]} {...offLimits(!isOpen, isAway)}>
          <ShownComponent shown={menu.panel} />
        </View>
      )}
    >
      <View style={styles.fill} {...offLimits(isOpen)}>
        {children}
      </View>
    </Drawer>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  panel: { outlineWidth: 0, outlineStyle: 'solid' }, // it takes the focus only for what follows in it
});
