import { useEffect, useLayoutEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Theme } from '@/core/theme';
import type { Id } from '@/store/records';
import { useStyled } from '../use_styled';

export interface ListAction {
  text: string;
  type: 'good' | 'alert' | 'danger';
  /** lies at the left side, under a row that is dragged to the right */
  left?: boolean;
  /** how far the row opens for it */
  width?: number;
  /** called with the row's id */
  onPress?: (id: Id) => void;
}

interface SwipeRowProps {
  id: Id;
  actions: readonly ListAction[];
  children: ReactNode;
}

const ACTION_WIDTH = 90;
const SLIDE = { duration: 200 };
/** How long a flick carries the row on, in seconds. */
const TOSS = 0.1;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { overflow: 'hidden' },
    actions: { ...StyleSheet.absoluteFill, flexDirection: 'row', justifyContent: 'space-between' },
    left: { flexDirection: 'row' },
    // The first action on the right is the outermost.
    right: { flexDirection: 'row-reverse' },
    action: { width: ACTION_WIDTH, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
    good: { backgroundColor: theme['background-primary-color'] },
    alert: { backgroundColor: theme['color-warning-500'] },
    danger: { backgroundColor: theme['background-danger-color'] },
    text: { fontSize: 14, fontWeight: '600', textAlign: 'center', color: theme['text-control-color'] },
    alertText: { color: '#000' },
  });

const isLeft = ({ left }: ListAction) => !!left;
const isRight = ({ left }: ListAction) => !left;
const getWidth = (actions: readonly ListAction[]) =>
  actions.reduce((sum, { width = ACTION_WIDTH }) => sum + width, 0);

let closeOpenRow: (() => void) | undefined;

/** Of all rows of the app only one stands open. */
function closeOthers(close: () => void) {
  if (closeOpenRow !== close) closeOpenRow?.();
  closeOpenRow = close;
}

/** With a mouse, letting go of a dragged row is a click on what lies in it: as long as it is moved, nothing hears. */
function useClickGuard(moved: boolean) {
  const content = useRef<View>(null);
  useEffect(() => {
    if (!moved || Platform.OS !== 'web') return;
    const element = content.current as unknown as HTMLElement;
    const stop = (event: Event) => event.stopPropagation();
    element.addEventListener('click', stop, true);
    return () => element.removeEventListener('click', stop, true);
  }, [moved]);
  return content;
}

// Hundreds of rows come and go while a list scrolls, so a row that stands still is no more than its content and one
// gesture: its actions are drawn once it moves.
function SwipeableRow({ id, actions, children }: SwipeRowProps) {
  const styles = useStyled(makeStyles);
  const offset = useSharedValue(0);
  const startOffset = useSharedValue(0);
  const [moved, setMoved] = useState(false);
  const content = useClickGuard(moved);
  const leftWidth = getWidth(actions.filter(isLeft));
  const rightWidth = getWidth(actions.filter(isRight));

  // Lists use a row again for another record.
  useLayoutEffect(
    () => () => {
      offset.set(0);
      setMoved(false);
    },
    [id, offset],
  );

  const { pan, close } = useMemo(() => {
    const slideTo = (target: number) => {
      'worklet';
      offset.set(
        withTiming(target, SLIDE, (finished) => {
          if (finished && target === 0) scheduleOnRN(setMoved, false);
        }),
      );
    };
    const close = () => slideTo(0);
    const begin = () => {
      closeOthers(close);
      setMoved(true);
    };
    const pan = Gesture.Pan()
      .activeOffsetX([rightWidth ? -10 : -Infinity, leftWidth ? 10 : Infinity])
      .failOffsetY([-10, 10])
      .onStart(() => {
        startOffset.set(offset.get());
        scheduleOnRN(begin);
      })
      .onUpdate(({ translationX }) => {
        offset.set(Math.min(leftWidth, Math.max(-rightWidth, startOffset.get() + translationX)));
      })
      .onEnd(({ velocityX }) => {
        const reached = offset.get() + velocityX * TOSS;
        if (reached > leftWidth / 2 && offset.get() > 0) slideTo(leftWidth);
        else if (reached < -rightWidth / 2 && offset.get() < 0) slideTo(-rightWidth);
        else slideTo(0);
      });
    return { pan, close };
  }, [leftWidth, rightWidth, offset, startOffset]);

  const style = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  const draw = (action: ListAction) => (
    <Pressable
      key={action.text}
      role="button"
      onPress={() => {
        close();
        action.onPress?.(id);
      }}
      style={[styles.action, styles[action.type]]}
    >
      <Text numberOfLines={2} style={[styles.text, action.type === 'alert' && styles.alertText]}>
        {action.text}
      </Text>
    </Pressable>
  );
  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View style={styles.row}>
        {moved && (
          <View style={styles.actions}>
            <View style={styles.left}>{actions.filter(isLeft).map(draw)}</View>
            <View style={styles.right}>{actions.filter(isRight).map(draw)}</View>
          </View>
        )}
        <Animated.View style={style}>
          <View ref={content}>{children}</View>
          {moved && (
            <Pressable role="button" aria-label="Close" onPress={close} style={StyleSheet.absoluteFill} />
          )}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

/** A row that can be dragged aside when it has actions, which lie beneath it. */
export const SwipeRow = (props: SwipeRowProps) =>
  props.actions.length ? <SwipeableRow {...props} /> : props.children;
