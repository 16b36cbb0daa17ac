import { addDays, differenceInDays, subDays } from 'date-fns';
import { updateMilestone } from '@/domain/milestones/actions';
import { updateTask } from './actions';
import { canChangeDueDate } from './rules';
import { confirm } from '@/platform/confirm';
import type { IsoDate, MilestoneRecord, TaskRecord } from '@/store/records';

// What follows when the user sets one of a task's dates: the other date may have to move with it, and the task stays
// within its milestone. Nothing is sent before every question has been answered with yes.

/** In days: how far the other date is put away when the two would change places. */
const DISTANCE = 2;

export interface DueDateChange {
  nextDate: IsoDate;
  /** only when the start date has to move */
  nextStartDate?: IsoDate;
}

export interface StartDateChange {
  nextDate: IsoDate;
  /** only when the user has agreed to move the due date */
  nextDueDate?: IsoDate;
}

/** A due date that lies a day or more before the start takes the start along. */
export function getDueDateChange({ start_date }: TaskRecord, due: Date): DueDateChange {
  const isBeforeStart = !!start_date && differenceInDays(due, start_date) < 0;
  return {
    nextDate: due.toISOString(),
    nextStartDate: isBeforeStart ? subDays(due, DISTANCE).toISOString() : undefined,
  };
}

/** `milestone`: the one that binds the task's dates, if any does. */
export async function changeDueDate(
  { id }: TaskRecord,
  milestone: MilestoneRecord | null | undefined,
  { nextDate, nextStartDate }: DueDateChange,
): Promise<void> {
  // No task moves the start of its milestone: a date before it is refused with an alert.
  if (milestone && !canChangeDueDate(nextDate, { ...milestone, end: null }, true)) return;
  if (milestone && !canChangeDueDate(nextDate, milestone)) {
    if (!(await shouldExtendTaskMilestone(milestone))) return;
    await updateMilestone(milestone.id, { end: Date.parse(nextDate) });
  }
  await updateTask(id, { due_date: nextDate, start_date: nextStartDate });
}

const shouldExtendTaskMilestone = ({ name }: MilestoneRecord) =>
  confirm({
    title: 'Selected due date is after the end of the milestone.',
    message: `Would you like to extend “${name}” to the new due date?`,
  });

/** A start that lies a day or more after the due date needs a new due date; undefined when the user wants none. */
export async function askStartDateChange(
  { due_date }: TaskRecord,
  start: Date,
  formatDate: (date: Date) => string,
): Promise<StartDateChange | undefined> {
  const nextDate = start.toISOString();
  if (!due_date || differenceInDays(start, due_date) <= 0) return { nextDate };
  const due = addDays(start, DISTANCE);
  const agrees = await confirm({
    title: 'Selected start date is after the due date.',
    message: `Would you like to change the due date to ${formatDate(due)}?`,
  });
  return agrees ? { nextDate, nextDueDate: due.toISOString() } : undefined;
}
