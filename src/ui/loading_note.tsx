import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { createCell } from '@/core/utils/cell';
import { useAnnouncement } from './announce';

/** Whoever waits shorter hears at once what has come. */
const LONG_WAIT_MS = 1000;

const skeletons = createCell(0);

/** For skeletons: they are many, but screen readers are to hear of the wait once. */
export function useLoadingNote(isNoted: boolean) {
  useEffect(() => {
    if (!isNoted) return;
    skeletons.set(skeletons.get() + 1);
    return () => skeletons.set(skeletons.get() - 1);
  }, [isNoted]);
}

/** Stands once above everything, also empty: browsers speak only what changes in a text that was there before. */
export function LoadingNote() {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const follow = () => {
      if (skeletons.get()) return void (timer ??= setTimeout(() => setLong(true), LONG_WAIT_MS));
      clearTimeout(timer);
      timer = undefined;
      setLong(false);
    };
    follow();
    const stop = skeletons.subscribe(follow);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, []);
  useAnnouncement(isLong && 'Loading');
  return (
    <Text role="status" style={styles.unseen}>
      {isLong && 'Loading'}
    </Text>
  );
}

const styles = StyleSheet.create({
  unseen: {
    position: 'absolute',
    width: 1,
    height: 1,
    overflow: 'hidden',
    opacity: 0,
    pointerEvents: 'none',
  },
});
