import { useEffect, useState, type ReactNode } from 'react';
import { Keyboard, StyleSheet, useWindowDimensions, View } from 'react-native';

/** A phone that lies on its side has less than this, upright ones have more. */
const LOW_WINDOW = 480;

/** Whether an open keyboard leaves room for the field in use, and for little else. */
export const useIsLowWindow = () => useWindowDimensions().height < LOW_WINDOW;

/** Whether the on-screen keyboard is open. Browsers don't tell. */
export function useKeyboardShown(): boolean {
  const [isShown, setShown] = useState(() => Keyboard.isVisible());
  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', () => setShown(true)),
      Keyboard.addListener('keyboardDidHide', () => setShown(false)),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);
  return isShown;
}

/** Whether the keyboard leaves hardly any room now. What nobody needs while they write then makes way for the field. */
export function useIsCramped(): boolean {
  const isLow = useIsLowWindow();
  return useKeyboardShown() && isLow;
}

export const HiddenWhenCramped = ({ children }: { children: ReactNode }) => (
  <View style={useIsCramped() && styles.hidden}>{children}</View>
);

const styles = StyleSheet.create({ hidden: { display: 'none' } });
