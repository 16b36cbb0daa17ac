import { normalizeDateForServer } from '@/core/dates';
import { isRefusal } from '@/core/request';
import { convertToFormData } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import type { Id, MessageRecord } from '@/store/records';
import type { OutgoingMessage, OutsideFile } from '@/store/slices/messages';

import { del, get, post, put, restCall } from './requests/call';
import { family, recordFamily } from './requests/families';
import { filledList } from './requests/fields';
import { nameUpload } from './files';
import { ALL } from './requests/refused_changes';

/** One page of a conversation, which one of the first six names. Without a bound it is the newest. */
interface MessagesQuery {
  chat_id?: Id;
  message_id?: Id;
  file_id?: Id;
  task_id?: Id;
  entity_key?: string;
  annotation_id?: Id;
  limit?: number;
  before_date?: Date | string | number;
  after_date?: Date | string | number;
  before_id?: Id;
  after_id?: Id;
}

export const fetchMessages = restCall((query: MessagesQuery) =>
  get<{ messages: MessageRecord[]; has_more?: boolean }>(
    'messages',
    {
      chat_id: query.chat_id,
      message_id: query.message_id,
      file_id: query.file_id,
      task_id: query.task_id,
      entity_key: query.entity_key,
      annotation_id: query.annotation_id,
      limit: query.limit ?? 15,
      before_date: normalizeDateForServer(query.before_date),
      after_date: normalizeDateForServer(query.after_date),
      before_id: query.before_id,
      after_id: query.after_id,
    },
    { quiet: true },
  ),
);

/** The last message of each chat. */
export const fetchLastMessages = restCall((chatIds: Id[]) =>
  get('messages/last', { chat_ids: chatIds.join(',') }, { quiet: true }),
);

const isOutside = (file: LocalFile | OutsideFile): file is OutsideFile =>
  Boolean((file as OutsideFile).serviceType);
const isOfDevice = (file: LocalFile | OutsideFile): file is LocalFile =>
  !isOutside(file) && Boolean(file.uri);

export const sendMessage = restCall(
  (message: OutgoingMessage, onProgress?: (sent: number, total: number) => void) =>
    post<MessageRecord>(
      'messages',
      convertToFormData({
        chat_id: message.chat,
        message_id: message.thread,
        file_id: message.file,
        task_id: message.task,
        doc_id: message.document,
        entity_key: message.entity_key,
        annotation_id: message.annotation_id,
        text: message.text || '',
        type: message.type,
        url: message.url,
        file: filledList(message.files?.filter(isOfDevice)),
        external_files: filledList(message.files?.filter(isOutside).map((file) => file.serviceProps)),
        plenor_files: message.plenor_files,
        doc_attachment: message.doc_attachment,
        hidden: filledList(message.hidden),
        audio_duration: message.audio_duration,
      }),
      {
        onUploadProgress: ({ loaded, total }) => onProgress?.(loaded, total),
        requires: 'data',
        read: (body) => body.data,
      },
    ),
);

export const fetchMessage = restCall((id: Id) =>
  get<MessageRecord>(`messages/${id}`, undefined, { quiet: true }),
);

interface MessageProps {
  text?: string;
  files?: { file: LocalFile }[];
  hide_link_preview?: boolean;
}

export const updateMessage = restCall((id: Id, { text, files, hide_link_preview }: MessageProps) =>
  put(
    `messages/${id}`,
    convertToFormData({ text, file: filledList(files?.map(({ file }) => file)), hide_link_preview }),
  ),
);

export const removeMessage = restCall((id: Id) => del(`messages/${id}`));

export const seeMessage = restCall((id: Id) => post(`messages/${id}/see`, undefined, { quiet: true }));

export const seeMessages = restCall((messages: Id[]) => post('messages/see', { messages }, { quiet: true }));

export const hearMessage = restCall((id: Id) => post(`messages/${id}/hear`, undefined, { quiet: true }));

/** A user has one reaction to a message; null takes it back. */
export const setMessageReaction = restCall((id: Id, reaction: string | null) =>
  post(`messages/${id}/reactions`, { reaction }, { quiet: true }),
);

export const sendAsEmail = restCall((id: Id, emails: string[], contextText?: string) =>
  post(
    'messages/email',
    { message_id: id, emails: emails.join(','), context_text: contextText },
    { quiet: true },
  ),
);

// The service may mark more messages than the one asked for. A mark that fails stays: nobody sends it over and over.
const marked = {
  successPayload: ({ message_ids }: { message_ids: Id[] }, { payload }: { payload?: any }) => ({
    messageIds: message_ids,
    userId: payload.userId,
  }),
};

export const messagesWorkers = [
  family('MESSAGES_FETCH', fetchMessages, ['payload'], {
    successPayload: (page, { payload }) => ({ ...page, ...payload }),
    errorPayload: (_error, { payload }) => ({ ...payload }),
  }),
  family('MESSAGES_FETCH_LAST', fetchLastMessages, ['discussionIds']),
  family('MESSAGE_SEND', sendMessage, ['message'], {
    successPayload: (message, { payload }) => ({ message, fragment: payload.message }),
    errorPayload: (error, { payload }) => ({ fragment: payload.message, refused: isRefusal(error) }),
    // No text waits for the upload of a file.
    inTurn: ({ message }) => (message.files?.length ? {} : { MESSAGE_SEND: ALL }),
    progress: true,
    progressPayload: (progress, { payload }) => ({
      files: payload.message.files?.map(nameUpload),
      progress,
    }),
  }),
  recordFamily('MESSAGE_FETCH', fetchMessage, 'messageId', 'message'),
  family('MESSAGE_UPDATE', updateMessage, ['messageId', 'messageProps']),
  family('MESSAGE_REMOVE', removeMessage, ['messageId']),
  family('MESSAGE_SEE', seeMessage, ['messageId'], marked, null),
  family('MESSAGES_SEE', seeMessages, ['messages'], marked),
  family('MESSAGE_HEAR', hearMessage, ['messageId'], marked, null),
  family('MESSAGE_SET_REACTION', setMessageReaction, ['messageId', 'reaction']),
];
