import {
  addDays,
  endOfDay,
  endOfISOWeek,
  endOfMonth,
  endOfWeek,
  startOfDay,
  startOfISOWeek,
  startOfMonth,
  subDays,
} from 'date-fns';
import { toTime } from '@/domain/sorting';
import type { TaskRecord } from '@/store/records';
import { DERIVED, type Tasks } from './collect';
import type { TaskProps, ViewTaskGroup } from './group';

/** By the id of the group. */
export type Captions = Readonly<Record<string, string>>;

interface Options {
  baseProps?: TaskProps;
  captions: Captions;
}

type Period = readonly [start: number, end: number];

// Taking the period apart costs half of the grouping when a first screen sorts in thousands of tasks.
const isIn = (period: Period, time: number) => time >= period[0] && time <= period[1];

/** What a time is compared with, worked out once for all tasks, and the dates that groups set. */
function getPeriods(now: number) {
  const today: Period = [startOfDay(now).getTime(), endOfDay(now).getTime()];
  const nextMonth = addDays(endOfMonth(now), 1);
  return {
    today,
    yesterday: [startOfDay(subDays(now, 1)).getTime(), today[0] - 1] as Period,
    week: [startOfISOWeek(now).getTime(), endOfISOWeek(now).getTime()] as Period,
    month: [startOfMonth(now).getTime(), endOfMonth(now).getTime()] as Period,
    endOfWeek: endOfWeek(now).getTime(),
    startOfNextMonth: endOfDay(nextMonth).getTime(),
  };
}

const toGroups = (
  buckets: readonly [id: string, tasks: Tasks, defaults: TaskProps, taskProps?: TaskProps][],
  { baseProps, captions }: Options,
): ViewTaskGroup[] =>
  buckets
    .filter(([, tasks]) => tasks.length > 0)
    .map(([id, tasks, defaults, taskProps]) => ({
      ...DERIVED,
      id,
      name: captions[id] ?? '',
      tasks,
      defaultTaskProps: { ...defaults, ...baseProps },
      ...(taskProps && { taskProps }),
    }));

/** Open tasks by when they are due; personal tasks are in none. A task that was due earlier today is in two. */
export function getDateTaskGroups(
  tasks: Tasks,
  { withStartToday, ...options }: Options & { withStartToday?: boolean },
): ViewTaskGroup[] {
  const now = Date.now();
  const periods = getPeriods(now);
  const { today, week, month } = periods;
  const overdue: TaskRecord[] = [];
  const startToday: TaskRecord[] = [];
  const dueToday: TaskRecord[] = [];
  const thisWeek: TaskRecord[] = [];
  const thisMonth: TaskRecord[] = [];
  const other: TaskRecord[] = [];
  const noDueDate: TaskRecord[] = [];

  for (const task of tasks) {
    if (task.completed || task.archived || !(task.task_group || task.task)) continue;
    const startsToday = !!withStartToday && isIn(today, toTime(task.start_date, NaN));
    if (startsToday) startToday.push(task);
    if (!task.due_date) noDueDate.push(task);
    if (!task.due_date || startsToday) continue;

    const due = toTime(task.due_date, NaN);
    const isOverdue = now > due;
    const isDueToday = isIn(today, due);
    if (isOverdue) overdue.push(task);
    if (isDueToday) dueToday.push(task);
    if (isOverdue || isDueToday) continue;
    if (isIn(week, due)) thisWeek.push(task);
    else if (isIn(month, due)) thisMonth.push(task);
    else other.push(task);
  }

  const dueAt = (due_date: number | null): TaskProps => ({ due_date });
  const starting = { start_date: today[0] };
  return toGroups(
    [
      ['overdue', overdue, dueAt(periods.yesterday[1]), dueAt(periods.yesterday[1])],
      ['startToday', startToday, starting, starting],
      ['today', dueToday, dueAt(today[1]), dueAt(today[1])],
      ['thisWeek', thisWeek, dueAt(periods.endOfWeek), dueAt(periods.endOfWeek)],
      ['thisMonth', thisMonth, dueAt(month[1]), dueAt(month[1])],
      ['other', other, dueAt(periods.startOfNextMonth), dueAt(periods.startOfNextMonth)],
      ['noDueDate', noDueDate, {}, dueAt(null)],
    ],
    options,
  );
}

/** Completed tasks by when that was. */
export function getDateCompletedTaskGroups(tasks: Tasks, options: Options): ViewTaskGroup[] {
  const { today, yesterday, week, month, ...ends } = getPeriods(Date.now());
  const periods = [today, yesterday, week, month];
  const buckets: TaskRecord[][] = [[], [], [], [], []];
  for (const task of tasks) {
    const time = toTime(task.completed_on, NaN);
    if (Number.isNaN(time) || !task.completed || task.archived) continue;
    const place = periods.findIndex((period) => isIn(period, time));
    buckets.at(place)!.push(task); // the last one is for all that are older
  }
  const [completedToday, completedYesterday, thisWeek, thisMonth, older] = buckets as [
    TaskRecord[],
    TaskRecord[],
    TaskRecord[],
    TaskRecord[],
    TaskRecord[],
  ];
  return toGroups(
    [
      ['todayCompleted', completedToday, { due_date: today[1] }],
      ['yesterdayCompleted', completedYesterday, { due_date: today[1] }],
      ['thisWeekCompleted', thisWeek, { due_date: ends.endOfWeek }],
      ['thisMonthCompleted', thisMonth, { due_date: month[1] }],
      ['allCompleted', older, { due_date: ends.startOfNextMonth }],
    ],
    options,
  );
}
