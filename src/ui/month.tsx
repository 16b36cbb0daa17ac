import type { Day, Locale } from 'date-fns';
import { useContext, useMemo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Calendar, { type CalendarProps } from 'react-native-calendars/src/calendar';
import WeekOfDays from 'react-native-calendars/src/expandableCalendar/week';
import type { DateData } from 'react-native-calendars/src/types';
import XDate from 'xdate';
import { formatDate, LOCALES } from '@/core/dates';
import { useThemeName, type Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { IconButton } from './icon_button';
import { LeftIcon, RightIcon } from './icon';
import { useStyled } from './use_styled';

interface MonthProps extends Pick<
  CalendarProps,
  'markedDates' | 'firstDay' | 'showSixWeeks' | 'onDayPress' | 'onMonthChange'
> {
  /** a day of the month to begin with, such as "2026-03-01"; this month without it */
  initialDate?: string;
  /** without the line that names the month and pages to others */
  hideTitle?: boolean;
}

const DAY_SIZE = 44;

/** For the parts that the library draws itself. */
const makeCalendarTheme = (theme: Theme) => ({
  calendarBackground: theme['background-basic-color-1'],
  dayTextColor: theme['text-basic-color'],
  todayTextColor: theme['text-primary-color'],
  textDisabledColor: theme['text-hint-color'],
  textDayFontFamily: undefined,
  textDayFontWeight: '400' as const,
  weekVerticalMargin: 0,
  stylesheet: { expandable: { main: { week: { flexDirection: 'row', justifyContent: 'space-around' } } } },
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    title: {
      flex: 1,
      textAlign: 'center',
      fontSize: 16,
      fontWeight: '600',
      color: theme['text-basic-color'],
    },
    name: { flex: 1, paddingVertical: 4, textAlign: 'center', fontSize: 12, color: theme['text-hint-color'] },
    // As wide as its column, so that the days of a period touch.
    day: {
      alignSelf: 'stretch',
      minWidth: DAY_SIZE,
      height: DAY_SIZE,
      alignItems: 'center',
      justifyContent: 'center',
    },
    period: { ...StyleSheet.absoluteFill, marginVertical: 3 },
    periodStart: { borderTopLeftRadius: DAY_SIZE / 2, borderBottomLeftRadius: DAY_SIZE / 2 },
    periodEnd: { borderTopRightRadius: DAY_SIZE / 2, borderBottomRightRadius: DAY_SIZE / 2 },
    circle: {
      position: 'absolute',
      top: 3,
      bottom: 3,
      width: DAY_SIZE - 6,
      borderRadius: DAY_SIZE / 2,
    },
    selected: { backgroundColor: theme['background-primary-color'] },
    date: { marginTop: 5, fontSize: 16, lineHeight: 20, color: theme['text-basic-color'] },
    otherMonth: { color: theme['text-hint-color'] },
    today: { fontWeight: '700', color: theme['text-primary-color'] },
    selectedDate: { color: theme['text-control-color'] },
    dot: { width: 4, height: 4, marginTop: 1, borderRadius: 2 },
    marked: { backgroundColor: theme['text-primary-color'] },
    markedSelected: { backgroundColor: theme['text-control-color'] },
  });

const DAYS = [0, 1, 2, 3, 4, 5, 6] as const;
const MONTHS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11] as const;

/** The calendar's look and language. It reads both only when it is built, so a change of `key` has to build it anew. */
function useCalendarLook() {
  const locale = useContext(LocaleContext);
  const language = locale?.language ?? 'en';
  useMemo(() => speak(language, LOCALES[language] ?? LOCALES.en), [language]);
  return {
    key: `${useThemeName()} ${language}`,
    theme: useStyled(makeCalendarTheme) as CalendarProps['theme'],
    firstDay: locale?.weekStart ?? 0,
  };
}

/** Days are read aloud by the names that the calendar's own date library knows. */
function speak(language: string, { localize }: Locale) {
  XDate.locales[language] = {
    monthNames: MONTHS.map((month) => localize.month(month)),
    monthNamesShort: MONTHS.map((month) => localize.month(month, { width: 'abbreviated' })),
    dayNames: DAYS.map((day) => localize.day(day)),
    dayNamesShort: DAYS.map((day) => localize.day(day, { width: 'abbreviated' })),
  };
  XDate.defaultLocale = language;
}

interface DayProps {
  date?: DateData;
  state?: string;
  marking?: NonNullable<CalendarProps['markedDates']>[string];
  accessibilityLabel?: string;
  children?: ReactNode;
  onPress?: (date?: DateData) => void;
}

/**
 * The library's own day makes its styles anew each time that it is drawn, which takes most of a month's time, and is no
 * button in the months before and after.
 */
function MonthDay({ date, state, marking, accessibilityLabel, children, onPress }: DayProps) {
  const themed = useStyled(makeStyles);
  const { selected: isSelected, color: periodColor, textColor, startingDay, endingDay } = marking ?? {};
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel?.trim()}
      onPress={() => onPress?.(date)}
      style={themed.day}
    >
      {periodColor && (
        <View
          style={[
            themed.period,
            { backgroundColor: periodColor },
            startingDay && themed.periodStart,
            endingDay && themed.periodEnd,
          ]}
        />
      )}
      <View style={[themed.circle, isSelected && themed.selected]} />
      <Text
        style={[
          themed.date,
          state === 'disabled' && themed.otherMonth,
          state === 'today' && themed.today,
          isSelected && themed.selectedDate,
          textColor && { color: textColor },
        ]}
      >
        {children}
      </Text>
      <View style={[themed.dot, marking?.marked && (isSelected ? themed.markedSelected : themed.marked)]} />
    </Pressable>
  );
}

