import type { Id, NotificationRecord } from '@/store/records';

// Which notifications a view shows, and which make a project or a task show that there is news.

type Type = NotificationRecord['type'];
type Action = NotificationRecord['action'];

/** A kind of notification: its type and its action. */
export type ActivityKey = `${Type}.${Action}`;

export const NotificationType = {
  SYSTEM: 'system',
  TEAM: 'team',
  PROJECT: 'project',
  TASK: 'task',
  SUBTASK: 'subtask',
  MESSAGE: 'message',
  THREAD: 'thread',
  DOCUMENT: 'document',
  FILE: 'file',
  MILESTONE: 'milestone',
} as const satisfies Record<string, Type>;

/** TAG is a mention of the user, and ALERT with a task its reminder. */
export const NotificationAction = {
  ALERT: 'alert',
  JOIN: 'join',
  LEAVE: 'leave',
  INVITE: 'invite',
  ARCHIVE: 'archive',
  TAG: 'tag',
  ASSIGN: 'assign',
  COMMENT: 'comment',
  COMPLETE: 'complete',
  MOVE: 'move',
  UPLOAD: 'upload',
  CREATE: 'create',
  AUDIO: 'audio',
  DOC: 'doc',
  OVERDUE: 'overdue',
  DEPENDENCY_UNLOCKED: 'dependency_unlocked',
} as const satisfies Record<string, Action>;

export const NotificationAssociationType = { CHAT: 'Chat', MESSAGE: 'Message', TASK: 'Task' } as const;

/** Labels of people can be mentioned like a person. */
export const LabelType = { OTHER: 'others', USER: 'member' } as const;

/** What the notifications panel shows and its badges count. */
export const VALID_ACTIVITIES_FOR_PANEL: readonly ActivityKey[] = [
  'system.alert',
  'team.join',
  'team.leave',
  'project.leave',
  'project.invite',
  'project.archive',
  'document.invite',
  'document.comment',
  'document.tag',
  'file.tag',
  'file.comment',
  'task.assign',
  'task.tag',
  'task.comment',
  'task.complete',
  'task.move',
  'task.archive',
  'task.alert',
  'task.overdue',
  'task.dependency_unlocked',
  'subtask.assign',
  'subtask.complete',
  'message.tag',
  'thread.tag',
  'thread.comment',
  'thread.upload',
];

/** The panel's kinds without those about people and projects. */
export const VALID_ACTIVITIES_FOR_INBOX = VALID_ACTIVITIES_FOR_PANEL.filter(
  (key) => !/^(system|team|project)\./.test(key),
);

const TALK: readonly ActivityKey[] = [
  'document.comment',
  'file.comment',
  'task.comment',
  'message.tag',
  'thread.comment',
  'thread.upload',
];

/** The panel's kinds without talk; a mention in a chat counts as talk. */
export const VALID_ACTIVITIES = VALID_ACTIVITIES_FOR_PANEL.filter((key) => !TALK.includes(key));

/** What shows that a person has been at work. */
export const VALID_USER_ACTIVITIES: readonly ActivityKey[] = [
  'project.leave',
  'project.archive',
  'project.join',
  'task.assign',
  'task.tag',
  'task.comment',
  'task.complete',
  'task.move',
  'task.archive',
  'subtask.assign',
  'subtask.complete',
  'message.tag',
  'message.upload',
  'thread.tag',
  'thread.comment',
  'thread.upload',
  'document.invite',
  'document.comment',
  'document.tag',
  'file.tag',
  'file.comment',
];

export const FAVICON_CHANGE_ACTIVITIES: readonly ActivityKey[] = [
  'message.tag',
  'message.upload',
  'message.create',
  'message.audio',
  'message.doc',
];

/** Good to know, but no reason to look at a project or a task. */
export const NO_FLAG_ACTIVITIES: readonly ActivityKey[] = [
  'system.alert',
  'task.complete',
  'subtask.complete',
];

export const COMMENT_NOTIFICATION_TYPES: readonly Action[] = ['tag', 'comment'];

const PROJECT_FLAG_TYPES: readonly Type[] = [
  'project',
  'message',
  'thread',
  'task',
  'subtask',
  'document',
  'file',
];

