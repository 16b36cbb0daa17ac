import { memo, useContext, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View, type GestureResponderEvent } from 'react-native';
import type { Theme } from '@/core/theme';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';
import { LocaleContext } from '@/core/locale';
import { taskCreate } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { useCanUser } from '@/domain/permissions/can_user';
import { getCurrentUserId } from '@/store/accessors';
import { useStyled } from '@/ui/use_styled';
import { getDayStart, toDay } from './days';
import type { FetchProgress } from './fetchers';
import { type CalendarItem, type DayPiece, getPieces } from './items';
import {
  type Block,
  DAY_HEIGHT,
  getNowHeight,
  getOpeningHeight,
  getPressedTime,
  HOUR_HEIGHT,
  layOut,
  MORNING,
} from './layout';
import { MorePieces, Piece } from './piece';

const AXIS_WIDTH = 56;
const GAP = 8;
/** stays free at the right of the pieces, for a long press */
const MARGIN = 24;
/** above the first hour, whose name stands around its line */
const PADDING = 12;
const HINT_HEIGHT = 36;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    day: { flex: 1 },
    long: {
      maxHeight: '45%',
      flexGrow: 0,
      flexShrink: 0,
      borderBottomWidth: 1,
      borderColor: theme['border-basic-color-5'],
    },
    longRows: { gap: GAP, paddingVertical: 8, paddingLeft: AXIS_WIDTH, paddingRight: MARGIN },
    longPiece: { minHeight: 36, justifyContent: 'center' },
    toggle: { minHeight: 36, justifyContent: 'center' },
    toggleText: { fontSize: 14, fontWeight: '500', color: theme['text-primary-color'] },
    // It has room above the first hour, so that no hour moves when it goes.
    hint: {
      position: 'absolute',
      top: 0,
      left: 0,
      right: 0,
      zIndex: 1,
      paddingVertical: 10,
      textAlign: 'center',
      fontSize: 13,
      lineHeight: HINT_HEIGHT - 20,
      color: theme['text-hint-color'],
      backgroundColor: theme['background-basic-color-1'],
      pointerEvents: 'none',
    },
    hours: { height: DAY_HEIGHT, marginTop: HINT_HEIGHT + PADDING, marginBottom: PADDING },
    touches: { ...StyleSheet.absoluteFill, userSelect: 'none' },
    ignoresTouches: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
    hour: {
      position: 'absolute',
      left: AXIS_WIDTH - 8,
      right: 0,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-5'],
    },
    // beside the line of its hour
    hourText: {
      position: 'absolute',
      top: -8,
      left: 8 - AXIS_WIDTH,
      width: AXIS_WIDTH - 12,
      textAlign: 'right',
      fontSize: 12,
      lineHeight: 16,
      color: theme['text-hint-color'],
    },
    block: { position: 'absolute' },
    now: {
      position: 'absolute',
      left: AXIS_WIDTH - 12,
      right: 0,
      flexDirection: 'row',
      alignItems: 'center',
    },
    nowDot: { width: 8, height: 8, borderRadius: 4, backgroundColor: theme['text-danger-color'] },
    nowLine: { flex: 1, height: 1.5, backgroundColor: theme['text-danger-color'] },
  });

interface DayProps {
  day: number;
  items: readonly CalendarItem[];
  width: number;
  progress: FetchProgress;
}

/** One day on its hours. It opens at its first piece. */
export const Day = memo(function Day({ day, items, width, progress }: DayProps) {
  const styles = useStyled(makeStyles);
  const pieces = useMemo(() => getPieces(items, day), [items, day]);
  const blocks = useMemo(() => layOut(pieces.filter(({ isLong }) => !isLong)), [pieces]);
  const canAddTask = useCanUser('createTask');
  const scroll = useRef<ScrollView>(null);
  const isLoading = progress === 'loading';
  // A day that begins without a hint needs no room for it.
  const [skipped] = useState(isLoading || !pieces.length ? 0 : HINT_HEIGHT);
  const opening = getOpeningHeight(blocks, isLoading) + skipped;
  // Phones would follow a new one at any time.
  const [contentOffset] = useState({ x: 0, y: opening });
  // From then on the day stays where it is: all has come, or the user has begun to look around.
  const hasOpened = useRef(false);
  useLayoutEffect(() => {
    if (hasOpened.current) return;
    scroll.current?.scrollTo({ y: opening, animated: false });
    hasOpened.current = !isLoading;
  }, [opening, isLoading]);

  const stay = () => {
    hasOpened.current = true;
  };
  return (
    <View style={[styles.day, { width }]}>
      <LongPieces pieces={pieces.filter(({ isLong }) => isLong)} />
      <View style={styles.day}>
        {isLoading ? (
          <Text style={styles.hint}>Loading…</Text>
        ) : (
          progress === 'loaded' &&
          !pieces.length && (
            <Text style={styles.hint}>Nothing planned.{canAddTask && ' Hold an hour to add a task.'}</Text>
          )
        )}
        <ScrollView
          ref={scroll}
          contentOffset={contentOffset}
          onTouchStart={stay}
          {...{ onWheel: stay }} // of browsers, which React Native's types don't know
          style={styles.day}
        >
          <View style={styles.hours}>
            <Hours day={day} canAddTask={canAddTask} />
            {blocks.map((block) => (
              <PlacedBlock key={block.pieces[0]!.id} block={block} width={width} />
            ))}
            <NowLine day={day} />
          </View>
        </ScrollView>
      </View>
    </View>
  );
});

