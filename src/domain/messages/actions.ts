import type * as api from '@/api/messages';
import { CLOCKS_MS, toServerTime } from '@/core/dates';
import { showFailure } from '@/core/errors';
import { createTempId, delay } from '@/core/utils';
import { toUploadRow, withUploadIds } from '@/domain/files/upload_rows';
import { toTime } from '@/domain/sorting';
import { countDepartures, dispatchPromise, store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id, MessageRecord } from '@/store/records';
import type { OutgoingMessage, StoredMessage } from '@/store/slices/messages';
import { toPlaceQuery } from './association';
import { forgetUnsent, keepUnsent } from './unsent';

type MessagesPage = Awaited<ReturnType<typeof api.fetchMessages>>;

/** What a message is made of; the field of its place (`getTypeKey`) holds that place's id. */
export type MessageFragment = OutgoingMessage;

const FIRST_OFFSET_MS = 200;
const MAX_OFFSET_MS = 500;

// The service dates a message when it arrives. To stand at its later place from the start, a new message is dated
// ahead by the time that the last one took.
let sendOffsetMs = FIRST_OFFSET_MS;

/** A message stays on its way when its team is left. Whoever comes back before it has arrived finds it as failed. */
const onTheirWay = new Map<Id, Promise<unknown>>();

/** One that hangs must not keep back the next try. */
const LONGEST_WAIT_MS = 10_000;

/**
 * Shows the message at once and sends it. One that can't be sent stays in the list as failed, with all that it takes
 * to send it again; one with files is listed when it has arrived, and its files show as uploads until then.
 */
export async function sendMessage(fragment: MessageFragment): Promise<MessageRecord> {
  const userId = getCurrentUserId();
  const startedAt = Date.now();
  const sentAt = new Date(startedAt + sendOffsetMs).toISOString();
  const files = fragment.files?.length ? withUploadIds(fragment.files) : undefined;
  const id = createTempId();
  const message = {
    is_deleted: false,
    is_edited: false,
    replies: 0,
    repliers: [],
    hidden: [],
    ...fragment,
    files,
    id,
    sentAs: id,
    author: userId,
    seen_by: [userId],
    created_at: sentAt,
    updated_at: sentAt,
    attachments: (fragment.plenor_files ?? []).map((id) => ({ id })),
  };

  files?.forEach((file) =>
    dispatchPromise({ type: 'FILE_UPLOAD_START', payload: { file: toUploadRow(file) } }),
  );
  if (!files) keepUnsent(message as StoredMessage);
  const sending = dispatchPromise({ type: 'MESSAGE_SEND_REQUESTED', payload: { message } });
  onTheirWay.set(id, sending);
  const sent = await sending.finally(() => onTheirWay.delete(id));
  if (!files) forgetUnsent(id);
  if (!files) sendOffsetMs = Math.min(Date.now() - startedAt, MAX_OFFSET_MS);
  return sent;
}

/**
 * Sends a message once more that could not be sent. Perhaps only its answer was lost: unless the service has refused
 * it, it is looked for first, and the copy that is there stands for it.
 */
export async function sendAgain(id: Id): Promise<void> {
  const start = countDepartures();
  const find = () => store.getState().messages.items.find((message: StoredMessage) => message.id === id);
  const failed = find();
  if (!failed?.fragment || failed.loading) return;
  if (!failed.refused) {
    const setLoading = (loading: boolean) =>
      void dispatchPromise({ type: 'MESSAGE_SET_LOADING', payload: { id, loading } });
    setLoading(true);
    const firstTry = onTheirWay.get(id)?.catch(() => undefined);
    if (firstTry) await Promise.race([firstTry, delay(LONGEST_WAIT_MS)]);
    if (countDepartures() !== start) return; // it waits in the team that was left
    try {
      await fetchMessagesSince(failed);
    } catch {
      setLoading(false);
      showFailure(undefined); // to the user the sending has failed, not a look for it
      return;
    }
    if (countDepartures() !== start) return; // it waits in the team that was left
  }
  const sending = find() && sendMessage(failed.fragment);
  await rejectMessage(id);
  await sending;
}

/** From the time at which it was sent: the newest ones may all have come later. The store drops it if it is there. */
const fetchMessagesSince = (message: StoredMessage) =>
  fetchMessages({
    ...toPlaceQuery(message),
    after_date: toServerTime(toTime(message.created_at, 0)) - CLOCKS_MS,
    limit: 100,
    silent: true,
  });

/** Drops a message that could not be sent. */
export const rejectMessage = (id: Id): Promise<void> =>
  dispatchPromise({ type: 'MESSAGE_REJECT', payload: { id } }).then(() => forgetUnsent(id));

/** One page of a conversation, which the field of `getFetchKey` names. `silent`: a look for news that shows no loading. */
export const fetchMessages = (
  params: Parameters<typeof api.fetchMessages>[0] & { silent?: boolean },
): Promise<MessagesPage> => dispatchPromise({ type: 'MESSAGES_FETCH_REQUESTED', payload: { ...params } });

export const fetchMessage = (messageId: Id): Promise<MessageRecord> =>
  dispatchPromise({ type: 'MESSAGE_FETCH_REQUESTED', payload: { messageId } });

/** With `preventSave` only the store changes. */
export const updateMessage = (
  messageId: Id,
  messageProps: Parameters<typeof api.updateMessage>[1],
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'MESSAGE_UPDATE_REQUESTED',
    payload: { messageId, messageProps: { ...messageProps, is_edited: true } },
    preventSave,
  });

export const removeMessage = (messageId: Id): Promise<any> =>
  dispatchPromise({ type: 'MESSAGE_REMOVE_REQUESTED', payload: { messageId } });

export const seeMessages = (messageIds: Id[], userId: Id): Promise<any> =>
  dispatchPromise({ type: 'MESSAGES_SEE_REQUESTED', payload: { messages: messageIds, userId } });

/** For a voice message that the user has played. */
export const hearMessage = (messageId: Id): Promise<any> =>
  dispatchPromise({ type: 'MESSAGE_HEAR_REQUESTED', payload: { messageId, userId: getCurrentUserId() } });

/** An emoji's name between colons; null takes the user's reaction back. */
export const setMessageReaction = (messageId: Id, reaction: string | null): Promise<any> =>
  dispatchPromise({
    type: 'MESSAGE_SET_REACTION_REQUESTED',
    payload: { messageId, reaction, userId: getCurrentUserId() },
  });
