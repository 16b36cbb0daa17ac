import { Platform, type ViewProps } from 'react-native';

/**
 * For a view whose buttons are tapped while somebody writes. In a browser a tap first takes the focus from the
 * field: the panel with the button closes before the tap lands, or the keyboard goes down.
 */
export const keepFocus: ViewProps =
  Platform.OS === 'web'
    ? ({ onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() } as ViewProps)
    : {};
