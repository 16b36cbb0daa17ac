import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

// iPhones tell of it before it moves, Android only once it has come or gone.
const SHOWING = ['keyboardWillShow', 'keyboardDidShow'] as const;
const HIDING = ['keyboardWillHide', 'keyboardDidHide'] as const;

/** Whether the on-screen keyboard covers the lower part of the screen. Browsers make the page smaller instead. */
export function useKeyboardShown(): boolean {
  const [isShown, setShown] = useState(() => Keyboard.isVisible());
  useEffect(() => {
    const subscriptions = [
      ...SHOWING.map((event) => Keyboard.addListener(event, () => setShown(true))),
      ...HIDING.map((event) => Keyboard.addListener(event, () => setShown(false))),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);
  return isShown;
}
