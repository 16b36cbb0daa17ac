import { weakMapMemoize } from 'reselect';
import { useMemo } from 'react';
import { removeDupes } from '@/core/utils';
import {
  getUnreadProjectsFlagNotifications,
  getUnreadTasksNotifications,
  notificationIsUnread,
} from '@/domain/notifications/rules';
import { queryClient } from '@/cache/client';
import { getListKey } from '@/cache/lists';
import {
  type FetchPage,
  type ListOptions,
  type PageRequest,
  useFetchAllQuery,
  usePaginatedFetchQuery,
} from '@/cache/queries';
import type { Id, NotificationRecord } from '@/store/records';
import { fetchNotifications, type NotificationFilters, type NotificationsQuery } from './calls';
import { fetchNewPage } from './pages';
import { QUERY_KEY } from './record';

type Notifications = readonly NotificationRecord[];
type Options<Data = Notifications> = ListOptions<NotificationRecord, Data>;

/** `data` is every notification that the app holds, whatever the parameters: choose with `select`. */
export const useNotificationsQuery = <Data = Notifications>(
  params: NotificationsQuery,
  options?: Options<Data>,
) => useFetchAllQuery([QUERY_KEY, params], fetchNotifications, params, options);

const UNREAD = { unread_only: true };

// As the list stood when the unread ones were last asked for.
let askedWith: Notifications = [];

function fetchUnread(params: NotificationsQuery, page: PageRequest) {
  if (page.offset === 0) askedWith = queryClient.getQueryData<Notifications>(getListKey([QUERY_KEY])) ?? [];
  return fetchNotifications(params, page);
}

/**
 * Whatever the service no longer lists has been read elsewhere. What has changed here since we asked is newer than
 * the answer, and stays.
 */
export function mergeUnread(held: Notifications | undefined, fresh: Notifications): Notifications {
  if (!held) return fresh;
  const then = new Map(askedWith.map((notification) => [notification.id, notification]));
  const newer = new Map(
    held.filter((notification) => then.get(notification.id) !== notification).map((item) => [item.id, item]),
  );
  const ids = new Set(held.map(({ id }) => id));
  const isDropped = (id: Id) => then.has(id) && !ids.has(id);
  return removeDupes([
    ...fresh.flatMap((notification) =>
      isDropped(notification.id) ? [] : (newer.get(notification.id) ?? notification),
    ),
    ...held.map((notification) =>
      notificationIsUnread(notification) && !newer.has(notification.id)
        ? { ...notification, is_read: true }
        : notification,
    ),
  ]);
}

/** The one fetch of unread notifications that all badges share. */
export const useUnreadNotificationsQuery = <Data = Notifications>(options?: Options<Data>) =>
  useFetchAllQuery([QUERY_KEY, UNREAD], fetchUnread, UNREAD, {
    meta: { cacheMerge: mergeUnread },
    ...options,
  });

const getUnread = weakMapMemoize((notifications: Notifications) =>
  notifications.filter(notificationIsUnread),
);

/** What `choose` takes from the unread ones; it runs again only for another list or other arguments. */
function useUnread<Args extends readonly unknown[]>(
  choose: (unread: Notifications, ...args: Args) => Notifications,
  args: Args,
  options?: Options,
) {
  const select = useMemo(
    () => (notifications: Notifications) => choose(getUnread(notifications), ...args),
    // The rule itself never changes.
    // eslint-disable-next-line react-hooks/exhaustive-deps, react-hooks/use-memo
    [...args],
  );
  return useUnreadNotificationsQuery({ select, ...options });
}

const all = (unread: Notifications) => unread;
export const useUnreadNotifications = (options?: Options) => useUnread(all, [], options);

type Test<Arg> = (notification: NotificationRecord, arg: Arg) => unknown;

const those =
  <Arg>(passes: Test<Arg>) =>
  (unread: Notifications, arg: Arg) =>
    unread.filter((notification) => passes(notification, arg));

const isAbout: Test<Id> = ({ association }, id) => association?.id === id || association?.chat_id === id;
const isInTalk: Test<void> = ({ association }) => association?.message_id || association?.comment_id;
const isOfKinds: Test<NotificationFilters> = ({ type, action }, filters) => filters[type]?.includes(action);

const aboutRecord = those(isAbout);
/** By the id of a task, chat or other record. */
export const useUnreadNotificationsByAssociationId = (id: Id, options?: Options) =>
  useUnread(aboutRecord, [id], options);

const outsideTalk = those<Id>((item, id) => item.association?.id === id && !isInTalk(item));
export const useUnreadNonMessageNotificationsByAssociationId = (id: Id, options?: Options) =>
  useUnread(outsideTalk, [id], options);

const inTalk = those<Id>((item, id) => isInTalk(item) && isAbout(item, id));
export const useUnreadMessageNotificationsByAssociationId = (id: Id, options?: Options) =>
  useUnread(inTalk, [id], options);

const ofKinds = those(isOfKinds);
export const useUnreadFilteredNotifications = (filters: NotificationFilters, options?: Options) =>
  useUnread(ofKinds, [filters], options);

const aboutDoc = those<Id>(
  ({ association }, id) => association?.id === id || association?.parent_doc_id === id,
);
/** Of the doc and of its pages. */
export const useUnreadDocNotificationsByAssociationId = (docId: Id, options?: Options) =>
  useUnread(aboutDoc, [docId], options);

