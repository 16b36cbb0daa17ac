import { useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { trackEvent } from '@/core/tracking';
import { sendMessage, type MessageFragment } from '@/domain/messages/actions';
import { getTypeKey } from '@/domain/messages/association';
import type { Id } from '@/store/records';
import { serializeMentions, type MentionWords } from './mention_texts';

type Content = Pick<MessageFragment, 'type' | 'text' | 'url' | 'files' | 'hidden' | 'audio_duration'>;
export type PostMessage = (content: Content) => void;

interface Place {
  id: Id;
  type: string;
  docId?: Id;
  words: MentionWords;
  onNewMessage?: () => void;
}

async function post({ id, type, docId, words }: Place, content: Content) {
  const { type: kind = 'text', files } = content;
  const text = serializeMentions(content.text ?? '', words);
  const sent = await sendMessage({ ...content, [getTypeKey(type)]: id, type: kind, text, document: docId });
  const hasDeviceFiles = files?.some((file) => !('serviceType' in file));
  trackEvent('MESSAGE.POST', {
    messageId: sent?.id,
    via: type,
    type: text ? `Text message${hasDeviceFiles ? ' + files' : ''}` : 'Files message',
  });
}

/** Sends a message into the place; one that is refused stays in its list and says so. */
export function usePostMessage(place: Place): PostMessage {
  const latest = useRef(place);
  useEffect(() => {
    latest.current = place;
  });
  const [postMessage] = useState(() => (content: Content) => {
    latest.current.onNewMessage?.();
    if (content.files?.length) Keyboard.dismiss();
    post(latest.current, content).catch(alreadyTold);
  });
  return postMessage;
}
