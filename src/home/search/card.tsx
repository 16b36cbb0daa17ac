import { Fragment, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Rect } from 'react-native-svg';
import type { Theme } from '@/core/theme';
import { ContentLoader } from '@/ui/content_loader';
import { useScreenWidth } from '@/ui/narrow';
import { useStyled } from '@/ui/use_styled';

interface CardProps {
  /** texts, or elements that may stand within one; what is empty is left out */
  metaItems?: readonly ReactNode[];
  /** how far in the hit's name or text begins, below which these stand */
  indent?: number;
  /** nowhere to go without it */
  onPress?: () => void;
  /** the body is a control of its own, which does the same */
  hasOwnControl?: boolean;
  children: ReactNode;
}

/** The common frame of all hits: what it is, and beneath it where and when. */
export function Card({ metaItems = [], indent = 0, onPress, hasOwnControl, children }: CardProps) {
  const styles = useStyled(makeStyles);
  const items = metaItems.filter(Boolean);
  return (
    <Pressable
      role={onPress && !hasOwnControl ? 'link' : undefined}
      accessible={!hasOwnControl}
      tabIndex={!hasOwnControl && onPress ? 0 : -1}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.card, hasOwnControl && styles.dense, pressed && styles.pressed]}
    >
      {children}
      {items.length > 0 && (
        <Text style={[styles.meta, { marginLeft: indent }]}>
          {items.map((item, index) => (
            <Fragment key={index}>
              {index > 0 && '  ·  '}
              {item}
            </Fragment>
          ))}
        </Text>
      )}
    </Pressable>
  );
}

const SIDES = 32;

export function CardPlaceholder() {
  const styles = useStyled(makeStyles);
  const width = useScreenWidth() - SIDES;
  const small = { y: 30, height: 8, rx: 4, ry: 4 };
  return (
    <View style={styles.card}>
      <ContentLoader width={width} height={40}>
        <Rect x={0} y={4} rx={5} ry={5} width={width * 0.8} height={10} />
        <Rect {...small} x={0} width={30} />
        <Rect {...small} x={40} width={90} />
        <Rect {...small} x={140} width={90} />
      </ContentLoader>
    </View>
  );
}

/** In place of a record that can't be shown. */
export function GoneCard({ removed }: { removed?: boolean }) {
  const styles = useStyled(makeStyles);
  return (
    <Card>
      <Text style={styles.gone}>
        {removed ? 'This has been removed.' : 'This could not be loaded. It may have been removed.'}
      </Text>
    </Card>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    card: {
      minHeight: 64,
      justifyContent: 'center',
      gap: 6,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    // The control brings room of its own.
    dense: { gap: 0, paddingVertical: 6 },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    meta: { fontSize: 13, lineHeight: 18, color: theme['text-hint-color'] },
    gone: { fontSize: 15, color: theme['text-hint-color'] },
  });
