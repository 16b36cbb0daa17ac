import { useCallback, useDeferredValue, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import {
  getNextOffset,
  getReach,
  usePaginatedFilteredNotifications,
  useReadNotificationsMutation,
  useUnreadFilteredNotifications,
} from '@/domain/notifications';
import { NotificationsReader } from '@/domain/notifications/notifications_reader';
import {
  generateFilters,
  notificationIsUnread,
  VALID_ACTIVITIES_FOR_PANEL,
} from '@/domain/notifications/rules';
import { openPathname } from '@/domain/path_navigator';
import { dismissModal } from '@/navigation/openers';
import { push } from '@/platform/push';
import type { Id, NotificationRecord } from '@/store/records';
import { BottomTabs } from '@/shared/bottom_tabs';
import { BusyButton } from '@/ui/busy_button';
import { Failed } from '@/ui/failed';
import { ActivityIcon, CommentsIcon, DownIcon, ShareIcon, UserIcon } from '@/ui/icon';
import { KeptPlaces } from '@/ui/kept_places';
import { List } from '@/ui/list';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { MessagePlaceholder } from '@/ui/message_placeholder';
import { NoEntries } from '@/ui/no_entries';
import { SecondaryHeader } from '@/shared/secondary_header';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { NotificationItem } from './notification_item';
import { narrow, type ReadFilter, type TabId } from './narrow';

const PANEL_ACTIVITIES = generateFilters(VALID_ACTIVITIES_FOR_PANEL);

const TABS = [
  { id: 'all', module_id: 'all', name: 'All', icon: ActivityIcon },
  { id: 'assigned', module_id: 'assigned', name: 'Assigned', icon: CommentsIcon },
  { id: 'mentioned', module_id: 'mentioned', name: 'Mentioned', icon: UserIcon },
  { id: 'shared', module_id: 'shared', name: 'Shared', icon: ShareIcon },
] satisfies { id: TabId; module_id: TabId; name: string; icon: unknown }[];

/** Stands last among the rows, and offers older ones. */
const OLDER = { id: 'older' };
type Row = NotificationRecord | typeof OLDER;

/** What has happened to the user in the team. */
export function NotificationsScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const [chosenTab, setTab] = useState<TabId>('all');
  const tab = useDeferredValue(chosenTab); // the bar answers the tap, and the rows follow
  const [readFilter, setReadFilter] = useState<ReadFilter>('all');
  const [offset, setOffset] = useState(() => getReach().offset);
  const page = usePaginatedFilteredNotifications(
    PANEL_ACTIVITIES,
    offset,
    (notification) => narrow([notification], tab, readFilter).length > 0,
  );
  const { refetch: refetchUnread } = useUnreadFilteredNotifications(PANEL_ACTIVITIES);
  const { mutate: markRead } = useReadNotificationsMutation();

  const isLoading = useDeferredValue(page.isLoading && !page.isFetched); // the first rows take long to draw
  const held = page.data ?? NO_ITEMS;
  const shown = useMemo(() => narrow(held, tab, readFilter), [held, tab, readFilter]);
  const unreadIds = useMemo(() => shown.filter(notificationIsUnread).map(({ id }) => id), [shown]);
  const seenIds = useMemo(() => held.filter(isSeenAtOnce).map(({ id }) => id), [held]);

  const close = useCallback(() => void dismissModal(componentId), [componentId]);
  useTopBarButton(componentId, 'dismiss', close);

  const read = useCallback(
    (ids: readonly Id[]) => {
      push.dismiss(ids);
      markRead(ids);
    },
    [markRead],
  );
  const open = useCallback(
    async (id: Id, path: string) => {
      read([id]);
      const opened = await openPathname(path);
      // What opened as a modal stands above this one, and leads back to it.
      if (!opened?.asModal) close();
    },
    [read, close],
  );

  const showOlder = () => {
    const readCount = held.filter((notification) => !notificationIsUnread(notification)).length;
    setOffset(getNextOffset(readCount, getReach()));
  };
  const hasOlder = readFilter !== 'unread' && (page.hasMore || !!page.error);
  const older = hasOlder && (
    <OlderButton
      isFailed={!!page.error}
      isLoading={page.isFetching}
      onPress={page.error ? () => void page.refetch() : showOlder}
    />
  );

  const drawList = () => {
    if (isLoading) return <MessagePlaceholder count={3} justifyContent="flex-start" />;
    if (!held.length && page.error)
      return <Failed text="Your notifications could not be loaded." tryAgain={() => void page.refetch()} />;
    if (!shown.length) return <NoEntries text="No notifications.">{older}</NoEntries>;
    return (
      <List<Row>
        hasSlowRows
        items={hasOlder ? [...shown, OLDER] : shown}
        refresh={refetchUnread}
        renderItem={({ item }) =>
          'type' in item ? (
            <NotificationItem notification={item} onClick={open} />
          ) : (
            <View style={styles.older}>{older}</View>
          )
        }
      />
    );
  };

  return (
    <View style={styles.screen}>
      <NotificationsReader notificationIds={seenIds} />
      <SecondaryHeader
        isStatic
        accessoryLeft={
          unreadIds.length > 0 && (
            <BusyButton appearance="outline" size="small" onPress={() => read(unreadIds)}>
              Mark as read
            </BusyButton>
          )
        }
      >
        <ReadFilterButton value={readFilter} onChange={setReadFilter} />
      </SecondaryHeader>
      <View style={styles.content}>
        <KeptPlaces page={tab}>{drawList()}</KeptPlaces>
      </View>
      <BottomTabs items={TABS} activeId={chosenTab} onTabPress={(id) => setTab(id as TabId)} />
    </View>
  );
}

/** To see these in the list is to know them; the others wait until what they are about has been opened. */
const isSeenAtOnce = (notification: NotificationRecord) =>
  notificationIsUnread(notification) && (notification.type === 'project' || notification.type === 'team');

interface OlderButtonProps {
  isFailed: boolean;
  isLoading: boolean;
  onPress: () => void;
}

function OlderButton({ isFailed, isLoading, onPress }: OlderButtonProps) {
  const { t } = useTranslation('notifications');
  if (isFailed && !isLoading) return <Failed text="Not all of them could be loaded." tryAgain={onPress} />;
  return (
    <BusyButton appearance="outline" status="basic" loading={isLoading} onPress={onPress}>
      {t('View previous notifications')}
    </BusyButton>
  );
}

const READ_FILTERS: readonly ReadFilter[] = ['all', 'read', 'unread'];

function ReadFilterButton({ value, onChange }: { value: ReadFilter; onChange: (value: ReadFilter) => void }) {
  const { t } = useTranslation('notifications');
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  const options = READ_FILTERS.map((id) => ({ id, text: t(`readFilter.${id}`) }));
  const text = t(`readFilter.${value}`);
  return (
    <>
      <BusyButton
        appearance="outline"
        status="basic"
        size="small"
        aria-label={`Show: ${text}`}
        onPress={() => menu.current?.show()}
      >
        <Text style={styles.filter}>{text}</Text>
        <DownIcon size={14} />
      </BusyButton>
      <ChoiceMenu
        title="Show notifications"
        options={options}
        selected={value}
        provideController={menu}
        onSelect={({ id }) => onChange(id)}
      />
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    content: { flex: 1 },
    filter: { fontSize: 14, fontWeight: '600', color: theme['text-basic-color'] },
    older: { alignItems: 'center', padding: 16 },
  });
