import { CLOCKS_MS, toServerTime } from '@/core/dates';
import { removeDupes } from '@/core/utils/records';
import type { LocalFile } from '@/platform/types';
import type { Id, MessageRecord } from '@/store/records';
import {
  changeBuckets,
  createSlice,
  creation,
  getFragment,
  on,
  onItems,
  type Reaction,
  removal,
  singleFetch,
  update,
} from '@/store/entity_slice';
import {
  changeRecord,
  changeRecords,
  dropRecords,
  putFirst,
  putLast,
  withFields,
  withIds,
} from '@/store/record_list';
import type { EntitySlice, FetchState, OwnerFetchStates } from '@/store/shapes';

/** A file picked from an outside storage, which the service fetches by `serviceProps`. */
export interface OutsideFile {
  serviceType: string;
  serviceProps: unknown;
}

export interface OutgoingMessage extends Partial<MessageRecord> {
  files?: (LocalFile | OutsideFile)[];
  /** ids of files that the team already has */
  plenor_files?: Id[];
}

/** A message as the store holds it: also one that is on its way, or could not be sent. */
export interface StoredMessage extends MessageRecord {
  /** of a message that could not be sent: what "Try Again" sends */
  fragment?: StoredMessage;
  /** of such a message: the service has said no, so it can't have arrived */
  refused?: boolean;
  /** files of this device, sent along with the message */
  files?: OutgoingMessage['files'];
  /** the id that it had before the service gave it one: its row in a list keeps it */
  sentAs?: Id;
  /** of a message that comes back after a restart: ids of others that had said the same just before */
  earlier?: Id[];
}

/** The newest message stands first. Fetch states stand under the id of the place that the messages belong to. */
export interface MessagesState extends EntitySlice<StoredMessage, { association: OwnerFetchStates }> {
  /** with files and on their way: no list shows them yet */
  uploading: StoredMessage[];
  /** ids of those with files of which it is known how they were sent */
  uploaded: Id[];
}

const initialState: MessagesState = {
  items: [],
  fetchInfo: { association: {} },
  uploading: [],
  uploaded: [],
};

// Pages

const getPath = ({ chat_id, message_id, file_id, task_id, entity_key, annotation_id }: any) => [
  'association',
  chat_id ?? message_id ?? file_id ?? task_id ?? entity_key ?? annotation_id,
];

const getTime = ({ created_at }: StoredMessage) => created_at ?? '';

/** `sent` has its time from the device. */
const isNotBefore = (message: StoredMessage, sent: StoredMessage) =>
  !(Date.parse(getTime(message)) <= toServerTime(Date.parse(getTime(sent))) - CLOCKS_MS);

const byNewest = (a: StoredMessage, b: StoredMessage) =>
  getTime(a) < getTime(b) ? 1 : getTime(a) > getTime(b) ? -1 : 0;

/** All stand newest first already: to sort a long list anew for each short page takes phones long. */
function mergeByNewest(held: StoredMessage[], page: StoredMessage[]): StoredMessage[] {
  const left = [...page].sort(byNewest);
  const merged: StoredMessage[] = [];
  for (const message of held) {
    while (left.length && byNewest(left[0]!, message) <= 0) merged.push(left.shift()!);
    merged.push(message);
  }
  return [...merged, ...left];
}

/**
 * The stored copies stay when the page has nothing new: a quiet look for news redraws nothing. A failed message goes
 * when the service has it after all, and only its answer was lost.
 */
function mergePage(items: StoredMessage[], page: StoredMessage[]): StoredMessage[] {
  // Mostly none is on its way, and to look for each of the page in a long list takes phones long.
  const stored = items.some(getFragment) ? page.reduce(takeArrived, items) : items;
  const ids = new Set(page.map(({ id }) => id));
  const copies = stored.filter(({ id }) => ids.has(id));
  const held = new Map(copies.filter(({ loading, error }) => !loading && !error).map((one) => [one.id, one]));
  if (page.every(({ id }) => held.has(id) && !held.get(id)!.shouldRefetch)) return stored;
  const sentAs = new Map(copies.flatMap((message) => (message.sentAs ? [[message.id, message.sentAs]] : [])));
  const fetched = page.map((message) =>
    sentAs.has(message.id) ? { ...message, sentAs: sentAs.get(message.id) } : message,
  );
  const news = page.filter(({ id }) => !held.has(id));
  return mergeByNewest(
    dropRecords(dropArrived(stored, news), ({ id }) => ids.has(id)),
    removeDupes(fetched),
  );
}

/**
 * How far back the pages reach without a gap. Single messages from before it are stored too, such as a pinned one:
 * whoever took the oldest of them for the end of the list would never ask for what lies between.
 */
