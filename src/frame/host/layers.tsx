import { useEffect, useRef, type ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { afterPaint } from '@/core/utils/async';
import { offLimits } from '@/navigation/off_limits';
import { getTop, type Layer } from '@/navigation/tree';

export type LayersProps<T extends Layer> = { layers: readonly T[]; draw: (layer: T) => ReactNode };

/** Draws screens, or whole stacks, one above the other. */
export function Layers<T extends Layer>({ layers, draw }: LayersProps<T>) {
  const top = getTop(layers);
  const focus = useFocusOnTop(top?.key);
  return (
    <View style={styles.container}>
      {layers.map((layer, index) => {
        const above = layers.slice(index + 1);
        const isGone = layer.phase === 'leaving' && !layer.move && !above.some(isArriving);
        const isCovered = isGone || above.some(({ phase }) => phase === 'here');
        return (
          <View
            key={layer.key}
            {...focus.getProps(layer.key)}
            style={[styles.layer, layer.move && moveStyles[layer.move], isCovered && styles.covered]}
            {...offLimits(layer !== top)}
          >
            {draw(layer)}
          </View>
        );
      })}
      {layers.some(isSlidingAway) && <View style={styles.layer} />}
    </View>
  );
}

/**
 * A keyboard goes on at the screen that has come: in the field it begins with, at its beginning or, on the way back,
 * where the user left it. Otherwise the browser throws the focus to the top of the page.
 */
function useFocusOnTop(topKey: Layer['key'] | undefined) {
  const nodes = useRef(new Map<Layer['key'], HTMLElement>());
  const shown = useRef(topKey);
  useEffect(() => {
    if (topKey === undefined || shown.current === topKey) return;
    return afterPaint(() => {
      const node = nodes.current.get(topKey);
      if (!node) return;
      if (!node.contains(document.activeElement)) {
        const last = lastFocused.get(node) ?? node.querySelector<HTMLElement>('[autofocus]');
        last?.focus({ preventScroll: true });
        // It is gone, or in the side menu, which has closed meanwhile.
        if (!last || document.activeElement !== last) node.focus({ preventScroll: true });
      }
      // Beneath an open sheet or menu no screen takes the focus: it is tried again once that has gone.
      if (node.contains(document.activeElement)) shown.current = topKey;
    });
  });
  const getProps = (key: Layer['key']) => ({
    tabIndex: -1 as const,
    ref: (node: View | null) => {
      if (node) nodes.current.set(key, node as unknown as HTMLElement);
      else nodes.current.delete(key);
    },
    onFocus: (event: { target: unknown; currentTarget: unknown }) => {
      lastFocused.set(event.currentTarget as HTMLElement, event.target as HTMLElement);
    },
  });
  return { getProps };
}

/** By the element that holds the screen. */
const lastFocused = new WeakMap<HTMLElement, HTMLElement>();

/** Taps pass through it, and the second of a double tap would reach what the user doesn't see yet. */
const isSlidingAway = ({ phase, move }: Layer) => phase === 'leaving' && move !== undefined;
const isArriving = ({ phase, move }: Layer) => phase === 'coming' && move !== undefined;

const styles = StyleSheet.create({
  // Focusing a field that is still sliding in must not scroll the container: "hidden" would allow that.
  container: { flex: 1, overflow: 'clip' as 'hidden' },
  layer: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    outlineWidth: 0, // it takes the focus only for what follows in it
    outlineStyle: 'solid',
  },
  // Without a box, long lists would lose their place: so covered screens keep theirs.
  covered: { visibility: 'hidden' } as ViewStyle,
});

const animate = (from: object, to: object) =>
  ({
    animationKeyframes: { from, to },
    animationDuration: '220ms',
    animationTimingFunction: 'cubic-bezier(0.2, 0, 0, 1)',
    animationFillMode: 'both',
  }) as ViewStyle;

const away = (axis: 'X' | 'Y') => ({ transform: `translate${axis}(100%)` });
const inPlace = { transform: 'none' };

const moveStyles = StyleSheet.create({
  push: animate(away('X'), inPlace),
  pop: animate(inPlace, away('X')),
  setStackRoot: animate({ opacity: 0 }, { opacity: 1 }),
  showModal: animate(away('Y'), inPlace),
  dismissModal: animate(inPlace, away('Y')),
});
