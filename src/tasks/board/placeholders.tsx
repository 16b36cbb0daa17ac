import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Rect } from 'react-native-svg';
import type { Theme } from '@/core/theme';
import { ContentLoader } from '@/ui/content_loader';
import { useStyled } from '@/ui/use_styled';
import { COLUMN_MARGIN, useColumnWidths } from './column_width';

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    columns: { flexDirection: 'row', alignItems: 'flex-start', marginVertical: 20 },
    column: { marginHorizontal: COLUMN_MARGIN },
    head: {
      height: 40,
      marginBottom: 6,
      borderRadius: 8,
      backgroundColor: theme['background-basic-color-3'],
    },
  });

const TILE_HEIGHT = 60;
const GAP = 10;

interface PlaceholderProps {
  count: number;
  children?: ReactNode;
}

/** Columns while the board's groups are worked out. */
export function TaskListItemPlaceholder({ count, children }: PlaceholderProps) {
  const styles = useStyled(makeStyles);
  const { taskWidth } = useColumnWidths();
  return (
    <View style={styles.columns}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.column, { width: taskWidth }]}>
          <View style={styles.head} />
          {children}
        </View>
      ))}
    </View>
  );
}

/** Tiles of such a column: one picture of them all, since every moving picture takes time from the board itself. */
export function TaskTilePlaceholder({ count, inset = 0 }: PlaceholderProps & { inset?: number }) {
  const { taskWidth } = useColumnWidths();
  const width = taskWidth - 2 * inset;
  return (
    <View style={{ paddingHorizontal: inset }}>
      <ContentLoader width={width} height={count * (TILE_HEIGHT + GAP) - GAP}>
        {Array.from({ length: count }, (_, index) => (
          <Rect
            key={index}
            y={index * (TILE_HEIGHT + GAP)}
            width={width}
            height={TILE_HEIGHT}
            rx={8}
            ry={8}
          />
        ))}
      </ContentLoader>
    </View>
  );
}
