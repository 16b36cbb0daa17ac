import { View } from 'react-native';

/**
 * Widens the touch area of the small control that it stands in, by `size` on every side, or by `high` above and below.
 * Browsers don't know `hitSlop`; they do count a control's children as part of it.
 */
export function TouchMargin({ size, high = size }: { size: number; high?: number }) {
  return <View style={{ position: 'absolute', top: -high, right: -size, bottom: -high, left: -size }} />;
}
