import { Platform, TextInput, type ScrollView } from 'react-native';

type Scroller = Pick<ScrollView, 'scrollTo'>;

/** Where the field that is typed in stands in a scroller. Browsers keep it in view themselves. */
function measureField(scroller: Scroller | null) {
  if (Platform.OS === 'web') return undefined;
  const view = scroller as unknown as Element | null;
  const field = TextInput.State.currentlyFocusedInput() as unknown as Element | null;
  if (!scroller || !field || !view?.contains(field)) return undefined;
  const scrollBy = (by: number) => scroller.scrollTo({ y: view.scrollTop + by, animated: false });
  return { field: field.getBoundingClientRect(), window: view.getBoundingClientRect(), scrollBy };
}

/** For a scroller that a keyboard has made lower, maybe by the part with the field that called for it. */
export function keepFieldInView(scroller: Scroller | null) {
  const found = measureField(scroller);
  const hidden = found ? found.field.bottom - found.window.bottom : 0;
  if (hidden > 0) found?.scrollBy(hidden);
}

/** For a scroller that reaches beneath the keyboard. False if there is no room for the whole field above `bottom`. */
export function showWholeField(scroller: Scroller | null, bottom: number): boolean {
  const found = measureField(scroller);
  if (!found) return true;
  if (found.field.height > bottom - found.window.top) return false;
  const below = found.field.bottom - bottom;
  const above = found.window.top - found.field.top;
  if (below > 0) found.scrollBy(below);
  else if (above > 0) found.scrollBy(-above);
  return true;
}
