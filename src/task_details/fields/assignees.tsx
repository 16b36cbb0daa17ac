import { useTheme } from '@/core/theme';
import { isTempId } from '@/core/utils';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanUser } from '@/domain/permissions/can_user';
import { chooseAssignees } from '@/domain/tasks/choices';
import { useTask } from '@/domain/tasks/hooks';
import { isSubtaskTask } from '@/domain/tasks/rules';
import type { Id } from '@/store/records';
import { UserFaces } from '@/shared/people/avatars';
import { PeopleIcon } from '@/ui/icon';
import { ActionItem, RowText } from '@/ui/action_item';

interface TaskAssigneesProps {
  id: Id;
  /** draws nothing for those who can't add the first one */
  hideIfEmpty?: boolean;
  avatarSize?: number;
  maxUsersCount?: number;
  titleEnabled?: boolean;
  iconEnabled?: boolean;
}

export function TaskAssignees({
  id,
  hideIfEmpty = false,
  avatarSize = 24,
  maxUsersCount = 3,
  titleEnabled = true,
  iconEnabled = true,
}: TaskAssigneesProps) {
  const hint = useTheme()['text-hint-color'];
  const task = useTask(id, true);
  const parent = useTask(task?.task, true);
  // Only its owner sees a personal task, so there is nobody to do a part of it.
  const isPrivate = !task?.project && !!parent && !parent.project;
  const mayAssign = useCanUser(isSubtaskTask(task) ? 'assignToSubtask' : 'assignToTask', task?.created_by);
  const canAssign = mayAssign && !isPrivate;
  const assignees = task?.assignees ?? NO_ITEMS;
  if (isTempId(id) || ((hideIfEmpty || isPrivate) && !assignees.length && !canAssign)) return null;

  return (
    <ActionItem
      title={titleEnabled ? 'Assignees' : undefined}
      icon={iconEnabled && <PeopleIcon size={16} color={hint} />}
      onPress={canAssign && (() => chooseAssignees(id))}
    >
      {assignees.length ? (
        <UserFaces users={assignees} size={avatarSize} maxUsersCount={maxUsersCount} />
      ) : (
        canAssign && <RowText prompt>Add assignees</RowText>
      )}
    </ActionItem>
  );
}