/** A month of days to tap, in the app's colours and the user's language. */
export function Month({ hideTitle, ...calendar }: MonthProps) {
  const { key, ...look } = useCalendarLook();
  return (
    <Calendar
      testID="month" // in a browser the page's styles know it, and the week, by this name
      key={key}
      {...look}
      {...calendar}
      customHeader={hideTitle ? NamesOfDays : MonthHead}
      dayComponent={MonthDay}
    />
  );
}

interface WeekProps extends Pick<CalendarProps, 'markedDates' | 'firstDay' | 'onDayPress'> {
  /** the chosen day, such as "2026-03-01"; its week is shown */
  current: string;
}

/** The week of a day, in the look of a month. */
export function Week(week: WeekProps) {
  const { key, ...look } = useCalendarLook();
  return (
    <View style={styles.week}>
      <NamesOfDays firstDay={week.firstDay ?? look.firstDay} />
      <WeekOfDays testID="week" key={key} {...look} {...week} dayComponent={MonthDay} />
    </View>
  );
}

interface MonthHeadProps {
  firstDay: number;
  /** the month of the calendar's own date library */
  month: { getFullYear: () => number; getMonth: () => number };
  addMonth: (count: number) => void;
}

function MonthHead({ firstDay, month, addMonth }: MonthHeadProps) {
  const themed = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const title = formatDate(new Date(month.getFullYear(), month.getMonth()), 'LLLL yyyy', locale?.getLocale());
  return (
    <>
      <View style={styles.row}>
        <IconButton label="Previous month" onPress={() => addMonth(-1)}>
          <LeftIcon />
        </IconButton>
        <Text role="heading" aria-level={2} style={themed.title}>
          {title}
        </Text>
        <IconButton label="Next month" onPress={() => addMonth(1)}>
          <RightIcon />
        </IconButton>
      </View>
      <NamesOfDays firstDay={firstDay} />
    </>
  );
}

/** Each day says its whole name by itself, so these are for the eye alone. */
function NamesOfDays({ firstDay }: Pick<MonthHeadProps, 'firstDay'>) {
  const themed = useStyled(makeStyles);
  const { localize } = useContext(LocaleContext)?.getLocale() ?? LOCALES.en;
  return (
    <View aria-hidden style={styles.row}>
      {DAYS.map((day) => (
        <Text key={day} numberOfLines={1} style={themed.name}>
          {localize.day(((firstDay + day) % 7) as Day, { width: 'abbreviated' })}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  week: { paddingHorizontal: 5 },
});
