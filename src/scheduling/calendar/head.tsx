import { addMonths, format, lastDayOfMonth, startOfMonth } from 'date-fns';
import { useContext, useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { useTheme, type Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { DownIcon, LeftIcon, RightIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { Month, Week } from '@/ui/month';
import { useStyled } from '@/ui/use_styled';
import { useFollowing } from '../use_following';
import { getDayStart, getWeekStart, readDateText, toDateText, toDay } from './days';
import { type CalendarItem, getBusyDays } from './items';

interface CalendarHeadProps {
  today: number;
  selected: number;
  items: readonly CalendarItem[];
  onSelect: (day: number) => void;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    head: {
      paddingBottom: 4,
      borderBottomWidth: 1,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    row: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 4 },
    title: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 4 },
    titleText: { flexShrink: 1, fontSize: 16, fontWeight: '600', color: theme['text-basic-color'] },
    turned: { transform: [{ rotate: '180deg' }] },
    today: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 12 },
    todayText: { fontSize: 15, fontWeight: '600', color: theme['text-primary-color'] },
    // It stays in its place when there is nothing to go back from.
    idle: { opacity: 0.6 },
  });

/** Weeks begin with Monday here, whatever the user has chosen elsewhere. */
const MONDAY = 1;

/** As far as a finger goes that means to page. */
const SWIPE = 24;

const monthOf = (day: number) => format(getDayStart(day), 'yyyy-MM-01');

/** A dot at each day from `first` to `last` that holds something. */
const useMarks = (items: readonly CalendarItem[], first: number, last: number, selected: number) =>
  useMemo(() => {
    const busy = getBusyDays(items, first, last).map((day) => [toDateText(day), { marked: true }] as const);
    const marks: Record<string, { marked?: boolean; selected?: boolean }> = Object.fromEntries(busy);
    const day = toDateText(selected);
    return { ...marks, [day]: { ...marks[day], selected: true } };
  }, [items, first, last, selected]);

/** The week of the selected day, which opens to a month. */
export function CalendarHead({ today, selected, items, onSelect }: CalendarHeadProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const [isOpen, setIsOpen] = useState(false);
  const [month, setMonth] = useFollowing(monthOf(selected));
  const shown = getDayStart(readDateText(month));

  const first = getWeekStart(isOpen ? toDay(startOfMonth(shown)) : selected);
  const last = getWeekStart(isOpen ? toDay(lastDayOfMonth(shown)) : selected) + 6;
  const markedDates = useMarks(items, first, last, selected);

  const toggle = () => {
    // The week below is that of the selected day, whichever month was looked at.
    setMonth(monthOf(selected));
    setIsOpen(!isOpen);
  };
  const select = (day: number) => {
    setIsOpen(false);
    onSelect(day);
  };
  const days = {
    markedDates,
    firstDay: MONDAY,
    onDayPress: ({ dateString }: { dateString: string }) => select(readDateText(dateString)),
  };
  const page = (by: number) => {
    if (isOpen) setMonth(format(addMonths(shown, by), 'yyyy-MM-dd'));
    else onSelect(selected + 7 * by);
  };
  const swipe = Gesture.Pan()
    .runOnJS(true)
    .activeOffsetX([-SWIPE, SWIPE])
    .failOffsetY([-SWIPE, SWIPE])
    .onEnd(({ translationX }) => page(translationX < 0 ? 1 : -1));
  const goToToday = () => {
    setMonth(monthOf(today));
    onSelect(today);
  };
  const isAtToday = selected === today && month === monthOf(today);
  const period = isOpen ? 'month' : 'week';
  return (
    <View style={styles.head}>
      <View style={styles.row}>
        <Pressable role="button" aria-expanded={isOpen} onPress={toggle} style={styles.title}>
          <Text style={styles.titleText}>{locale?.formatDate(shown, 'LLLL yyyy')}</Text>
          <DownIcon size={18} style={isOpen && styles.turned} />
        </Pressable>
        <Pressable
          role="button"
          disabled={isAtToday}
          onPress={goToToday}
          style={[styles.today, isAtToday && styles.idle]}
        >
          <Text style={styles.todayText}>Today</Text>
        </Pressable>
        <IconButton label={`Previous ${period}`} onPress={() => page(-1)}>
          <LeftIcon color={theme['text-hint-color']} />
        </IconButton>
        <IconButton label={`Next ${period}`} onPress={() => page(1)}>
          <RightIcon color={theme['text-hint-color']} />
        </IconButton>
      </View>
      <GestureDetector gesture={swipe} touchAction="pan-y">
        <View>
          {isOpen ? (
            <Month hideTitle initialDate={month} {...days} />
          ) : (
            <Week current={toDateText(selected)} {...days} />
          )}
        </View>
      </GestureDetector>
    </View>
  );
}
