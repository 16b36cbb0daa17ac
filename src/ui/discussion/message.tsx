import type { ReactNode } from 'react';
import { Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Id, LabelRecord, MessageRecord, UserRecord } from '@/store/records';

export interface MessageProps {
  currentMessage?: MessageRecord;
  /** the one drawn above */
  previousMessage?: MessageRecord;
  /** the one drawn below */
  nextMessage?: MessageRecord;
  showDay?: boolean;
  renderDay?: (props: MessageProps) => ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  pinnedMessage?: Id | null;
  pinnedMessageBy?: Id | null;
  botUseUserName?: boolean;
  systemAsAction?: boolean;
  smallActions?: boolean;
  showStatus?: boolean;
  editingMessageId?: Id | null;
  onOpenFilePreview?: (fileId: Id) => void;
  /** a tap on the text */
  onPress?: () => void;
  onThreadActivate?: (messageId: Id) => void;
  onSeenByPress?: (userIds: readonly Id[]) => void;
  /** the link to the thread */
  showThreadCTA?: boolean;
  users?: readonly UserRecord[];
  userLabels?: readonly LabelRecord[];
  timeFormat?: string;
}

/** TODO: all but the text. A message in a list. */
export const Message = ({ currentMessage, containerStyle, onPress }: MessageProps) => (
  <View style={containerStyle}>
    <Text onPress={onPress}>{currentMessage?.text}</Text>
  </View>
);