function reachBack(
  held: StoredMessage[],
  { since, hasBefore }: FetchState,
  answer: { messages: StoredMessage[]; has_more?: boolean; before_date?: string; before_id?: Id },
): Pick<FetchState, 'since' | 'hasBefore'> {
  const { messages: page, has_more, before_date, before_id } = answer;
  const oldest = [...page].sort(byNewest).at(-1);
  const reached = { since: has_more && oldest ? getTime(oldest) : '', hasBefore: has_more };
  const stays = { since, hasBefore };
  const find = (id: Id | undefined) => held.find((message) => message.id === id && !message.error);

  const askedFrom = before_date ?? (before_id && getTime(find(before_id) ?? { id: before_id }));
  if (askedFrom !== undefined) {
    // Meanwhile the list may have begun anew, far above this page.
    const follows = since === undefined || askedFrom >= since;
    return follows && (since === undefined || reached.since < since) ? reached : stays;
  }
  if (since === undefined || reached.since <= since) return reached;
  const known = find(oldest?.id);
  return known && getTime(known) >= since ? stays : reached;
}

// Sending

const getOwner = ({ chat, thread, file, task, entity_key, annotation_id }: StoredMessage) =>
  chat ?? thread ?? file ?? task ?? entity_key ?? annotation_id;

/** What a message without a text says: the files that the team had already. */
const getShared = ({ text, url, attachments = [] }: StoredMessage) =>
  text || url ? '' : attachments.map(({ id }) => id).join();

/** Says the same at the same place: another attempt, or the service's copy. A GIF says it with its address. */
const isSame = (a: StoredMessage, b: StoredMessage) =>
  getOwner(a) === getOwner(b) &&
  a.type === b.type &&
  a.author === b.author &&
  (a.text ?? '') === (b.text ?? '') &&
  (a.url ?? '') === (b.url ?? '') &&
  getShared(a) === getShared(b);

/** Whether `other`, which the service has, may be what has become of the message. */
const isCopy = (other: StoredMessage, message: StoredMessage) =>
  isSame(message, other) && isNotBefore(other, message) && !message.earlier?.includes(other.id);

/** Those that the service has had besides the message, which is still on its way or has failed. */
export const findEarlier = (items: StoredMessage[], message: StoredMessage): Id[] =>
  items.filter((other) => !getFragment(other) && !other.error && isCopy(other, message)).map(({ id }) => id);

const hasFiles = ({ files }: StoredMessage) => !!files?.length;

const isText = (message: StoredMessage) =>
  !hasFiles(message) && !!(message.text || message.url || getShared(message));
const isFailedText = (message: StoredMessage) => !!message.error && isText(message);

/** Each copy stands for one failed message: of several that say the same the first sent has arrived first. */
function dropArrived(items: StoredMessage[], news: StoredMessage[]): StoredMessage[] {
  const copies = new Set<StoredMessage>();
  const arrived = items
    .filter(isFailedText)
    .reverse()
    .filter((message) => {
      const copy = news.findLast((other) => !copies.has(other) && isCopy(other, message));
      if (copy) copies.add(copy);
      return copy;
    });
  return arrived.length ? dropRecords(items, (message) => arrived.includes(message)) : items;
}

/**
 * The service's copy takes the place of the message that is on its way: it may come long before the answer, and the
 * answer may get lost.
 */
function takeArrived(items: StoredMessage[], arrived: StoredMessage): StoredMessage[] {
  if (getFragment(arrived) || items.some(({ id }) => id === arrived.id)) return items;
  // Of several that say the same the first sent arrives first.
  const isSent = (other: StoredMessage) => getFragment(other) && isText(other) && isCopy(arrived, other);
  const sent = items.findLast(isSent);
  return sent ? items.map((other) => (other === sent ? { ...arrived, sentAs: sent.sentAs } : other)) : items;
}

function addMessage(items: StoredMessage[], message: StoredMessage, uncounted?: boolean): StoredMessage[] {
  // Its files show as uploads; the message follows when the service has them.
  if (hasFiles(message)) return items;
  const stored = items.find(({ id }) => id === message.id);
  if (stored && !stored.is_deleted && !stored.error) return items;

  const taken = takeArrived(items, message);
  if (taken !== items) return taken;

  const isFailedAttempt = (other: StoredMessage) => isFailedText(other) && isSame(other, message);
  const others = getFragment(message) ? dropRecords(items, isFailedAttempt) : dropArrived(items, [message]);
  const added = putFirst(others, message);

  return stored || uncounted ? added : countReply(added, message);
}

