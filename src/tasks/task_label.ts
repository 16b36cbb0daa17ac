import { useContext } from 'react';
import { useSelector } from 'react-redux';
import { LocaleContext } from '@/core/locale';
import { getUsername } from '@/domain/discussions/titles';
import { useLabelNames } from '@/domain/labels';
import type { DateValue } from '@/domain/tasks/dates';
import { makeGetUser } from '@/domain/users/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

interface ShownTask {
  name?: string | null;
  niceId?: string | null | false;
  completed?: boolean;
  locked?: boolean;
  dueDate?: DateValue | null | false;
  isOverdue?: boolean;
  comments?: number | null | false;
  assignees?: readonly Id[] | null;
  labels?: readonly Id[] | null;
  unread?: number;
}

const getUser = makeGetUser();

/** What a task's look says, in words: screen readers take them in place of all that a tile or a row holds. */
export function useTaskLabel(task: ShownTask): string {
  const { name, niceId, completed, locked, dueDate, isOverdue, comments, assignees, labels, unread } = task;
  const locale = useContext(LocaleContext);
  const people = useSelector(({ users }: RootState) =>
    assignees?.flatMap((id) => getUsername(getUser(users.items, id), true) || []).join(', '),
  );
  const tags = useLabelNames(labels);
  return [
    name || 'New task',
    niceId,
    completed && 'done',
    locked && 'blocked',
    dueDate && `due ${locale?.formatDate(new Date(dueDate), 'date') ?? ''}`,
    isOverdue && 'overdue',
    people && `assigned to ${people}`,
    tags && `tags ${tags}`,
    comments && `${comments} ${comments === 1 ? 'comment' : 'comments'}`,
    unread && `${unread} unread`,
  ]
    .filter(Boolean)
    .join(', ');
}
