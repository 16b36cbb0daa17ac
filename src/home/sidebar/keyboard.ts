import { Keyboard } from 'react-native';
import { host } from '@/navigation/host';

const KEYBOARD_RETURNS_MS = 200;

let stop = () => {};

/** The field of a screen below can take the keyboard back while the menu moves. What opens by then may have it. */
export function dismissKeyboard() {
  stop();
  Keyboard.dismiss();
  const again = setInterval(Keyboard.dismiss, 20);
  const end = setTimeout(() => stop(), KEYBOARD_RETURNS_MS);
  const unsubscribe = host.tree.subscribe(() => stop());
  stop = () => {
    clearInterval(again);
    clearTimeout(end);
    unsubscribe();
  };
}

/** The user has gone to a field of the menu. */
export const leaveKeyboard = () => stop();
