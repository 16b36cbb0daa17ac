import { memo, useCallback, useContext, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ThemeConstants, type Theme } from '@/core/theme';
import { fetchDiscussions, startConversation } from '@/domain/discussions/actions';
import { useChatItems, useIsChatOff, type ChatItem } from '@/domain/discussions/hooks';
import { makeGetTeamDiscussions } from '@/domain/discussions/selectors';
import { useFetchedList } from '@/domain/fetch_missing';
import { CanUser } from '@/domain/permissions/can_user';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUserId, useUser } from '@/domain/users/hooks';
import { makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe } from '@/domain/users/selectors';
import { host } from '@/navigation';
import { chat, chatEdit } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { ShownIdContext } from '@/navigation/shown_component';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ChatAvatars, UserStatusMarker } from '@/shared/people/avatars';
import { NotificationsBubble } from '@/shared/bubble';
import { NavItemPlaceholder } from '@/ui/content_loader';
import { PlusIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';
import { getSidebarColors } from './colors';
import { SidebarListEnd } from './list_end';
import { SidebarNavItem } from './nav_item';
import { SidebarSearch } from './search';
import { useRowsInTime } from './time_to_draw';

const getChats = makeGetTeamDiscussions();
const getOthers = makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe();

/** How many rows show without a search, unless more of them have news. */
const MOST_ROWS = 10;
/** More rows than this scroll by themselves, so that a team of hundreds is not drawn at once. */
const LONG_LIST = 20;
const LONG_LIST_HEIGHT = 440;

const openChat = (chatId: Id) => showModal(chat({ chatId }));

/** The user's direct and group chats, and the members whom they have no chat with yet. */
export const SidebarChats = memo(function SidebarChats() {
  if (useIsChatOff()) return null;
  return <TeamChatList avatarSize={24} onChatPress={openChat} onCreatePress={() => showModal(chatEdit())} />;
});

interface TeamChatListProps {
  avatarSize: number;
  onChatPress: (chatId: Id) => void;
  onCreatePress?: () => void;
}

function TeamChatList({ avatarSize, onChatPress, onCreatePress }: TeamChatListProps) {
  const styles = useStyled(makeStyles);
  const team = useCurrentTeam();
  const userId = useCurrentUserId();
  const [term, setTerm] = useState('');
  const hasChats = useSelector(({ discussions }: RootState) => getChats(discussions.items).length > 0);
  const isAlone = useSelector(({ users }: RootState) => !getOthers(team, users.items, userId).length);
  const list = useFetchedList(
    // The menu is there before the team is known, and while another one comes.
    ({ discussions, appProps }) => !!team && !appProps.changingTeam && discussions.fetchInfo.team,
    fetchDiscussions,
  );
  if (list.status === 'loading' && !hasChats)
    return (
      <View style={styles.placeholder}>
        <NavItemPlaceholder count={3} theme="dark" />
      </View>
    );
  return (
    <View>
      <View style={styles.tools}>
        <SidebarSearch value={term} onChange={setTerm} />
        {onCreatePress && (
          <CanUser type="fullChat">
            <IconButton label="Start a group chat" onPress={onCreatePress} style={styles.create}>
              <PlusIcon size={20} color={styles.text.color} />
            </IconButton>
          </CanUser>
        )}
      </View>
      <ChatList
        searchTerm={term}
        maxCount={term ? undefined : MOST_ROWS}
        avatarSize={avatarSize}
        onChatPress={onChatPress}
      />
      <SidebarListEnd progress={list} what="chats" isEmpty={!hasChats} />
      {list.status === 'loaded' && !hasChats && isAlone && (
        <View style={styles.line}>
          <Text style={styles.text}>You’re the only member of your team.</Text>
          <CanUser type="inviteToTeam">
            <Text style={styles.text}>Invite someone for true collaboration! 🎉</Text>
          </CanUser>
        </View>
      )}
    </View>
  );
}

interface ChatListProps {
  searchTerm: string;
  maxCount?: number;
  avatarSize: number;
  onChatPress: (chatId: Id) => void;
}

function ChatList({ searchTerm, maxCount, avatarSize, onChatPress }: ChatListProps) {
  const items = useRowsInTime(useChatItems(searchTerm, maxCount));
  const { submit } = useSubmit();
  const place = useContext(ShownIdContext);
  const open = useCallback(
    ({ id, isUser }: ChatItem) => {
      if (!isUser) return onChatPress(id);
      void submit(async () => {
        const chatId = await startConversation(id, false);
        // By then the user may have gone on, and stays there.
        if (chatId && (!place || host.isShown(place))) onChatPress(chatId);
      });
    },
    // eslint-disable-next-line react-hooks/exhaustive-deps -- `submit` does the same each time
    [onChatPress, place],
  );
  const draw = (item: ChatItem) => (
    <ChatNavItem key={item.id} item={item} avatarSize={avatarSize} onClick={open} />
  );
  if (items.length <= LONG_LIST) return items.map(draw);
  return (
    <FlatList
      data={items}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => draw(item)}
      initialNumToRender={12}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      style={{ height: LONG_LIST_HEIGHT }}
    />
  );
}

interface ChatNavItemProps {
  item: ChatItem;
  avatarSize: number;
  onClick: (item: ChatItem) => void;
}

const ChatNavItem = memo(function ChatNavItem({ item, avatarSize, onClick }: ChatNavItemProps) {
  const userId = useCurrentUserId();
  const { id, title, members, showStatus = true } = item;
  const others = members.filter((member) => member !== userId);
  const partner = others.length ? (members.length <= 2 ? others[0] : undefined) : userId;
  return (
    <SidebarNavItem
      text={title}
      icon={<ChatAvatars users={members} size={avatarSize} maxUsersCount={4} showStatus={showStatus} />}
      actionIcon={others.length <= 1 && partner ? <UserWithStatus id={partner} /> : undefined}
      notificationsBubble={<NotificationsBubble associationId={id} />}
      largeGutter
      onPress={() => onClick(item)}
    />
  );
});

function UserWithStatus({ id }: { id: Id }) {
  const user = useUser(id);
  return user?.user_id ? <UserStatusMarker userId={user.user_id} /> : null;
}

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  const gutter = ThemeConstants.base().sidebarHorizontalPadding;
  return StyleSheet.create({
    tools: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 16, paddingBottom: 8 },
    create: { marginRight: -8 },
    placeholder: { paddingHorizontal: gutter, paddingTop: 12 },
    line: { minHeight: 44, justifyContent: 'center', paddingHorizontal: gutter, paddingVertical: 12 },
    text: { fontSize: 14, lineHeight: 20, color: colors.text },
  });
};