const SHOWN_ROWS = 3;

/** Tasks that run for days keep their place above the hours, where they leave no room for the others. */
function LongPieces({ pieces }: { pieces: readonly DayPiece[] }) {
  const styles = useStyled(makeStyles);
  const [isOpen, setIsOpen] = useState(false);
  if (!pieces.length) return null;
  const isLong = pieces.length > SHOWN_ROWS;
  const shown = isLong && !isOpen ? pieces.slice(0, SHOWN_ROWS - 1) : pieces;
  return (
    <ScrollView style={styles.long} contentContainerStyle={styles.longRows}>
      {shown.map((piece) => (
        <Piece key={piece.id} piece={piece} isRow style={styles.longPiece} />
      ))}
      {isLong && (
        <Pressable
          role="button"
          aria-expanded={isOpen}
          hitSlop={GAP / 2}
          onPress={() => setIsOpen(!isOpen)}
          style={styles.toggle}
        >
          <Text style={styles.toggleText}>
            {isOpen ? 'Show less' : `${pieces.length - shown.length} more`}
          </Text>
        </Pressable>
      )}
    </ScrollView>
  );
}

function PlacedBlock({ block, width }: { block: Block; width: number }) {
  const styles = useStyled(makeStyles);
  const { pieces, top, bottom, column, columns } = block;
  const room = width - AXIS_WIDTH - MARGIN + GAP;
  const place = {
    top: top + 1,
    height: bottom - top - 2,
    left: AXIS_WIDTH + (column * room) / columns,
    width: room / columns - GAP,
  };
  const style = useMemo(
    () => [styles.block, { top: place.top, height: place.height, left: place.left, width: place.width }],
    [styles, place.top, place.height, place.left, place.width],
  );
  return pieces.length > 1 ? (
    <MorePieces pieces={pieces} style={style} />
  ) : (
    <Piece piece={pieces[0]!} style={style} />
  );
}

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

interface HoursProps {
  day: number;
  canAddTask: boolean;
}

/** The hours and their lines. */
const Hours = memo(function Hours({ day, canAddTask }: HoursProps) {
  const styles = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const pattern = locale?.timeFormat === '24h' ? 'H:mm' : 'h a';
  return (
    <>
      {canAddTask && <HoursToHold day={day} />}
      <View aria-hidden style={styles.ignoresTouches}>
        {HOURS.map((hour) => (
          <View key={hour} style={[styles.hour, { top: hour * HOUR_HEIGHT }]}>
            <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.hourText}>
              {locale?.formatDate(new Date(2000, 0, 1, hour), pattern)}
            </Text>
          </View>
        ))}
      </View>
    </>
  );
});

/** A long press on an hour adds a task for that time. */
function HoursToHold({ day }: { day: number }) {
  const styles = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const start = getDayStart(day);
  const addTask = (height: number) => {
    const userId = getCurrentUserId();
    const due_date = getPressedTime(start, height).toISOString();
    showModal(taskCreate({ defaultValues: { due_date, assignees: userId ? [userId] : [] } }));
  };
  return (
    <Pressable
      role="button"
      aria-label={`${locale?.formatDate(start, 'longDate')}: hold an hour to add a task`}
      // For those who can't point at an hour.
      accessibilityActions={[{ name: 'longpress', label: 'Add a task' }]}
      onAccessibilityAction={() => addTask(MORNING)}
      onLongPress={({ nativeEvent }: GestureResponderEvent) => addTask(nativeEvent.locationY)}
      // A key is no touch: only it makes a click without a place.
      onPress={({ nativeEvent }: GestureResponderEvent) => {
        if ((nativeEvent as unknown as MouseEvent).detail === 0) addTask(MORNING);
      }}
      style={styles.touches}
    />
  );
}

function NowLine({ day }: { day: number }) {
  const styles = useStyled(makeStyles);
  const top = useUpdatingMemo(() => (toDay(Date.now()) === day ? getNowHeight() : null), [day]);
  if (top === null) return null;
  return (
    <View style={[styles.ignoresTouches]}>
      <View style={[styles.now, { top: top - 4 }]}>
        <View style={styles.nowDot} />
        <View style={styles.nowLine} />
      </View>
    </View>
  );
}
