import { Platform, type PressableProps } from 'react-native';

interface KeyPress {
  key: string;
  altKey: boolean;
  shiftKey: boolean;
  target: unknown;
  currentTarget: unknown;
  preventDefault: () => void;
}

const isForMenus = ({ key, shiftKey }: KeyPress) => key === 'ContextMenu' || (key === 'F10' && shiftKey);

const MOVES: Partial<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 };

/**
 * In a browser, what a long press opens is opened by the keys for menus, too, and what it lifts moves by Alt with an
 * arrow key.
 */
export function getLongPressKeys(open?: () => void, move?: (by: number) => void): PressableProps {
  if (Platform.OS !== 'web' || !(open || move)) return {};
  return {
    'aria-keyshortcuts': [open && 'Shift+F10', move && 'Alt+ArrowUp Alt+ArrowDown'].filter(Boolean).join(' '),
    onKeyDown(event: KeyPress) {
      if (event.target !== event.currentTarget) return;
      const by = event.altKey && MOVES[event.key];
      const act = open && isForMenus(event) ? open : move && by ? () => move(by) : undefined;
      if (!act) return;
      event.preventDefault(); // the browser's own menu
      act();
    },
  } as PressableProps;
}
