import { useContext } from 'react';
import { alreadyTold } from '@/core/errors';
import { hideFrom } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { useTheme } from '@/core/theme';
import { changeHidden } from '@/domain/hidden_resources';
import { useCanUser } from '@/domain/permissions/can_user';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { setTaskVisibility } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import { getTask } from '@/domain/accessors';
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

  const choose = () =>
    showModal(
      hideFrom({
        title: 'Hide task from',
        hidden,
        // A colleague may have changed it while the choice was open.
        onSubmit: (choice) =>
          void changeHidden(getTask(id)?.hidden, choice.hidden, (visible, roles) =>
            setTaskVisibility(id, visible, roles),
          ).catch(alreadyTold),
      }),
    );
  return (
    <ActionItem title="Visibility" icon={<HideIcon size={16} color={hint} />} onPress={canHide && choose}>
      {hidden?.length ? (
        <RowText>Task hidden from {roles?.getRolesListString(hidden, true)}</RowText>
      ) : (
        <RowText prompt>Hide task from...</RowText>
      )}
    </ActionItem>
  );
}
