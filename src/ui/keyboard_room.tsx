import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useKeyboardShown } from './use_keyboard_shown';

/** A phone that lies on its side has less than this, upright ones have more. */
const LOW_WINDOW = 480;

/** Whether an open keyboard leaves room for the field in use, and for little else. */
export const useIsLowWindow = () => useWindowDimensions().height < LOW_WINDOW;

/** Whether the keyboard leaves hardly any room now. What nobody needs while they write then makes way for the field. */
export function useIsCramped(): boolean {
  const isLow = useIsLowWindow();
  return useKeyboardShown() && isLow;
}

export const HiddenWhenCramped = ({ children }: { children: ReactNode }) => (
  <View style={useIsCramped() && styles.hidden}>{children}</View>
);

const styles = StyleSheet.create({ hidden: { display: 'none' } });