const inDirectChats = (unread: Notifications) =>
  unread.filter(
    ({ association, project }) =>
      association?.message_id && ['Chat', 'Message'].includes(association.type) && !project,
  );
/** Messages outside of projects. */
export const useUnreadChatMessageNotifications = (options?: Options) => useUnread(inDirectChats, [], options);

/** What flags the given projects, or without a list any project. */
export const useUnreadProjectsFlagNotifications = (projectIds?: readonly Id[], options?: Options) =>
  useUnread(getUnreadProjectsFlagNotifications, [projectIds], options);

// Every project row asks, so what flags any project is found once for all.
const getFlagging = weakMapMemoize((unread: Notifications) => getUnreadProjectsFlagNotifications(unread));
const flaggingProject = (unread: Notifications, id: Id) =>
  getFlagging(unread).filter(({ project }) => project?.id === id);
export const useUnreadProjectFlagNotifications = (projectId: Id, options?: Options) =>
  useUnread(flaggingProject, [projectId], options);

type Type = NotificationRecord['type'];
type Action = NotificationRecord['action'];

const flaggingModule = (unread: Notifications, id: Id, type: Type) =>
  flaggingProject(unread, id).filter((notification) => notification.type === type);
export const useUnreadProjectFlagNotificationsByType = (projectId: Id, type: Type, options?: Options) =>
  useUnread(flaggingModule, [projectId, type], options);

const ofType = (unread: Notifications, id?: Id, type?: Type) =>
  unread.filter((notification) => notification.project?.id === id && notification.type === type);
/** Without a project: those that belong to none. */
export const useUnreadProjectNotificationsByType = (projectId?: Id, type?: Type, options?: Options) =>
  useUnread(ofType, [projectId, type], options);

const ofAction = (unread: Notifications, id: Id, action: Action) =>
  unread.filter((notification) => notification.project?.id === id && notification.action === action);
export const useUnreadProjectNotificationsByAction = (projectId: Id, action: Action, options?: Options) =>
  useUnread(ofAction, [projectId, action], options);

const aboutEntity = those<string>(({ association }, key) => association?.entity_key === key);
/** By a place within a doc. */
export const useUnreadNotificationsByEntityKey = (entityKey: string, options?: Options) =>
  useUnread(aboutEntity, [entityKey], options);

const aboutMessages = those<readonly Id[]>(
  ({ association }, ids) => association?.message_id && ids.includes(association.message_id),
);
export const useUnreadNotificationsByMessageIds = (messageIds: readonly Id[], options?: Options) =>
  useUnread(aboutMessages, [messageIds], options);

/** Also what happens in the tasks' subtasks. */
export const useUnreadTaskNotificationsByAssociationIds = (
  taskIds: readonly Id[],
  /** also the kinds that flag nothing, such as a completed task */
  keepNoFlag?: boolean,
  /** without what is said in subtasks */
  dropTaskComments?: boolean,
  options?: Options,
) => useUnread(getUnreadTasksNotifications, [taskIds, keepNoFlag, dropTaskComments], options);

export const useUnreadTaskNotificationsByAssociationId = (
  taskId: Id,
  keepNoFlag?: boolean,
  dropTaskComments?: boolean,
  options?: Options,
) => useUnread(getUnreadTasksNotifications, [taskId, keepNoFlag, dropTaskComments], options);

const inFolder = those<Id>(({ association }, id) => association?.folder_stack?.includes(id));
/** At any depth of the folder. */
export const useUnreadFolderNotifications = (folderId: Id, options?: Options) =>
  useUnread(inFolder, [folderId], options);

const PAGE_SIZE = 100;

const byNewest = (a: NotificationRecord, b: NotificationRecord) =>
  Date.parse(b.created_at) - Date.parse(a.created_at);

export const usePaginatedNotificationsQuery = <Data = Notifications>(
  params: NotificationsQuery,
  offset: number,
  options?: Options<Data>,
  fetchPage: FetchPage<NotificationRecord, NotificationsQuery> = fetchNotifications,
) => usePaginatedFetchQuery([QUERY_KEY, params], offset, PAGE_SIZE, fetchPage, params, options);

// Remembered outside of the screen, which shows the same list whenever it opens.
const getNewestFirst = weakMapMemoize((notifications: Notifications, filters: NotificationFilters) =>
  notifications.filter((notification) => isOfKinds(notification, filters)).sort(byNewest),
);

/**
 * Read and unread ones of these kinds, newest first. `getNextOffset` says where the next page begins; it goes on until
 * something comes that `isWanted`.
 */
export function usePaginatedFilteredNotifications(
  filters: NotificationFilters,
  offset: number,
  isWanted?: (notification: NotificationRecord) => boolean,
) {
  const select = useMemo(
    () => (notifications: Notifications) => getNewestFirst(notifications, filters),
    [filters],
  );
  return usePaginatedNotificationsQuery({ filters }, offset, { select }, (query, page) =>
    fetchNewPage(query, page, isWanted),
  );
}

/** The same for what one person has caused. */
export function usePaginatedFilteredNotificationsByTrggeredBy(
  userId: Id,
  filters: NotificationFilters,
  offset: number,
) {
  const select = useMemo(
    () => (notifications: Notifications) =>
      notifications
        .filter((item) => item.triggered_by?.id === userId && isOfKinds(item, filters))
        .sort(byNewest),
    [userId, filters],
  );
  return usePaginatedNotificationsQuery({ triggered_by: userId, filters }, offset, { select });
}
