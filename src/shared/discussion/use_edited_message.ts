import { useEffect, useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { trackEvent } from '@/core/tracking';
import { updateMessage } from '@/domain/messages/actions';
import { keepRefusedTexts } from '@/domain/refused_texts';
import { store } from '@/store';
import type { Id, MessageRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { readBackMentions, serializeMentions, type MentionWords } from './mention_texts';

export interface EditedMessage {
  /** null while nothing is edited */
  messageId: Id | null;
  /** whether it is one of this discussion */
  isHere: boolean;
  /** to begin with */
  text: string;
  change: (text: string) => void;
  save: (text: string) => void;
}

/** New texts that could not be saved, by their message: the next try goes on with them. */
const getRefusedTexts = keepRefusedTexts();

export const beginEdit = ({ id, text = '' }: Pick<MessageRecord, 'id' | 'text'>) =>
  store.dispatch({
    type: 'CHAT_MOBILE_EDIT_MESSAGE',
    payload: { messageId: id, text: getRefusedTexts().get(id) ?? text },
  });
const stopEdit = () => store.dispatch({ type: 'CHAT_MOBILE_STOP_EDIT_MESSAGE' });
export const endEditOf = (id: Id) => void (store.getState().chatMobile.editingMessageId === id && stopEdit());

/** The message that is being changed: one for the whole app, which all discussions follow. */
export function useEditedMessage(
  placeId: Id,
  messages: readonly MessageRecord[],
  words: MentionWords,
): EditedMessage {
  const messageId = useSelector(({ chatMobile }: RootState) => chatMobile.editingMessageId);
  // The field keeps what is typed: the store's copy comes back too late for the next letter.
  const [begun, setBegun] = useState({ messageId, text: '' });
  if (begun.messageId !== messageId)
    setBegun({ messageId, text: readBackMentions(store.getState().chatMobile.inputValue, words) });

  useEffect(() => {
    stopEdit();
    return () => void stopEdit();
  }, [placeId]);

  return useMemo(
    () => ({
      messageId,
      isHere: messages.some(({ id }) => id === messageId),
      text: begun.text,
      change: (text) =>
        void store.dispatch({ type: 'CHAT_MOBILE_EDIT_MESSAGE', payload: { messageId, text } }),
      save(text) {
        if (!messageId) return;
        const saved = serializeMentions(text, words);
        getRefusedTexts().delete(messageId);
        updateMessage(messageId, { text: saved }).catch(() => getRefusedTexts().set(messageId, saved));
        trackEvent('MESSAGE.EDIT', { messageId });
        stopEdit();
      },
    }),
    [messageId, messages, begun, words],
  );
}
