import { useEffect, useEffectEvent, useMemo, useReducer, useState } from 'react';
import { useSelector } from 'react-redux';
import { createAlert } from '@/core/alerts';
import { trackEvent } from '@/core/tracking';
import { updateMessage } from '@/domain/messages/actions';
import { getTypeKey } from '@/domain/messages/association';
import { makeGetMessage } from '@/domain/messages/selectors';
import { keepRefusedTexts } from '@/domain/refused_texts';
import { store } from '@/store';
import type { Id, MessageRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { addToDraft } from './draft';
import { readBackMentions, serializeMentions, type MentionWords } from './mention_texts';

export interface EditedMessage {
  /** null while nothing is edited */
  messageId: Id | null;
  /** whether it is one of this discussion */
  isHere: boolean;
  /** to begin with */
  text: string;
  /** not without a text: nobody could change or remove what is left of the message */
  canSave: boolean;
  begin: (message: Pick<MessageRecord, 'id' | 'text'>) => void;
  change: (text: string) => void;
  save: (text: string) => void;
  /** leaves the message as it is */
  cancel: () => void;
}

const findMessage = makeGetMessage();

/** New texts that could not be saved, by their message: the next try goes on with them. */
const getRefusedTexts = keepRefusedTexts();

export const beginEdit = ({ id, text = '' }: Pick<MessageRecord, 'id' | 'text'>) =>
  store.dispatch({
    type: 'CHAT_MOBILE_EDIT_MESSAGE',
    payload: { messageId: id, text: getRefusedTexts().get(id) ?? text },
  });
const stopEdit = () => void store.dispatch({ type: 'CHAT_MOBILE_STOP_EDIT_MESSAGE' });
export const endEditOf = (id: Id) => void (store.getState().chatMobile.editingMessageId === id && stopEdit());

/** The message that is being changed: one for the whole app, which all discussions follow. */
export function useEditedMessage(
  { id: placeId, type }: { id: Id; type: string },
  words: MentionWords,
): EditedMessage {
  const messageId = useSelector(({ chatMobile }: RootState) => chatMobile.editingMessageId);
  const message = useSelector(({ messages }: RootState) => findMessage(messages.items, messageId));
  const canSave = useSelector(({ chatMobile }: RootState) => !!chatMobile.inputValue.trim());
  const isHere = message?.[getTypeKey(type)] === placeId;
  // The store tells of its changes a moment later, when the first letters may have been typed already.
  const [, drawAtOnce] = useReducer((count: number) => count + 1, 0);
  // The field keeps what is typed: the store's copy comes back too late for the next letter.
  const [begun, setBegun] = useState({ messageId, text: '' });
  if (begun.messageId !== messageId)
    setBegun({ messageId, text: readBackMentions(store.getState().chatMobile.inputValue, words) });

  useEffect(() => {
    stopEdit();
    return stopEdit;
  }, [placeId]);

  const leaveText = useEffectEvent(async () => {
    const text = readBackMentions(store.getState().chatMobile.inputValue, words);
    await addToDraft(placeId, text);
    stopEdit();
    createAlert('info', 'The message has been removed. You can send your text as a new one.');
  });
  const isGone = isHere && !!message.is_deleted;
  useEffect(() => {
    if (isGone) void leaveText();
  }, [isGone]);

  return useMemo(
    () => ({
      messageId,
      isHere,
      text: begun.text,
      canSave,
      begin(chosen) {
        beginEdit(chosen);
        drawAtOnce();
      },
      change: (text) =>
        void store.dispatch({ type: 'CHAT_MOBILE_EDIT_MESSAGE', payload: { messageId, text } }),
      save(text) {
        if (!messageId || !text.trim()) return;
        const saved = serializeMentions(text, words);
        getRefusedTexts().delete(messageId);
        updateMessage(messageId, { text: saved }).catch(() => getRefusedTexts().set(messageId, saved));
        trackEvent('MESSAGE.EDIT', { messageId });
        stopEdit();
      },
      cancel: stopEdit,
    }),
    [messageId, isHere, begun, canSave, words],
  );
}
