import type { ComponentType } from 'react';
import type { CustomFieldRecord, TaskRecord } from '@/store/records';
import {
  CalendarIcon,
  CheckCircleIcon,
  CheckIcon,
  type IconProps,
  LabelIcon,
  ListIcon,
  NotificationIcon,
  NumberIcon,
  PlusIcon,
  StopwatchIcon,
} from '@/ui/icon';

/** A column of the tasks as a table. Its head shows the icon and the name, and nothing without an icon. */
export interface TasksViewColumn {
  /** the task's field, or the id of a custom field */
  accessor: string;
  name: string;
  width: number;
  minWidth?: number;
  disableSortBy?: boolean;
  ignoreOnPrint?: boolean;
  HeaderIcon?: ComponentType<IconProps>;
  /** what the cell shows; missing where it is the task's field */
  getValue?: (task: TaskRecord) => unknown;
}

type Column = [accessor: string, name: string, width: number, HeaderIcon: ComponentType<IconProps>];

const FIXED = ['group', 'complete', 'name'];

const COLUMNS: Column[] = [
  ['task_group', 'common:Status', 150, CheckCircleIcon],
  ['milestone', 'common:List', 150, ListIcon],
  ['due_date', 'common:Due Date', 150, CalendarIcon],
  ['labels', 'labels:Tags', 150, LabelIcon],
  ['start_date', 'common:Start Date', 150, CalendarIcon],
  ['created_at', 'common:Created At', 150, PlusIcon],
  ['completed_on', 'common:Completed', 150, CheckIcon],
  ['reminder', 'common:Reminder', 150, NotificationIcon],
  ['story_points', 'common:Story Points', 145, NumberIcon],
  ['tracked_time', 'time-tracking:Tracked Time', 165, StopwatchIcon],
];

/** In the order that the user has given them; columns that it doesn't name come behind. */
export function getScreenColumns(
  customFields: readonly CustomFieldRecord[],
  columnsOrder: readonly string[] | undefined,
  translate: (key: string) => string,
): TasksViewColumn[] {
  const columns: TasksViewColumn[] = [
    { accessor: 'group', name: 'Group', width: 24, minWidth: 24, disableSortBy: true, ignoreOnPrint: true },
    {
      accessor: 'complete',
      name: translate('common:Complete'),
      width: 28,
      minWidth: 28,
      disableSortBy: true,
      ignoreOnPrint: true,
    },
    { accessor: 'name', name: translate('common:Name'), width: 400, disableSortBy: true },
    ...COLUMNS.map(([accessor, name, width, HeaderIcon]) => ({
      accessor,
      name: translate(name),
      width,
      HeaderIcon,
    })),
    ...customFields.map(({ id, name = '' }) => ({
      accessor: id,
      name,
      width: 180,
      getValue: (task: TaskRecord) => task.fields?.find((field) => field.id === id)?.value,
    })),
  ];
  if (!columnsOrder?.length) return columns;

  const order = [...FIXED, ...columnsOrder];
  const getPlace = ({ accessor }: TasksViewColumn) => {
    const place = order.indexOf(accessor);
    return place < 0 ? order.length : place;
  };
  return columns.sort((a, b) => getPlace(a) - getPlace(b));
}
