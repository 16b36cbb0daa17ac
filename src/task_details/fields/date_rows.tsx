import { useRef, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { DateFormatSet } from '@/core/dates';
import { useTheme, type Theme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { DateTimeText } from '@/ui/date_time_text';
import { CalendarIcon, ReminderIcon, RemoveIcon, type IconProps } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';
import { ActionItem, RowText } from '@/ui/action_item';
import {
  TaskDueDatePicker,
  TaskReminderPicker,
  TaskStartDatePicker,
  type DatePickerController,
  type TaskDatePickerProps,
} from '@/shared/tasks/date_pickers';

interface TaskDateRowProps {
  id: Id;
  titleEnabled?: boolean;
  iconEnabled?: boolean;
  /** adds how far away the date is */
  fromNowEnabled?: boolean;
  dateFormat?: keyof DateFormatSet | (string & {});
}

interface Kind {
  field: 'due_date' | 'start_date' | 'reminder';
  title: string;
  prompt: string;
  Icon: ComponentType<IconProps>;
  Picker: ComponentType<Pick<TaskDatePickerProps<never>, 'id' | 'provideController'>>;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    value: { flexShrink: 1 },
    date: { fontSize: 16, lineHeight: 20 },
    fromNow: { fontSize: 13, lineHeight: 16, color: theme['text-hint-color'] },
  });

function makeDateRow({ field, title, prompt, Icon, Picker }: Kind) {
  return function TaskDateRow({
    id,
    titleEnabled = true,
    iconEnabled = true,
    fromNowEnabled,
    dateFormat = 'dateTimeShort',
  }: TaskDateRowProps) {
    const hint = useTheme()['text-hint-color'];
    const styles = useStyled(makeStyles);
    const picker = useRef<DatePickerController>(null);
    const task = useTask(id, true);
    const canEdit = useCanUser('editTaskDates', task?.created_by);
    const date = task?.[field];
    const clear = () => updateTask(id, { [field]: null }).catch(alreadyTold);
    return (
      <>
        <ActionItem
          title={titleEnabled ? title : undefined}
          icon={iconEnabled && <Icon size={16} color={hint} />}
          onPress={canEdit && (() => picker.current?.show())}
          accessory={
            canEdit &&
            date && (
              <IconButton label={`Remove ${title.toLowerCase()}`} onPress={clear}>
                <RemoveIcon size={16} color={hint} />
              </IconButton>
            )
          }
        >
          {date ? (
            <View style={styles.value}>
              <DateTimeText format={dateFormat} style={styles.date}>
                {date}
              </DateTimeText>
              {fromNowEnabled && (
                <DateTimeText fromNow style={styles.fromNow}>
                  {date}
                </DateTimeText>
              )}
            </View>
          ) : (
            canEdit && <RowText prompt>{prompt}</RowText>
          )}
        </ActionItem>
        {canEdit && <Picker id={id} provideController={picker} />}
      </>
    );
  };
}

export const TaskDueDate = makeDateRow({
  field: 'due_date',
  title: 'Due Date',
  prompt: 'Set due date',
  Icon: CalendarIcon,
  Picker: TaskDueDatePicker,
});

export const TaskStartDate = makeDateRow({
  field: 'start_date',
  title: 'Start Date',
  prompt: 'Set start date',
  Icon: CalendarIcon,
  Picker: TaskStartDatePicker,
});

export const TaskReminder = makeDateRow({
  field: 'reminder',
  title: 'Reminder',
  prompt: 'Set reminder',
  Icon: ReminderIcon,
  Picker: TaskReminderPicker,
});
