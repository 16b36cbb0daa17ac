import { useContext } from 'react';
import { useTheme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { chooseVisibility } from '@/domain/tasks/choices';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { HideIcon } from '@/ui/icon';
import { ActionItem, RowText } from '@/ui/action_item';

/** The roles that don't see the task. */
export function TaskVisibility({ id }: { id: Id }) {
  const hint = useTheme()['text-hint-color'];
  const roles = useContext(RolesAndPermissionsContext);
  const hidden = useTask(id, true)?.hidden;
  const canHide = useCanUser('hideTask');
  if (!canHide && !hidden?.length) return null;

  return (
    <ActionItem
      title="Visibility"
      icon={<HideIcon size={16} color={hint} />}
      onPress={canHide && (() => chooseVisibility(id))}
    >
      {hidden?.length ? (
        <RowText>Task hidden from {roles?.getRolesListString(hidden, true)}</RowText>
      ) : (
        <RowText prompt>Hide task from...</RowText>
      )}
    </ActionItem>
  );
}
