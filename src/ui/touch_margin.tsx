import { View } from 'react-native';

/**
 * Widens the touch area of the small control that it stands in, by `size` on every side. Browsers don't know
 * `hitSlop`; they do count a control's children as part of it.
 */
export function TouchMargin({ size }: { size: number }) {
  return <View style={{ position: 'absolute', top: -size, right: -size, bottom: -size, left: -size }} />;
}
