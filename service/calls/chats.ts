import { chatPeople, messagePeople } from '../access';
import { blank } from '../blank';
import { done, idsIn, page, take, type Calls, type TeamCall } from '../call';
import { kinds } from '../kinds';
import { mentionedIn, notify } from '../notify';
import { add, edit, listed, remove, target } from '../resource';
import { show, showOne } from '../show';
import { find, isoNow, newId, Refusal, type Row } from '../world';
import { keepFile } from './files';

const kind = kinds.chats;

function createChat(call: TeamCall) {
  const { team, me, body } = call;
  const ids = [...new Set([me.id, ...idsIn(body.member_ids)])];
  const isSame = (chat: Row) =>
    chat.type === 'direct' && !chat.project && sameIds(chatPeople(team, chat), ids);
  const existing = body.type === 'direct' && [...team.chats.values()].find(isSame);
  if (existing) return showOne(team, 'chats', existing, me);

  const members = ids.map((id) => blank.chat_member(id, id === me.id));
  const given = take(body, 'type name description project_id:project');
  if (!body.message_id) return showOne(team, 'chats', add(call, kind, { ...given, members }));
  // A chat opened on a message has an event of its own.
  const chat = blank.chat({ ...given, members, invitees: ids });
  team.chats.set(chat.id, chat);
  call.world.tell(team, ids, 'thread_create', chat);
  return chat;
}

const sameIds = (some: string[], others: string[]) =>
  some.length === others.length && some.every((id) => others.includes(id));

const setMuted = (isMuted: boolean) => (call: TeamCall) => {
  const chat = target(call, kind);
  const { id } = call.me;
  chat.muted = [...(chat.muted ?? []).filter((one: string) => one !== id), ...(isMuted ? [id] : [])];
  call.world.tell(call.team, [id], isMuted ? 'chat_muted' : 'chat_unmuted', { chat_id: chat.id, for: id });
  return done;
};

const pin = (call: TeamCall, chat: Row, message: string | null) =>
  edit(call, kind, chat, { pinned_message: message, pinned_by: message && call.me.id });

const startMeeting = (field: 'webex_join_url' | 'zoom_join_url') => (call: TeamCall) => {
  const url = `${call.address}/meeting/${newId()}`;
  edit(call, kind, target(call, kind, call.body.chat_id), { [field]: url });
  return { meeting: { webLink: url, start_url: url } };
};

/** Where a message is written: the body's field and the record's. */
const places = 'chat_id:chat message_id:thread task_id:task file_id:file entity_key annotation_id';

function sendMessage(call: TeamCall) {
  const { team, me, body, world } = call;
  const place = take(body, places);
  if (Object.keys(place).length !== 1) throw new Refusal(400, 'A message belongs to exactly one place');
  const attached = [body.plenor_files ?? []].flat().map((id: string) => find(team.files, id));
  const chat = team.chats.get(place.chat);
  const message = blank.message({
    ...place,
    ...take(body, 'doc_id:document text type url doc_attachment hidden'),
    ...(body.audio_duration ? { audio_duration: Number(body.audio_duration) } : {}),
    author: me.id,
  });
  if (!messagePeople(team, message).includes(me.id)) throw new Refusal(403, 'You cannot write here');
  const files = call.uploads.map((upload) =>
    keepFile(call, upload, { message: message.id, project: chat?.project ?? null }),
  );
  message.attachments = [...files, ...attached].map(({ id, name, thumbnail, url, download }) => ({
    id,
    name,
    thumbnail,
    uri: url,
    url,
    download,
  }));
  team.messages.set(message.id, message);
  if (chat) chat.last_message_at = message.created_at;
  const data = showOne(team, 'messages', message);
  world.tell(team, messagePeople(team, message), 'message_added', data);
  notifyOfMessage(call, message);
  return { data };
}

