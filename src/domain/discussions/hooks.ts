import { weakMapMemoize } from 'reselect';
import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { NO_ITEMS } from '@/domain/list_selector';
import { useUnreadChatMessageNotifications } from '@/domain/notifications';
import { useCanUser } from '@/domain/permissions/can_user';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { makeGetVisibleChats } from '@/domain/user_state/selectors';
import { fetchUser } from '@/domain/users/actions';
import { useCurrentUser, useResolvedUsers } from '@/domain/users/hooks';
import {
  makeGetResolvedOwner,
  makeGetSortedAndFilteredUsersWithoutConversations,
} from '@/domain/users/selectors';
import type { DiscussionRecord, Id, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import {
  makeGetDiscussion,
  makeGetSelfDiscussion,
  makeGetSortedTeamDiscussionsWithoutRemoved,
} from './selectors';
import { getChatTitleFromMembers, getUsername, hasLeft } from './titles';

type MaybeId = Id | null | undefined;

const findDiscussion = makeGetDiscussion();
const findSelfDiscussion = makeGetSelfDiscussion();
const getChats = makeGetSortedTeamDiscussionsWithoutRemoved();
const getPeople = makeGetSortedAndFilteredUsersWithoutConversations();
const getOwner = makeGetResolvedOwner();
const getVisibleChats = makeGetVisibleChats();

export const useChat = (id: MaybeId): DiscussionRecord | undefined =>
  useSelector(({ discussions }: RootState) => findDiscussion(discussions.items, id));

/** The ids of a chat's members; the same list for the same members. */
export const getMemberIds = weakMapMemoize((members: DiscussionRecord['members']): readonly Id[] =>
  members?.length ? members.map(({ id }) => id) : NO_ITEMS,
);

const without = weakMapMemoize((ids: readonly Id[], id: MaybeId): readonly Id[] =>
  ids.filter((one) => one !== id),
);

/** The chat's name or its people; an empty text while the chat isn't known. */
export function useChatTitle(chatId: MaybeId): string {
  const { t } = useTranslation('chat');
  const chat = useChat(chatId);
  const currentUser = useCurrentUser();
  const memberIds = getMemberIds(chat?.members);
  const otherIds = without(memberIds, currentUser?.id);
  const others = useResolvedUsers(otherIds);

  const isUnnamed = !!chat && !chat.name;
  useEffect(() => {
    if (!isUnnamed || others.length >= otherIds.length) return;
    const known = new Set(others.map(({ id }) => id));
    // The store then holds a mark for each, so that they are asked for once.
    for (const id of otherIds) if (!known.has(id)) fetchUser(id).catch(() => undefined);
  }, [isUnnamed, otherIds, others]);

  if (!chat) return '';
  if (chat.name) return chat.name;
  if (memberIds.length > 0 && !otherIds.length) return getUsername(currentUser, true);
  return getChatTitleFromMembers(others, t);
}

/** Whether the team has no direct and group chats, or none for guests when the user is one. */
export function useIsChatOff(): boolean {
  const team = useCurrentTeam();
  const mayChatWithAll = useCanUser('fullChat');
  return !!team?.chat_disabled || (!!team?.client_chat_disabled && !mayChatWithAll);
}

// The user's chats and people, as the side menu and the share screen list them

/** A chat, or a member whom the user has no chat with yet: then `id` is the member's. */
export interface ChatItem {
  id: Id;
  title?: string;
  members: readonly Id[];
  /** whether the faces tell who is online: not in groups */
  showStatus?: boolean;
  isUser?: boolean;
  /** what the user's own notes are for */
  placeholder?: string;
}

// One record for each chat or person, so that only the rows that differ are drawn again.
const makeChatItem = weakMapMemoize((chat: DiscussionRecord, title: string): ChatItem => ({
  id: chat.id,
  title,
  members: getMemberIds(chat.members),
  showStatus: chat.type !== 'group',
}));
const makePersonItem = weakMapMemoize((id: Id, title: string): ChatItem => ({
  id,
  title,
  members: [id],
  showStatus: true,
  isUser: true,
}));

const getUsersById = weakMapMemoize(
  (users: readonly UserRecord[]) => new Map(users.map((user) => [user.id, user])),
);

const toSearchText = ({ email, name }: Pick<UserRecord, 'email' | 'name'>) =>
  `${email ?? ''}&&${name ?? ''}`.toLowerCase();

/** Those that must show, and of the others the first ones up to the limit, all in the order of the list. */
export function pickItems(
  items: readonly ChatItem[],
  isKept: (item: ChatItem) => boolean,
  maxCount: number,
  hasSelf: boolean,
): readonly ChatItem[] {
  const keptCount = items.filter(isKept).length;
  let free = Math.max(maxCount, keptCount + (hasSelf ? 1 : 0)) - keptCount;
  return items.filter((item) => isKept(item) || free-- > 0);
}

/** The user's notes, then the chats by their latest activity, then people. With a search term there is no limit. */
export function useChatItems(searchTerm = '', maxCount = Infinity): readonly ChatItem[] {
  const { t } = useTranslation('chat');
  const currentUser = useCurrentUser();
  const team = useCurrentTeam();
  const mayChatWithAll = useCanUser('fullChat');
  const mayChatWithOwner = useCanUser('ownerChat');
  const unread = useUnreadChatMessageNotifications().data;
  const withGuests = currentUser?.role === 'owner' && !team?.client_chat_disabled;

  const users = useSelector((state: RootState) => state.users.items);
  const self = useSelector((state: RootState) => findSelfDiscussion(state.discussions.items));
  const owner = useSelector((state: RootState) => getOwner(team, state.users.items));
  const visible = useSelector((state: RootState) => getVisibleChats(state.userState.state));
  const chats = useSelector((state: RootState) =>
    getChats(state.discussions.items, state.messages.items, state.users.items, unread),
  );
  const people = useSelector((state: RootState) =>
    mayChatWithAll ? getPeople(team, state.users.items, state.discussions.items, withGuests) : NO_ITEMS,
  );

  return useMemo(() => {
    const term = searchTerm.toLowerCase();
    const usersById = getUsersById(users);
    const resolve = (ids: readonly Id[]) =>
      ids.flatMap((id) => usersById.get(id) ?? (hasLeft(team, id) ? { id, removed: true } : []));
    const userId = currentUser?.id;
    const isFound = ({ name, members }: DiscussionRecord) =>
      (name ? name.toLowerCase() : resolve(getMemberIds(members)).map(toSearchText).join('')).includes(term);

    const items: ChatItem[] = [];
    for (const chat of chats) {
      if (!chat.id || !isFound(chat)) continue; // a new one has no id until the service has made it
      const others = resolve(without(getMemberIds(chat.members), userId));
      if (chat.type === 'direct' && others.some(({ removed }) => removed)) continue;
      items.push(makeChatItem(chat, chat.name || getChatTitleFromMembers(others, t)));
    }
    for (const user of people) {
      if (user.id !== userId && toSearchText(user).includes(term))
        items.push(makePersonItem(user.id, getUsername(user, true)));
    }
    if (!items.length && mayChatWithOwner && !team?.client_chat_disabled && owner)
      items.push(makePersonItem(owner.id, getUsername(owner, true)));

    if (currentUser)
      items.unshift({
        id: self?.id || currentUser.id,
        title: `${getUsername(currentUser, true)} (${t('common:you')})`,
        members: [currentUser.id],
        isUser: !self?.id,
        placeholder: t('placeholder.self'),
      });
    if (term) return items;

    const keptIds = new Set(visible);
    for (const { association } of unread ?? []) {
      if (association?.id) keptIds.add(association.id);
      if (association?.chat_id) keptIds.add(association.chat_id);
    }
    return pickItems(items, ({ id }) => keptIds.has(id), maxCount, !!currentUser);
  }, [
    searchTerm,
    maxCount,
    users,
    currentUser,
    chats,
    people,
    mayChatWithOwner,
    team,
    owner,
    self,
    unread,
    visible,
    t,
  ]);
}
