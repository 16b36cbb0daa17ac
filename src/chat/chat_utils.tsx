import type { Id } from '@/store/records';

export interface ChatUtilsProps {
  chatId: Id;
}

/** TODO: What can be done to a chat as a whole. */
export const ChatUtils = (_props: ChatUtilsProps) => null;
