import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { createCell } from '@/core/utils/cell';
import { BusyButton } from './busy_button';
import { useStyled } from './use_styled';

interface Edges {
  top: number;
  bottom: number;
}

/** Where each notice stands. */
const shown = createCell<ReadonlyMap<object, Edges>>(new Map());

function setEdges(notice: object, edges?: Edges) {
  const next = new Map(shown.get());
  if (edges) next.set(notice, edges);
  else next.delete(notice);
  shown.set(next);
}

/** For what comes up over the screen at `top`: where it leaves the way to try again free. */
export const useTopBelowNotices = (top: number, height: number): number =>
  useSyncExternalStore(shown.subscribe, () =>
    [...shown.get().values()]
      .filter((edges) => edges.top < top + height && edges.bottom > top)
      .reduce((lowest, { bottom }) => Math.max(lowest, bottom), top),
  );

/** Stands beside a list that lacks something, which would otherwise look complete. `text` is a sentence. */
export function FailedNotice({ text, tryAgain }: { text: string; tryAgain: () => void }) {
  const styles = useStyled(makeStyles);
  const notice = useRef<View>(null);
  const [id] = useState(() => ({}));
  useEffect(() => () => setEdges(id), [id]);
  const measure = () =>
    notice.current?.measureInWindow((_x, top, _width, height) => setEdges(id, { top, bottom: top + height }));
  return (
    <View ref={notice} onLayout={measure} style={styles.notice}>
      <Text style={styles.text}>{text}</Text>
      <BusyButton appearance="ghost" size="small" onPress={tryAgain}>
        Try again
      </BusyButton>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    notice: {
      flexDirection: 'row',
      alignItems: 'center',
      paddingLeft: 16,
      paddingVertical: 4,
    },
    text: { flex: 1, fontSize: 14, color: theme['text-hint-color'] },
  });
