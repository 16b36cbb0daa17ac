import { Platform, type PressableProps } from 'react-native';

interface KeyPress {
  key: string;
  shiftKey: boolean;
  target: unknown;
  currentTarget: unknown;
  preventDefault: () => void;
}

/** In a browser, what a long press opens is opened by the keys for menus, too. */
export const openedByMenuKey = (open: (() => void) | undefined): PressableProps =>
  Platform.OS === 'web' && open
    ? ({
        onKeyDown(event: KeyPress) {
          if (event.target !== event.currentTarget) return;
          if (event.key !== 'ContextMenu' && !(event.key === 'F10' && event.shiftKey)) return;
          event.preventDefault(); // the browser's own menu
          open();
        },
      } as PressableProps)
    : {};