const countReply = (items: StoredMessage[], { thread, author }: StoredMessage) =>
  changeRecord(items, thread, (message) => ({
    ...message,
    replies: (message.replies ?? 0) + 1,
    repliers: withIds(message.repliers, author ? [author] : []),
  }));

const uncountReply = (items: StoredMessage[], { thread, author }: StoredMessage) => {
  const hasOther = items.some((other) => other.thread === thread && other.author === author && !other.error);
  return changeRecord(items, thread, (message) => ({
    ...message,
    replies: Math.max((message.replies ?? 0) - 1, 0),
    repliers: hasOther ? message.repliers : message.repliers?.filter((id) => id !== author),
  }));
};

const toFailed = (fragment: StoredMessage): StoredMessage => ({ ...fragment, error: true, fragment });

function markFailed(items: StoredMessage[], fragment: StoredMessage, refused?: boolean): StoredMessage[] {
  const failed = withFields(toFailed(fragment), { refused: refused || undefined });
  const marked = changeRecords(items, (message) => (getFragment(message) === fragment ? failed : message));
  if (marked !== items) return uncountReply(marked, fragment);
  return hasFiles(fragment) ? putFirst(items, failed) : items;
}

// Files
// A message with files is listed when the service's copy comes. Should it count as failed because only the answer was
// lost, that copy tells. But many photos have one name, and all voice messages: a copy that another message was
// answered with, or may still be, tells nothing.

const getFileNames = ({ files, attachments = [] }: StoredMessage) =>
  (files?.length ? files : attachments)
    .map((file) => ('name' in file ? file.name : ''))
    .sort()
    .join('/');

const isSameUpload = (a: StoredMessage, b: StoredMessage) =>
  getOwner(a) === getOwner(b) &&
  a.author === b.author &&
  (a.text || '') === (b.text || '') &&
  (a.audio_duration ?? 0) === (b.audio_duration ?? 0) &&
  getFileNames(a) === getFileNames(b);

function dropArrivedUploads(state: MessagesState): MessagesState {
  const { items, uploading, uploaded } = state;
  const findCopy = (failed: StoredMessage) =>
    failed.error && hasFiles(failed) && !uploading.some((other) => isSameUpload(other, failed))
      ? items.find(
          (other) =>
            !other.error &&
            !uploaded.includes(other.id) &&
            isSameUpload(other, failed) &&
            isNotBefore(other, failed),
        )
      : undefined;
  const arrived = items.findLast(findCopy);
  if (!arrived) return state;
  return dropArrivedUploads({
    ...state,
    items: dropRecords(items, (message) => message === arrived),
    uploaded: [...uploaded, findCopy(arrived)!.id],
  });
}

const withArrivedUploads =
  (react: Reaction<MessagesState>): Reaction<MessagesState> =>
  (state, payload) =>
    dropArrivedUploads(react(state, payload));

const endUpload = (state: MessagesState, { id }: StoredMessage): MessagesState => ({
  ...state,
  uploading: dropRecords(state.uploading, (message) => message.id === id),
});

const NO_ADDRESSES = { thumbnail: '', uri: '', url: '', download: '' };

/** As the service gives them out from then on: a removed file has a name, but no address. */
const removeFiles = (items: StoredMessage[], ids: Id[]) =>
  changeRecords(items, (message) =>
    withFields(message, {
      attachments:
        message.attachments &&
        changeRecords(message.attachments, (file) =>
          ids.includes(file.id) ? withFields(file, NO_ADDRESSES) : file,
        ),
    }),
  );

const sending = creation('MESSAGE_SEND', 'message', addMessage, { taken: ({ message }) => message });

// Marks

const see = (items: StoredMessage[], ids: Id[] = [], userId: Id) => {
  const seen = new Set(ids);
  return changeRecords(items, (message) =>
    seen.has(message.id) ? withFields(message, { seen_by: withIds(message.seen_by, [userId]) }) : message,
  );
};