/** The tabs of the notifications view; any other tab shows every kind. */
export const FILTERS: Readonly<Record<string, readonly ActivityKey[]>> = {
  mentioned: ['message.tag', 'document.tag', 'file.tag', 'task.tag', 'thread.tag'],
  assigned: ['task.assign', 'subtask.assign'],
  shared: ['document.invite'],
  overdue: ['task.overdue'],
  reminders: ['task.alert'],
};

type MaybeNotification = NotificationRecord | null | undefined;
type Notifications = readonly MaybeNotification[];

const isOfKind = ({ type, action }: NotificationRecord, keys: readonly ActivityKey[]) =>
  keys.includes(`${type}.${action}`);

export const notificationIsUnread = (notification: MaybeNotification): notification is NotificationRecord =>
  !!notification && !notification.is_read;

export const getActivities = (notifications: Notifications): NotificationRecord[] =>
  notifications.filter(
    (notification): notification is NotificationRecord =>
      !!notification && isOfKind(notification, VALID_ACTIVITIES_FOR_PANEL),
  );

export const getUnreadActivities = (notifications: Notifications): NotificationRecord[] =>
  getActivities(notifications).filter(notificationIsUnread);

/** The kinds as the service takes them: the actions of each type. */
export function generateFilters(keys: readonly ActivityKey[]): Partial<Record<Type, Action[]>> {
  const filters: Partial<Record<Type, Action[]>> = {};
  for (const key of keys) {
    const [type, action] = key.split('.') as [Type, Action];
    (filters[type] ??= []).push(action);
  }
  return filters;
}

/** The newest notification that the user has caused. */
export function getLastUserActivity(
  notifications: Notifications,
  userId: Id,
  keys = VALID_USER_ACTIVITIES,
): NotificationRecord | undefined {
  let newest: NotificationRecord | undefined;
  for (const notification of notifications) {
    if (!notification || notification.triggered_by?.id !== userId || !isOfKind(notification, keys)) continue;
    if (!newest || Date.parse(notification.created_at) > Date.parse(newest.created_at)) newest = notification;
  }
  return newest;
}

/** Those that flag a project: one of the given projects, or any without a list. */
export function getUnreadProjectsFlagNotifications(
  notifications: Notifications,
  projectIds?: readonly Id[],
): NotificationRecord[] {
  const wanted = projectIds && new Set(projectIds);
  return notifications
    .filter(notificationIsUnread)
    .filter(
      (notification) =>
        notification.project?.id &&
        (!wanted || wanted.has(notification.project.id)) &&
        PROJECT_FLAG_TYPES.includes(notification.type) &&
        !isOfKind(notification, NO_FLAG_ACTIVITIES),
    );
}

/** Those that flag one of the tasks, also by what happens in its subtasks. */
export function getUnreadTasksNotifications(
  notifications: Notifications,
  taskIds: Id | readonly Id[],
  withNoFlagActivities?: boolean,
  /** leaves out what is said in the subtasks */
  skipSubtaskComments?: boolean,
): NotificationRecord[] {
  const wanted = new Set(typeof taskIds === 'string' ? [taskIds] : taskIds);
  return notifications.filter(notificationIsUnread).filter((notification) => {
    const { association, action } = notification;
    if (!association) return false;
    const { id, task_id: parentId } = association;
    return (
      (wanted.has(id) || (parentId && wanted.has(parentId))) &&
      (withNoFlagActivities || !isOfKind(notification, NO_FLAG_ACTIVITIES)) &&
      !(skipSubtaskComments && parentId && COMMENT_NOTIFICATION_TYPES.includes(action))
    );
  });
}

export const getUnreadNotificationsByAssociationid = (
  notifications: Notifications,
  associationId: Id,
): NotificationRecord[] =>
  notifications
    .filter(notificationIsUnread)
    .filter(({ association }) => association && association.id === associationId);

interface Criteria {
  associationId?: Id;
  type?: Type;
  tasksIds?: readonly Id[];
}

/** The unread ones that meet the first criterion given; without any there are none. */
export function filterNotifications(
  notifications: Notifications,
  { associationId, type, tasksIds }: Criteria,
): NotificationRecord[] {
  if (associationId) return getUnreadNotificationsByAssociationid(notifications, associationId);
  if (type) {
    return notifications.filter(notificationIsUnread).filter((notification) => notification.type === type);
  }
  return tasksIds?.length ? getUnreadTasksNotifications(notifications, tasksIds, true) : [];
}
