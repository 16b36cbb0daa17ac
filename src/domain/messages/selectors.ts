import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { getTypeKey } from '@/domain/messages/association';
import type { Order } from '@/domain/order';
import { toTime } from '@/domain/sorting';
import type { Id, MessageRecord } from '@/store/records';
import type { StoredMessage } from '@/store/slices/messages';

// The messages of one place, newest first. Places are named by their type and id.

type Type = string | null | undefined;
type MaybeId = Id | null | undefined;

const byNewest: Order<MessageRecord> = { getNumber: ({ created_at }) => -toTime(created_at, 0) };

const isIn = (message: MessageRecord, type: Type, id: MaybeId) => !!id && message[getTypeKey(type)] === id;

const findMessage = makeFindRecord<MessageRecord>((message, id) => message.id === id);
export const makeGetMessage = () => findMessage;

const getAll = makeListSelector(
  (type: Type, id: MaybeId, excludeRemoved?: boolean) => (message: MessageRecord) =>
    isIn(message, type, id) && !(excludeRemoved && message.is_deleted),
  byNewest,
);
export const makeGetMessagesByTypeAndAssociationId = () => getAll;

const getSystem = makeListSelector(
  (type: Type, id: MaybeId) => (message: MessageRecord) => isIn(message, type, id) && !!message.subtype,
  byNewest,
);
/** What the service has written itself. */
export const makeGetSystemMessagesByTypeAndAssociationId = () => getSystem;

const getNonSystem = makeListSelector(
  (type: Type, id: MaybeId, excludeRemoved?: boolean) => (message: MessageRecord) =>
    isIn(message, type, id) && !message.subtype && !(excludeRemoved && message.is_deleted),
  byNewest,
);
export const makeGetNonSystemMessagesByTypeAndAssociationId = () => getNonSystem;

export const makeGetEarliestMessagesByTypeAndAssociationId =
  () =>
  (...args: Parameters<typeof getAll>) =>
    getAll(...args).at(-1);

/** The newest text that the user has written there. */
export const makeGetLastSelfMessage =
  () => (messages: readonly MessageRecord[], type: Type, id: MaybeId, userId: MaybeId) =>
    getNonSystem(messages, type, id, true).find(
      (message) => message.author === userId && !message.bot_name && message.type === 'text',
    );

/** Without what lies beyond a gap. A message that could not be sent stays, however old it is. */
export const dropOlderThan = weakMapMemoize(
  (messages: readonly StoredMessage[], since: string | undefined): readonly StoredMessage[] => {
    const kept = since
      ? messages.filter(({ created_at, fragment }) => fragment || toTime(created_at, 0) >= toTime(since, 0))
      : messages;
    return kept.length === messages.length ? messages : kept;
  },
);
