import type { ReactNode } from 'react';
import { useCanUser } from '@/domain/permissions/can_user';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import type { Handed } from '@/domain/containers';
import type { UserRecord } from '@/store/records';

interface UserChatButtonProps extends Pick<Handed<UserRecord>, 'id' | 'role' | 'pending'> {
  /** the button */
  children: ReactNode;
}

/** Shows its button only to those who may start a chat with that person. */
export function UserChatButton({ id, role, pending, children }: UserChatButtonProps) {
  const { chat_disabled, client_chat_disabled } = useCurrentTeam() ?? {};
  const me = useCurrentUser();
  const canChat = useCanUser('fullChat');
  const canChatWithGuests = useCanUser('guestChat');
  const canChatWithOwner = useCanUser('ownerChat');
  const isGuestChatOpen = canChatWithGuests && !client_chat_disabled;
  const isOwnerChatOpen = canChatWithOwner && !client_chat_disabled;

  const isClosed =
    chat_disabled ||
    ((me?.role === 'client' || role === 'client') && !isGuestChatOpen) ||
    (role === 'owner' && !isOwnerChatOpen) ||
    id === me?.id ||
    pending;
  if (isClosed || !(canChat || canChatWithGuests || canChatWithOwner)) return null;
  return children;
}
