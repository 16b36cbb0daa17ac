import { StyleSheet } from 'react-native';
import { ScreenStack, ScreenStackItem } from 'react-native-screens';
import { host } from '@/navigation/host';
import type { LayersProps } from './layers';
import type { Layer } from '@/navigation/tree';
import type { Move } from '@/navigation/types';

const ANIMATIONS = {
  push: 'default',
  pop: 'default',
  setStackRoot: 'fade',
  showModal: 'slide_from_bottom',
  dismissModal: 'slide_from_bottom',
} as const satisfies Record<Move, string>;

/** Draws screens, or whole stacks, one above the other, in the system's own stack. */
export function Layers<T extends Layer>({ layers, draw }: LayersProps<T>) {
  // The system animates what is taken out; what goes without an animation must say so first.
  const drawn = layers.filter(({ phase, move }) => phase !== 'leaving' || !move);
  return (
    <ScreenStack style={styles.container}>
      {drawn.map((layer) => {
        const isModal = 'screens' in layer;
        const resting = isModal ? 'slide_from_bottom' : 'default';
        const moving = layer.move ? ANIMATIONS[layer.move] : 'none';
        return (
          <ScreenStackItem
            key={layer.key}
            screenId={String(layer.key)}
            activityState={2}
            style={StyleSheet.absoluteFill}
            headerConfig={{ hidden: true }}
            stackAnimation={layer.phase === 'here' ? resting : moving}
            // A screen that asks before it is left is left by its own buttons.
            gestureEnabled={!isModal && !host.hasBackHandler(layer.id)}
            onAppear={() => host.cameToRest(layer.key)}
            onDismissed={() => host.swipedAway(layer.key)}
          >
            {draw(layer)}
          </ScreenStackItem>
        );
      })}
    </ScreenStack>
  );
}

const styles = StyleSheet.create({ container: { flex: 1 } });
