import type { Id, UserRecord } from '@/store/records';
import { NotHereYet } from '../not_here_yet';

export interface DiscussionProps {
  /** of the chat, the parent message, the task or the file, or the key of a doc's comments */
  id: Id;
  type: 'chat' | 'project' | 'thread' | 'task' | 'file' | 'doc';
  /** whom mentions can name */
  users?: readonly UserRecord[];
  docId?: Id;
  excludeRemoved?: boolean;
  hideSystem?: boolean;
  markAsRead?: boolean;
  showStatus?: boolean;
  botUseUserName?: boolean;
  systemAsAction?: boolean;
  smallActions?: boolean;
  pinnedMessage?: Id | null;
  pinnedMessageBy?: Id | null;
  placeholderCount?: number;
  emptyText?: string;
  inputPlaceholder?: string;
  inverted?: boolean;
  bottomOffset?: number;
  refreshBottomOffset?: number;
  canHideFromGuests?: boolean;
  allowedSpecialSuggestions?: readonly string[];
  /** the host shows its own banner of uploads */
  disableProgressBar?: boolean;
  webexJoinUrl?: string | null;
  zoomJoinUrl?: string | null;
  /** opens a message's thread */
  onThreadActivate?: (messageId: Id) => void;
  onNewMessage?: () => void;
}

/** TODO: Messages with a field to write the next one. */
export const Discussion = (_props: DiscussionProps) => <NotHereYet text="Messages aren't here yet." />;