function notifyOfMessage(call: TeamCall, message: Row): void {
  const { team } = call;
  const first = team.messages.get(message.thread);
  const chat = team.chats.get(message.chat ?? first?.chat);
  const record =
    team.tasks.get(message.task) ?? team.files.get(message.file) ?? team.docs.get(message.document);
  const type = message.task
    ? 'task'
    : message.file
      ? 'file'
      : message.document
        ? 'document'
        : first
          ? 'thread'
          : 'message';
  const about = {
    // A direct chat opens by its own id, a message of a project's chat by the message's.
    id: record?.id ?? first?.id ?? chat?.id ?? message.id,
    type: message.task ? ('Task' as const) : ('Message' as const),
    name: record?.name ?? chat?.name ?? '',
    message_id: message.id,
    ...(chat ? { chat_id: chat.id } : {}),
    ...(message.entity_key ? { entity_key: message.entity_key } : {}),
    ...(record?.task ? { task_id: record.task } : {}),
  };
  const occasion = { type, about, project: chat?.project ?? record?.project, text: message.text };
  const people = messagePeople(team, message);
  const mentioned = mentionedIn(team, message);
  notify(call, mentioned, { ...occasion, action: 'tag' });
  const concerned = record
    ? [record.created_by ?? record.author ?? record.uploader, ...(record.assignees ?? [])]
    : first
      ? [first.author]
      : chat && !chat.project
        ? people
        : [];
  const others = concerned.filter(
    (id) => people.includes(id) && !mentioned.includes(id) && !chat?.muted?.includes(id),
  );
  notify(call, others, { ...occasion, action: type === 'message' ? 'create' : 'comment' });
}

/** Whoever was notified of a message read its text there, and would go on doing so. */
function forgetText({ team, world }: TeamCall, { id }: Row): void {
  for (const notification of team.notifications.values()) {
    if (notification.association.message_id !== id) continue;
    const changes = { message: '*This message has been removed*', detailed_message: '' };
    Object.assign(notification, changes);
    const receiver = team.members.get(notification.receiver.id);
    if (receiver)
      world.tellAccounts([receiver.user_id], 'notification_update', { id: notification.id, ...changes });
  }
}

function pageOfMessages(call: TeamCall) {
  const { team, me, query } = call;
  const place = Object.entries(take(query, places));
  if (place.length !== 1) throw new Refusal(400, 'Messages are read from exactly one place');
  const [field, id] = place[0]!;
  const newestFirst = [...team.messages.values()]
    .filter((message) => message[field] === id && messagePeople(team, message).includes(me.id))
    .sort((a, b) => b.created_at.localeCompare(a.created_at));
  const limit = Number(query.limit ?? 15);
  const dateOf = (messageId?: string) => messageId && find(team.messages, messageId).created_at;
  const before = query.before_date ?? dateOf(query.before_id);
  const after = query.after_date ?? dateOf(query.after_id);
  const rows = newestFirst.filter(
    ({ created_at }) => (!before || created_at < before) && (!after || created_at > after),
  );
  const messages = after ? rows.slice(-limit) : rows.slice(0, limit);
  return { messages: show(team, 'messages', messages), has_more: rows.length > messages.length };
}

function messageOf({ team, me, params }: TeamCall, id = params.id): Row {
  const message = find(team.messages, id);
  if (!messagePeople(team, message).includes(me.id)) throw new Refusal(404, 'Not found');
  return message;
}

const tellEdited = ({ team, world }: TeamCall, message: Row) =>
  world.tell(team, messagePeople(team, message), 'message_edited', showOne(team, 'messages', message));

function checkAuthor({ team, me }: TeamCall, message: Row): void {
  const mayEditOthers = team.record.edit_others_messages_enabled || ['owner', 'manager'].includes(me.role);
  if (message.author !== me.id && !mayEditOthers) throw new Refusal(403, 'This message is not yours');
}

function see(call: TeamCall, ids: string[]) {
  const { team, me, world } = call;
  const messages = ids.map((id) => messageOf(call, id)).filter(({ seen_by }) => !seen_by.includes(me.id));
  for (const message of messages) message.seen_by = [...message.seen_by, me.id];
  const message_ids = messages.map(({ id }) => id);
  if (messages[0]) {
    const payload = { ids: message_ids, member_id: me.id };
    world.tell(team, messagePeople(team, messages[0]), 'messages_seen', payload);
  }
  return { message_ids };
}

/** Tells the others who is writing. `association` says what kind of place the id belongs to. */
export function tellTyping(
  { world, team, me }: Pick<TeamCall, 'world' | 'team' | 'me'>,
  isTyping: boolean,
  body: any,
) {
  const { association, association_id: id } = body ?? {};
  const fields = { Chat: 'chat', Message: 'thread', Task: 'task', File: 'file', Document: 'document' };
  const place = { id: '', author: me.id, [fields[association as 'Chat'] ?? 'annotation_id']: id };
  const others = messagePeople(team, place).filter((one) => one !== me.id);
  world.tellNow(team, others, isTyping ? 'message_typing_start' : 'message_typing_end', {
    user_id: me.id,
    id,
  });
}

