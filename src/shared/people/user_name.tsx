import { useTranslation } from 'react-i18next';
import { UserContainer } from '@/domain/containers';
import { getUsername } from '@/domain/discussions/titles';
import type { Id } from '@/store/records';
import { UserStatusMarker } from './user_status_marker';

export interface UserNameProps {
  id: Id | null | undefined;
  /** marks who was invited and has not joined yet */
  showPending?: boolean;
  /** adds the emoji of the member's status */
  showStatus?: boolean;
  firstNameOnly?: boolean;
}

function PendingMark() {
  const { t } = useTranslation('common');
  return `\u00a0(${t('pending')})`;
}

/** A member's name, or the address of one without a name, as bare text for the caller's text element. */
export const UserName = ({ id, showPending, showStatus, firstNameOnly }: UserNameProps) => (
  <UserContainer id={id}>
    {(user) => (
      <>
        {getUsername(user, !firstNameOnly)}
        {showPending && user.pending && <PendingMark />}
        {showStatus && user.user_id && <UserStatusMarker userId={user.user_id} />}
      </>
    )}
  </UserContainer>
);
