import { useRef, useState } from 'react';
import { alreadyTold, showFailure } from '@/core/errors';
import { copyToClipboard, isTempId } from '@/core/utils';
import { removeMessage, setMessageReaction } from '@/domain/messages/actions';
import { store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id, LabelRecord, MessageRecord } from '@/store/records';
import { pickEmoji } from '@/ui/emoji_picker';
import { deserialize } from '../mentions';
import { Menu, type MenuController } from '@/ui/menu';
import { endEditOf, type EditedMessage } from './use_edited_message';

/** What can be done to a message: one menu for a whole list. */
export function useMessageMenu(
  userLabels: readonly LabelRecord[],
  beginEdit: EditedMessage['begin'],
  onThreadActivate?: (id: Id) => void,
) {
  const controller = useRef<MenuController>(null);
  const [message, setMessage] = useState<MessageRecord>();
  const [show] = useState(() => (chosen: MessageRecord) => {
    setMessage(chosen);
    controller.current?.show();
  });

  const getEntries = ({ id, text, author, type, subtype }: MessageRecord) => {
    // The service doesn't know it yet, or never will.
    const isThere = !isTempId(id);
    const isOwn = isThere && !subtype && author === getCurrentUserId();
    return [
      isThere && {
        id: 'reaction',
        text: 'Add Reaction',
        onPress: () =>
          pickEmoji('Add Reaction', (colons) => setMessageReaction(id, colons).catch(showFailure)),
      },
      !!text && {
        id: 'copy',
        text: 'Copy Text',
        onPress: () => copyToClipboard(deserialize(text, store.getState().users.items, userLabels, true)),
      },
      isOwn &&
        !!text &&
        type !== 'gif' && { id: 'edit', text: 'Edit Message', onPress: () => beginEdit({ id, text }) },
      isThere &&
        !!onThreadActivate && { id: 'thread', text: 'Start a thread', onPress: () => onThreadActivate(id) },
      isOwn && {
        id: 'delete',
        text: 'Delete Message',
        destructive: true,
        onPress() {
          endEditOf(id);
          removeMessage(id).catch(alreadyTold);
        },
      },
    ];
  };
  const menu = (
    <Menu title="Message" provideController={controller} entries={message ? getEntries(message) : []} />
  );
  return { show, menu };
}