export const messages = createSlice(initialState, {
  MESSAGES_FETCH_REQUESTED: (state, query) =>
    query.silent ? state : changeBuckets(state, [getPath(query)], (bucket) => ({ ...bucket, loading: true })),
  MESSAGES_FETCH_SUCCEEDED: withArrivedUploads((state, answer) => {
    if (!answer.messages) return state;
    const items = mergePage(state.items, answer.messages);
    const path = getPath(answer);
    const { since } = state.fetchInfo.association[path[1]] ?? {};
    if (answer.silent && items === state.items && since !== undefined) return state;
    const isForward = answer.after_id || answer.after_date;
    return changeBuckets({ ...state, items }, [path], (bucket = {}) => ({
      ...bucket,
      ...(isForward ? { hasAfter: answer.has_more } : reachBack(state.items, bucket, answer)),
      loading: false,
      fetched: true,
      error: false,
    }));
  }),
  MESSAGES_FETCH_FAILED: (state, query) =>
    changeBuckets(state, [getPath(query)], (bucket) => ({
      ...bucket,
      loading: false,
      fetched: true,
      error: true,
    })),

  ...singleFetch('MESSAGE_FETCH', 'message'),
  // A message that is there stays at its place while a fresh copy is on its way.
  MESSAGE_FETCH_REQUESTED: onItems<StoredMessage>((items, { messageId }) => {
    const stored = items.find(({ id }) => id === messageId);
    return !stored || stored.error
      ? putLast(items, { id: messageId, loading: true })
      : changeRecord(items, messageId, (message) => withFields(message, { shouldRefetch: undefined }));
  }),
  MESSAGE_FETCH_SUCCEEDED: onItems<StoredMessage>((items, { message }) =>
    message
      ? changeRecord(items, message.id, ({ sentAs }) => (sentAs ? { ...message, sentAs } : message))
      : items,
  ),

  ...sending,
  MESSAGE_SEND_REQUESTED: (state, { message }) =>
    hasFiles(message)
      ? { ...state, uploading: [...state.uploading, message] }
      : sending.MESSAGE_SEND_REQUESTED!(state, { message }),
  MESSAGE_SEND_SUCCEEDED: withArrivedUploads((state, answer) => {
    const { message, fragment } = answer;
    if (!message) return state;
    return fragment && hasFiles(fragment)
      ? { ...endUpload(state, fragment), uploaded: [...state.uploaded, message.id] }
      : sending.MESSAGE_SEND_SUCCEEDED!(state, answer);
  }),
  MESSAGE_SEND_FAILED: withArrivedUploads((state, { fragment, refused }) =>
    fragment ? { ...endUpload(state, fragment), items: markFailed(state.items, fragment, refused) } : state,
  ),
  MESSAGE_SET_LOADING: onItems<StoredMessage>((items, { id, loading }) =>
    changeRecord(items, id, (message) => withFields(message, { loading })),
  ),
  MESSAGES_RESTORED: onItems<StoredMessage>((items, { messages: unsent }) => {
    const arrived = items.filter((message) => !getFragment(message) && !message.error);
    return dropArrived(unsent.map(toFailed).reduce(putFirst<StoredMessage>, items), arrived);
  }),
  MESSAGE_ADD_SOCKET: withArrivedUploads(
    onItems<StoredMessage>((items, { message, uncounted }) =>
      message ? addMessage(items, message, uncounted) : items,
    ),
  ),
  MESSAGE_REJECT: onItems<StoredMessage>((items, { id }) =>
    dropRecords(items, (message) => message.id === id),
  ),

  ...on(['MESSAGE_UPDATE_REQUESTED', 'MESSAGE_UPDATE_SOCKET'], update('message', { clearsUnset: true })),
  ...on(
    ['MESSAGE_REMOVE_REQUESTED', 'MESSAGE_REMOVE_SOCKET'],
    removal('message', (message) => withFields(message, { is_deleted: true })),
  ),

  ...on(
    ['FILE_REMOVE_REQUESTED', 'FILE_REMOVE_SOCKET'],
    onItems<StoredMessage>((items, { fileId }) => removeFiles(items, [fileId])),
  ),
  FILES_REMOVE_SOCKET: onItems<StoredMessage>((items, { fileIds = [] }) => removeFiles(items, fileIds)),

  MESSAGES_SEE_REQUESTED: onItems<StoredMessage>((items, { messages: ids, userId }) =>
    see(items, ids, userId),
  ),
  MESSAGES_SEE_SOCKET: onItems<StoredMessage>((items, { messageIds, userId }) =>
    see(items, messageIds, userId),
  ),
  MESSAGE_HEAR_REQUESTED: onItems<StoredMessage>((items, { messageId, userId }) =>
    changeRecord(items, messageId, (message) =>
      withFields(message, { heardBy: withIds(message.heardBy, [userId]) }),
    ),
  ),
  MESSAGE_SET_REACTION_REQUESTED: onItems<StoredMessage>((items, { messageId, reaction, userId }) =>
    changeRecord(items, messageId, (message) => ({
      ...message,
      reactions: [
        ...(message.reactions ?? []).filter(({ member_id }) => member_id !== userId),
        ...(reaction ? [{ member_id: userId, value: reaction }] : []),
      ],
    })),
  ),
});
