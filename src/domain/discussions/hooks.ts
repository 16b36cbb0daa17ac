import { NO_ITEMS } from '@/domain/list_selector';
import type { Id } from '@/store/records';

/** A chat, or a member whom the user has no chat with yet: then `id` is the member's. */
export interface ChatItem {
  id: Id;
  title?: string;
  members: readonly Id[];
  showStatus?: boolean;
  isUser?: boolean;
}

/** TODO: The user's chats and people, as the side menu and the share screen list them. */
export const useChatItems = (_searchTerm?: string, _maxCount?: number): readonly ChatItem[] => NO_ITEMS;
