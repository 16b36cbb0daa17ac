import { isTempId } from '@/core/utils';
import { useCanUser } from '@/domain/permissions/can_user';
import { useUser } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import { LabelsList } from '@/shared/labels_list';

/** The tags of a person, for those who may see them. */
export function UserLabels({ id }: { id: Id }) {
  const user = useUser(id);
  const canEdit = useCanUser('editUser');
  const canSee = useCanUser(user?.role === 'client' ? 'viewClientUserLabels' : 'viewUserLabels');
  if (isTempId(id) || !(canEdit || canSee)) return null;
  return <LabelsList labels={user?.labels} />;
}
