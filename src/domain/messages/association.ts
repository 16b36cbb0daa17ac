import { toTime } from '@/domain/sorting';
import type { MessageRecord } from '@/store/records';

/** What a list of messages belongs to. Any other text means a chat. */
export type MessageOwnerType = 'chat' | 'thread' | 'task' | 'file' | 'doc' | 'annotation';

interface OwnerNames {
  /** the message's field with the owner's id */
  type: 'chat' | 'thread' | 'task' | 'file' | 'entity_key' | 'annotation_id';
  /** the same in a request for messages */
  fetch: 'chat_id' | 'message_id' | 'task_id' | 'file_id' | 'entity_key' | 'annotation_id';
  /** the same in a signal that somebody is typing */
  association: 'Chat' | 'Message' | 'Task' | 'File' | 'Document' | 'Annotation';
}

const OWNERS: Record<MessageOwnerType, OwnerNames> = {
  chat: { type: 'chat', fetch: 'chat_id', association: 'Chat' },
  thread: { type: 'thread', fetch: 'message_id', association: 'Message' },
  task: { type: 'task', fetch: 'task_id', association: 'Task' },
  file: { type: 'file', fetch: 'file_id', association: 'File' },
  doc: { type: 'entity_key', fetch: 'entity_key', association: 'Document' },
  annotation: { type: 'annotation_id', fetch: 'annotation_id', association: 'Annotation' },
};

const getNames = (ownerType?: string | null) => OWNERS[ownerType as MessageOwnerType] ?? OWNERS.chat;

export const getTypeKey = (ownerType?: string | null) => getNames(ownerType).type;
export const getFetchKey = (ownerType?: string | null) => getNames(ownerType).fetch;
export const getAssociationByType = (ownerType?: string | null) => getNames(ownerType).association;

/** Names the place of a message in a request for messages. */
export function toPlaceQuery(message: MessageRecord): object {
  const names = Object.values(OWNERS).find(({ type }) => message[type]);
  return names ? { [names.fetch]: message[names.type] } : {};
}

// A message stands closer to its neighbour when both come from one sender and from about the same time.

type MaybeMessage = MessageRecord | null | undefined;

/** A bot is told by its name, and what the service writes itself is nobody's plain message. */
export function isSameUser(message: MessageRecord, other: MaybeMessage): boolean {
  if (!other) return false;
  if (message.bot_name || other.bot_name) return message.bot_name === other.bot_name;
  return !message.subtype === !other.subtype && message.author === other.author;
}

const SAME_TIME_MS = 2 * 60 * 1000;

export const isSameTimeRange = (message: MessageRecord, other: MaybeMessage): boolean =>
  Math.abs(toTime(message.created_at, NaN) - toTime(other?.created_at, NaN)) < SAME_TIME_MS;
