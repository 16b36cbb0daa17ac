import type { Id } from '@/store/records';

export interface MeetingButtonProps {
  /** the chat or discussion that the meeting belongs to */
  chatId?: Id;
  topic?: string;
  /** of a meeting that runs already */
  zoomJoinUrl?: string | null;
  webexJoinUrl?: string | null;
}

/** TODO: Begins or joins a meeting. */
export const MeetingButton = (_props: MeetingButtonProps) => null;
