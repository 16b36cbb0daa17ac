import { useContext } from 'react';
import { alreadyTold } from '@/core/errors';
import { hideFrom } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { useTheme } from '@/core/theme';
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
        onSubmit: (choice: { hidden: Id[] }) => void changeHidden(id, choice.hidden).catch(alreadyTold),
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

/** Compares with the task as it is now: a colleague may have changed it while the choice was open. */
async function changeHidden(id: Id, wanted: readonly Id[]) {
  const hidden = getTask(id)?.hidden ?? [];
  const toReveal = hidden.filter((role) => !wanted.includes(role));
  const toHide = wanted.filter((role) => !hidden.includes(role));
  if (toReveal.length) await setTaskVisibility(id, true, toReveal);
  if (toHide.length) await setTaskVisibility(id, false, toHide);
}
