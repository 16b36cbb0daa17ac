import { useContext, useState } from 'react';
import { LocaleContext } from '@/core/locale';
import { useMilestone } from '@/domain/milestones/hooks';
import { useProjectHasAutoMilestones } from '@/domain/projects/hooks';
import { updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import type { Id, IsoDate } from '@/store/records';
import { DateTimePicker } from '@/ui/date_time_picker';
import { useController, type ProvideController } from '@/ui/use_controller';
import {
  askStartDateChange,
  changeDueDate,
  getDueDateChange,
  type DueDateChange,
  type StartDateChange,
} from '@/domain/tasks/date_changes';

// They draw nothing until their controller's `show` is called, and then change the task themselves, unless the owner
// takes the change with `onChange`.

export interface DatePickerController {
  show: () => void;
  hide: () => void;
}

export interface TaskDatePickerProps<Change> {
  id: Id;
  onChange?: (change: Change) => void;
  provideController?: ProvideController<DatePickerController>;
}

// The alert has told why the service refused.
const ignore = () => undefined;

function Picker({
  title,
  value,
  onPick,
  provideController,
}: Pick<TaskDatePickerProps<never>, 'provideController'> & {
  title: string;
  value?: IsoDate | null;
  onPick: (date: Date) => void;
}) {
  const [visible, setVisible] = useState(false);
  const hide = () => setVisible(false);
  useController(provideController, { show: () => setVisible(true), hide });
  return (
    <DateTimePicker
      visible={visible}
      title={title}
      value={value ? new Date(value) : null}
      onConfirm={(date) => {
        hide();
        onPick(date);
      }}
      onCancel={hide}
    />
  );
}

export function TaskDueDatePicker({ id, onChange, provideController }: TaskDatePickerProps<DueDateChange>) {
  const task = useTask(id, true);
  const milestone = useMilestone(task?.milestone, true);
  const hasAutoMilestones = useProjectHasAutoMilestones(task?.project);
  const pick = (date: Date) => {
    if (!task) return;
    const change = getDueDateChange(task, date);
    if (change.nextDate === task.due_date) return;
    if (onChange) onChange(change);
    // Automatic milestones follow their tasks.
    else changeDueDate(task, hasAutoMilestones ? null : milestone, change).catch(ignore);
  };
  return (
    <Picker title="Due Date" value={task?.due_date} onPick={pick} provideController={provideController} />
  );
}

export function TaskStartDatePicker({
  id,
  onChange,
  provideController,
}: TaskDatePickerProps<StartDateChange>) {
  const task = useTask(id, true);
  const locale = useContext(LocaleContext);
  const write = (date: Date) => locale?.formatDate(date, 'fullDateTime') ?? date.toLocaleString();
  const pick = async (date: Date) => {
    if (!task || date.toISOString() === task.start_date) return;
    const change = await askStartDateChange(task, date, write);
    if (!change) return;
    if (onChange) onChange(change);
    else await updateTask(task.id, { start_date: change.nextDate, due_date: change.nextDueDate });
  };
  return (
    <Picker
      title="Start Date"
      value={task?.start_date}
      onPick={(date) => void pick(date).catch(ignore)}
      provideController={provideController}
    />
  );
}

export function TaskReminderPicker({
  id,
  onChange,
  provideController,
}: TaskDatePickerProps<{ nextDate: IsoDate }>) {
  const task = useTask(id, true);
  const pick = (date: Date) => {
    const nextDate = date.toISOString();
    if (onChange) onChange({ nextDate });
    else if (task) updateTask(task.id, { reminder: nextDate }).catch(ignore);
  };
  return (
    <Picker title="Reminder" value={task?.reminder} onPick={pick} provideController={provideController} />
  );
}
