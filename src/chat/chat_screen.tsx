import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { createAlert } from '@/core/alerts';
import { fetchDiscussion } from '@/domain/discussions/actions';
import { getMemberIds, useIsChatOff } from '@/domain/discussions/hooks';
import { makeGetDiscussion } from '@/domain/discussions/selectors';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { makeGetResolvedUsers } from '@/domain/users/selectors';
import { comments, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import type { CHAT } from '@/navigation/screens';
import type { Id, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Discussion } from '@/shared/discussion';
import { useTopBarButton } from '@/ui/use_top_bar_button';

const findDiscussion = makeGetDiscussion();
const findInStore = ({ discussions }: RootState, id: Id) => findDiscussion(discussions.items, id);
const getUsers = makeGetResolvedUsers();

const openThread = (id: Id, users: readonly UserRecord[]) =>
  showModal(
    comments({
      id,
      users,
      type: 'thread',
      title: 'Thread',
      showMessage: true,
      inputPlaceholder: 'Post a reply…',
      emptyText: 'Post a reply by typing below.',
    }),
  );

/** Closes a chat that isn't there for the user, or no longer: what they write would reach nobody. */
function useEnd(isGone: boolean, close: () => void) {
  const end = useEffectEvent(() => {
    createAlert('info', 'This chat is no longer open to you.');
    close();
  });
  useEffect(() => {
    if (isGone) end();
  }, [isGone]);
}

/** A direct or group chat, or the user's notes. */
export function ChatScreen({ chatId, componentId }: ScreenProps<typeof CHAT>) {
  const close = () => dismissModal(componentId);
  useTopBarButton(componentId, 'dismiss', close);
  const found = useFetchedRecord(chatId, findInStore, fetchDiscussion);
  const isChatOff = useIsChatOff();
  useEnd(!!found?.removed || isChatOff, close);
  const chat = found?.loading ? undefined : found;
  const users = useSelector(({ users: slice }: RootState) =>
    slice.teamUsersFetched ? getUsers(getMemberIds(chat?.members), slice.items) : NO_ITEMS,
  );
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      <Discussion
        key={chatId}
        id={chatId}
        type="chat"
        users={users}
        excludeRemoved
        showStatus={chat?.type === 'group'}
        zoomJoinUrl={chat?.zoom_join_url}
        webexJoinUrl={chat?.webex_join_url}
        inputPlaceholder={chat?.is_self ? 'Jot something down...' : undefined}
        emptyText={
          chat?.is_self
            ? 'Write down ideas, notes, or anything random.'
            : 'Write a message below to start a conversation.'
        }
        onThreadActivate={(messageId) => openThread(messageId, users)}
      />
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
