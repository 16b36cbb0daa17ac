import type { Id } from '@/store/records';

export interface ChatTitleProps {
  chatId: Id;
  header?: boolean;
}

/** TODO: A chat's name or its people. */
export const ChatTitle = (_props: ChatTitleProps) => null;
