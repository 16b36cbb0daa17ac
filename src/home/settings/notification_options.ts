import type { NotificationSetting } from '@/store/records';

export const SETTINGS_GROUPS = [
  { id: 'teamProject', title: 'Team / Project Notifications' },
  { id: 'discussionChat', title: 'Discussion / Team Chat Notifications' },
  { id: 'task', title: 'Task Notifications' },
  { id: 'docsFiles', title: 'Docs / Files Notifications' },
] as const;

type Transport = 'browser' | 'mobile' | 'email';

export interface SettingsRow {
  group: (typeof SETTINGS_GROUPS)[number]['id'];
  title: string;
  /** what it switches */
  props: Pick<NotificationSetting, 'type' | 'action'>;
  /** by which ways the service can tell */
  available: readonly Transport[];
  help?: string;
}

const row = (
  group: SettingsRow['group'],
  title: string,
  kind: string,
  available: readonly Transport[],
  help?: string,
): SettingsRow => {
  const [type = '', action = ''] = kind.split('.');
  return { group, title, props: { type, action }, available, help };
};

const DEVICES = ['browser', 'mobile'] as const;
const EVERYWHERE = ['browser', 'mobile', 'email'] as const;
const EMAIL = ['email'] as const;

const OWN_TASKS = 'Only for Tasks you are assigned to';
const DAILY_DIGEST =
  'All notifications that have been missed. If you have checked all updates, then you won’t receive a digest ' +
  'email for that day.';

/** All that the user can be told of, in the order in which it is listed. */
export const SETTINGS: readonly SettingsRow[] = [
  row('teamProject', 'When a user joins my Team', 'team.join', DEVICES),
  row('teamProject', 'When I’m invited to a new team', 'team.invite', EVERYWHERE),
  row('teamProject', 'When I’m invited into a new Project', 'project.invite', EVERYWHERE),
  row('teamProject', 'Daily Digest Emails (sent at 9AM)', 'team.digest', EMAIL, DAILY_DIGEST),
  row('discussionChat', 'When I’m tagged in a Discussion', 'message.tag', DEVICES),
  row(
    'discussionChat',
    'When there’s a New Message in a Discussion',
    'message.create',
    DEVICES,
    'Only for discussions you are a part of',
  ),
  row('discussionChat', "When there's a new file uploaded in Discussion", 'message.upload', DEVICES),
  row('discussionChat', 'When I’m tagged in a Thread', 'thread.tag', DEVICES),
  row('discussionChat', 'When there’s a New Message in a Thread', 'thread.comment', DEVICES),
  row(
    'discussionChat',
    'When I have Unread Messages (checked every 60 minutes)',
    'message.digest',
    EMAIL,
    'For unread messages in project discussions & team chat',
  ),
  row('task', 'When I’m assigned a new Task', 'task.assign', EVERYWHERE),
  row('task', 'When I’m tagged in a Task Comment', 'task.tag', DEVICES),
  row('task', 'When a Task is marked complete', 'task.complete', DEVICES, OWN_TASKS),
  row('task', 'When a Task is Overdue', 'task.overdue', EVERYWHERE),
  row('task', 'When I’m assigned a new Subtask', 'subtask.assign', DEVICES),
  row('task', 'When a Subtask is marked complete', 'subtask.complete', DEVICES, OWN_TASKS),
  row('docsFiles', 'When I’m added to a Doc', 'document.invite', DEVICES),
  row('docsFiles', 'When I’m tagged in a Doc Comment', 'document.tag', DEVICES),
  row('docsFiles', 'When I’m tagged in a File Comment', 'file.tag', DEVICES),
];