const typing = (isTyping: boolean) => (call: TeamCall) => {
  tellTyping(call, isTyping, call.body);
  return done;
};

export const chatCalls: Calls<TeamCall> = {
  'GET chats': (call) => {
    const { team, me, query } = call;
    const rows = listed(call, kind).filter((chat) => chat.project === (query.project_id ?? null));
    return page(call, 'items', show(team, 'chats', rows, me));
  },
  'POST chats': createChat,
  'DELETE chats/{id}': (call) => {
    remove(call, kind, target(call, kind));
    return done;
  },
  'POST chats/{id}/leave': (call) => {
    const chat = target(call, kind);
    const people = chatPeople(call.team, chat);
    chat.members = chat.members.filter(({ id }: Row) => id !== call.me.id);
    call.world.tell(call.team, people, 'chat_leave', { chat_id: chat.id, member: call.me.id });
    return done;
  },
  'PUT chats/{id}/members': (call) => {
    const chat = target(call, kind);
    const old = chatPeople(call.team, chat);
    const added = (call.body.members as string[]).filter((id) => !old.includes(id));
    edit(call, kind, chat, { members: [...chat.members, ...added.map((id) => blank.chat_member(id))] });
    return done;
  },
  'DELETE chats/{id}/members': (call) => {
    const chat = target(call, kind);
    const ids: string[] = call.body.members;
    edit(call, kind, chat, { members: chat.members.filter(({ id }: Row) => !ids.includes(id)) });
    call.world.tell(call.team, ids, 'chat_kicked', { chat_id: chat.id });
    return done;
  },
  'POST chats/{id}/mute': setMuted(true),
  'POST chats/{id}/unmute': setMuted(false),
  'POST chats/{id}/pin': (call) => {
    pin(call, target(call, kind), call.body.message_id ?? null);
    return done;
  },
  'POST client-events/typing_start': typing(true),
  'POST client-events/typing_end': typing(false),
  'POST webex/create': startMeeting('webex_join_url'),
  'POST zoom/create': startMeeting('zoom_join_url'),

  'GET messages': pageOfMessages,
  'POST messages': sendMessage,
  'POST messages/email': () => done,
  'GET messages/last': ({ team, me, query }) => {
    const ids = new Set(idsIn(query.chat_ids));
    const last = new Map<string, Row>();
    for (const message of team.messages.values()) {
      const known = last.get(message.chat);
      if (ids.has(message.chat) && (!known || known.created_at < message.created_at))
        last.set(message.chat, message);
    }
    const seen = [...last.values()].filter((message) => messagePeople(team, message).includes(me.id));
    return { messages: show(team, 'messages', seen) };
  },
  'POST messages/see': (call) => see(call, call.body.messages),
  'POST messages/{id}/see': (call) => see(call, [call.params.id!]),
  'GET messages/{id}': (call) => showOne(call.team, 'messages', messageOf(call)),
  'PUT messages/{id}': (call) => {
    const message = messageOf(call);
    checkAuthor(call, message);
    const changes = take(call.body, 'text hide_link_preview');
    Object.assign(message, { ...changes, is_edited: true, updated_at: isoNow() });
    tellEdited(call, message);
    return done;
  },
  'DELETE messages/{id}': (call) => {
    const message = messageOf(call);
    checkAuthor(call, message);
    Object.assign(message, { is_deleted: true, updated_at: isoNow() });
    const { id, task, file, document, subtype } = message;
    const payload = { id, task_id: task, file, document, subtype };
    call.world.tell(call.team, messagePeople(call.team, message), 'message_removed', payload);
    const chat = call.team.chats.get(message.chat);
    if (chat?.pinned_message === id) pin(call, chat, null);
    forgetText(call, message);
    return done;
  },
  'POST messages/{id}/hear': (call) => {
    const message = messageOf(call);
    message.heardBy = [...new Set([...message.heardBy, call.me.id])];
    return { message_ids: [message.id] };
  },
  'POST messages/{id}/reactions': (call) => {
    const message = messageOf(call);
    const { id } = call.me;
    const others = message.reactions.filter(({ member_id }: Row) => member_id !== id);
    message.reactions = call.body.reaction
      ? [...others, { member_id: id, value: call.body.reaction }]
      : others;
    tellEdited(call, message);
    return done;
  },
};
