import Calendar, { type CalendarProps } from 'react-native-calendars/src/calendar';

type MonthProps = Pick<
  CalendarProps,
  'markedDates' | 'markingType' | 'firstDay' | 'showSixWeeks' | 'onDayPress'
>;

/** TODO: the app's colours and language. A month of days to tap. */
export const Month = (props: MonthProps) => <Calendar {...props} />;
