import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';
import type { DateValue } from '@/domain/tasks/dates';
import { DateTimeText } from '@/ui/date_time_text';
import { CalendarIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

/** Whether an open task is late. It turns by itself, while the task is shown. */
export const useIsOverdue = (dueDate: DateValue | null | undefined, completed: boolean | undefined) =>
  useUpdatingMemo(
    () => !completed && !!dueDate && Date.now() > new Date(dueDate).getTime(),
    [completed, dueDate],
  );

interface DueDateProps {
  date: DateValue;
  isOverdue: boolean;
  iconSize: number;
  /** its size and weight; the colour says how the task stands */
  style?: StyleProp<TextStyle>;
}

/** The day on which a task is due, wherever tasks are listed. */
export function DueDate({ date, isOverdue, iconSize, style }: DueDateProps) {
  const styles = useStyled(makeStyles);
  const { color } = isOverdue ? styles.overdue : styles.open;
  return (
    <View style={styles.line}>
      <CalendarIcon size={iconSize} color={color} />
      <DateTimeText format="date" style={[style, { color }]}>
        {date}
      </DateTimeText>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
    open: { color: theme['text-hint-color'] },
    overdue: { color: theme['text-danger-color'] },
  });
