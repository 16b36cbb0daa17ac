import { memo, useContext, useRef } from 'react';
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { modalStack, taskSingle } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { DateTimeText } from '@/ui/date_time_text';
import { GoogleIcon, MicrosoftIcon } from '@/ui/icon';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { useStyled } from '@/ui/use_styled';
import type { DayPiece } from './items';

const PROVIDER_ICONS = { google: GoogleIcon, microsoft: MicrosoftIcon };

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    piece: {
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 3,
      borderLeftWidth: 3,
      borderRadius: 4,
    },
    task: {
      borderColor: theme['background-primary-color'],
      backgroundColor: theme['background-basic-color-1'],
    },
    // so faint that all texts can be read on it
    tint: { ...StyleSheet.absoluteFill, opacity: 0.12, backgroundColor: theme['background-primary-color'] },
    event: { borderColor: theme['border-control-color'], backgroundColor: theme['background-basic-color-3'] },
    pressed: { opacity: 0.7 },
    // a second line for which there is no room wraps out of sight, instead of being cut
    lines: { height: '100%', flexWrap: 'wrap', overflow: 'hidden' },
    row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
    line: { flexShrink: 1, flexDirection: 'row', alignItems: 'center' },
    title: {
      flexShrink: 1,
      fontSize: 14,
      lineHeight: 18,
      fontWeight: '500',
      color: theme['text-basic-color'],
    },
    time: { fontSize: 13, lineHeight: 18, color: theme['text-hint-color'] },
    whole: { flexShrink: 0 },
    wide: { width: '100%' },
    more: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  });

const openTask = (taskId: string) => showModal(modalStack(taskSingle({ taskId, standalone: true })));

const useTimes = () => {
  const locale = useContext(LocaleContext);
  return ({ start, end, fillsDay }: DayPiece) =>
    fillsDay ? 'all day' : [start, end].map((time) => locale?.formatDate(time, 'time')).join(' - ');
};

interface PieceProps {
  piece: DayPiece;
  /** the name and the time on one line */
  isRow?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A task, which opens, or an event, which only tells. */
export const Piece = memo(function Piece({ piece, isRow, style }: PieceProps) {
  const styles = useStyled(makeStyles);
  const writeTimes = useTimes();
  const { id, title, type, start, end, fillsDay } = piece;
  const Icon = type === 'task' ? null : PROVIDER_ICONS[type];
  const content = (
    <View style={isRow ? styles.row : styles.lines}>
      <View style={[styles.line, !isRow && styles.wide]}>
        {Icon && <Icon size={14} />}
        <Text numberOfLines={1} style={styles.title}>
          {Icon && '\u00a0'}
          {title}
        </Text>
      </View>
      {!fillsDay && (
        <Text numberOfLines={1} style={[styles.time, isRow ? styles.whole : styles.wide]}>
          <DateTimeText format="time" style={styles.time}>
            {start}
          </DateTimeText>
          {' - '}
          <DateTimeText format="time" style={styles.time}>
            {end}
          </DateTimeText>
        </Text>
      )}
    </View>
  );
  const label = `${title} ${writeTimes(piece)}`;
  if (type !== 'task') {
    return (
      <View role="img" aria-label={label} style={[styles.piece, styles.event, style]}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => openTask(id)}
      style={({ pressed }) => [styles.piece, styles.task, pressed && styles.pressed, style]}
    >
      <View style={styles.tint} />
      {content}
    </Pressable>
  );
});

/** Pieces that have no room of their own: they open as a list. */
export function MorePieces({ pieces, style }: { pieces: readonly DayPiece[]; style?: StyleProp<ViewStyle> }) {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  const writeTimes = useTimes();
  const options = pieces.map((piece) => ({ ...piece, text: `${piece.title}, ${writeTimes(piece)}` }));
  return (
    <>
      <Pressable
        role="button"
        aria-label={`${pieces.length} more`}
        onPress={() => menu.current?.show()}
        style={({ pressed }) => [styles.piece, styles.task, pressed && styles.pressed, style]}
      >
        <View style={styles.tint} />
        <View style={styles.more}>
          <Text style={styles.title}>+{pieces.length}</Text>
        </View>
      </Pressable>
      <ChoiceMenu
        title="At the same time"
        provideController={menu}
        options={options}
        onSelect={({ id, type }) => type === 'task' && openTask(id)}
      />
    </>
  );
}
