import { endOfDay, startOfDay } from 'date-fns';
import { createAlert } from '@/core/alerts';
import type { DateValue } from '@/domain/tasks/dates';
import type { MilestoneRecord } from '@/store/records';

// A task in a milestone keeps its dates inside the milestone's. A plain list binds nothing.

type MaybeMilestone = MilestoneRecord | null | undefined;

function refuse(showAlert: boolean | undefined, text: string) {
  if (showAlert) createAlert('default', text);
  return false;
}

export function canChangeDueDate(
  dueDate: DateValue | null | undefined,
  milestone: MaybeMilestone,
  showAlert?: boolean,
): boolean {
  if (!dueDate || !milestone || milestone.is_list) return true;
  const due = new Date(dueDate);
  if (milestone.start && due < new Date(milestone.start)) {
    return refuse(showAlert, 'Task tied to milestone cannot end earlier than milestone start date');
  }
  if (milestone.end && due > endOfDay(milestone.end)) {
    return refuse(showAlert, 'Task tied to a milestone cannot end after the milestone end date.');
  }
  return true;
}

export function canChangeStartDate(
  startDate: DateValue | null | undefined,
  milestone: MaybeMilestone,
  showAlert?: boolean,
): boolean {
  if (!startDate || !milestone || milestone.is_list) return true;
  const start = new Date(startDate);
  if (milestone.end && start > new Date(milestone.end)) {
    return refuse(showAlert, 'Task tied to milestone cannot start after the milestone end date');
  }
  if (milestone.start && start < startOfDay(milestone.start)) {
    return refuse(showAlert, 'Task tied to a milestone cannot start earlier than milestone start date.');
  }
  return true;
}
