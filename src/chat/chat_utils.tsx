import { alreadyTold, showFailure } from '@/core/errors';
import { leaveDiscussion, removeDiscussion } from '@/domain/discussions/actions';
import { useChat } from '@/domain/discussions/hooks';
import { useCurrentUserId } from '@/domain/users/hooks';
import { dismissAllModals } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { TopBarMenu } from '@/ui/top_bar_menu';

export interface ChatUtilsProps {
  chatId: Id;
}

/** Whoever made a group can remove it, the others can leave it. */
export function ChatUtils({ chatId }: ChatUtilsProps) {
  const chat = useChat(chatId);
  const userId = useCurrentUserId();
  if (!chat?.members?.length || chat.type !== 'group') return null;
  const isOwner = chat.members.some(({ id, is_owner }) => is_owner && id === userId);

  // The chat's screen has to go first: it would ask for the chat again, and might still get it.
  const remove = async () => {
    await dismissAllModals();
    removeDiscussion(chatId, true).catch(showFailure);
  };
  const leave = async () => {
    await dismissAllModals();
    leaveDiscussion(chatId).catch(alreadyTold);
  };
  return (
    <TopBarMenu
      label="Chat menu"
      entries={[
        isOwner && { id: 'delete', text: 'Remove chat', destructive: true, onPress: remove },
        !isOwner && { id: 'leave', text: 'Leave chat', onPress: leave },
      ]}
    />
  );
}
