import { useEffect, useState } from 'react';
import { Platform } from 'react-native';

/** In a browser, the control that opened a sheet or a panel has the focus again after it. */
export function useFocusBack() {
  // At the first drawing it still has the focus: the page beneath is put out of reach with the sheet's coming.
  const [opener] = useState(() => (Platform.OS === 'web' ? document.activeElement : null));
  useEffect(
    () => () => {
      // What the sheet led to may have taken the focus.
      if (Platform.OS === 'web' && document.activeElement === document.body)
        (opener as HTMLElement | null)?.focus({ preventScroll: true });
    },
    [opener],
  );
}
