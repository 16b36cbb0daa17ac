// The service's records, field by field as they go over the wire.
//
// What the store holds can be incomplete: a placeholder while one record is fetched, a record made on the
// device, an event with the changed fields alone. So only `id` is sure in a record of the store, and each
// reader says what a missing field means to it.

import type { LanguageId } from '@/core/constants';
import type { ClockFormat, DateFormat } from '@/core/dates';
import type {
  CustomFieldAssociation,
  CustomFieldType,
  FavoriteType,
  FullTimePeriod,
  ProjectModuleName,
  TasksViewConfigType,
  TemplateType,
} from '@/core/enums';

/** What the store itself writes on its records; never sent to the service. */
export interface StoreMarks extends RemovalMarks {
  loading?: boolean;
  error?: boolean;
  /** of one that could not be fetched: it doesn't exist, or not for this user */
  refused?: boolean;
  shouldRefetch?: boolean;
}

/** What the store holds of a record that the service sends whole. */
type Stored<Sent extends { id: string }> = Pick<Sent, 'id'> & Partial<Sent> & StoreMarks;

export type Id = string; // 7 to 14 ASCII letters, digits or "_"; always text, digits only included
export type IsoDate = string; // ISO 8601, UTC: "2024-05-02T09:00:00.000Z"
export type RoleId = 'owner' | 'manager' | 'regular' | 'client' | Id; // an Id: a custom role; "client" is a guest
export type Provider = 'google' | 'microsoft' | 'zoom' | 'webex';

export interface RemovalMarks {
  // the app keeps removed records of some kinds, with these marks
  removed?: boolean;
  removed_at?: IsoDate;
  removed_by?: Id;
}

interface TaskSent {
  id: Id;
  nice_id?: string; // the project's nice_id, "-" and a number: "WEB-12"
  name: string;
  description: string | null;
  project: Id | null; // null: a personal to-do
  task_group: Id | null; // the task list; null on a subtask and on a personal to-do
  task: Id | null; // the parent, on a subtask
  milestone: Id | null;
  order: number;
  order_milestone: number; // position within the milestone
  assignees: Id[];
  labels: Id[];
  fields: CustomFieldValue[];
  documents: Id[];
  attachments: FileRecord[]; // whole records, newest first
  checklists: Id[]; // in their order
  goals: Id[];
  linked_tasks: Id[]; // kept on both tasks
  meeting_ids: string[];
  dependency: Id | null; // the task that must be done first
  rule: Id | null; // its recurring rule
  due_date: IsoDate | null;
  start_date: IsoDate | null;
  reminder: IsoDate | null;
  completed: boolean;
  completed_on: IsoDate | null;
  completed_by: Id | null;
  archived: boolean;
  archived_at: IsoDate | null;
  project_archived: boolean; // keeps the task out of every open list
  hidden: RoleId[]; // roles that do not see it
  banner: string | null; // address of the picture on its card
  embed_url: string | null;
  story_points: number | null;
  tracked_time: number; // milliseconds
  comments: number;
  total_subtasks: number;
  completed_subtasks: number;
  created_by: Id;
  created_at: IsoDate;
  accessible?: boolean; // false: the user may not open it
}
export type TaskRecord = Stored<TaskSent>;

interface TaskGroupSent {
  // a task list, also called a status
  id: Id;
  name: string;
  order: number;
  color: string | null;
  project: Id;
  milestone: Id | null;
  assignees: Id[];
  hidden: RoleId[];
  rollup: { fieldId: Id; value: unknown } | null;
  archived: boolean;
}
export type TaskGroupRecord = Stored<TaskGroupSent>;

interface ChecklistSent {
  id: Id;
  name: string;
  task_id: Id;
  order: number;
  items: ChecklistItemRecord[];
}
export type ChecklistRecord = Stored<ChecklistSent>;

export interface ChecklistItemRecord {
  id: Id;
  checklist_id: Id;
  name: string;
  completed: boolean;
  order: number;
}

interface RecursionRuleSent {
  // repeats a task or a milestone
  id: Id;
  source_task: Id | null; // one of the two is set
  source_milestone: Id | null;
  project: Id | null;
  type: 'date' | 'status' | 'completion';
  trigger: Id | null; // type "status": the task list that sets it off
  schedule: RecurrenceSchedule | null; // type "date"
  till: IsoDate | null; // null: without end
  cron: string | null; // older form of a schedule: minute, hour, day, month, weekday (0 = Sunday)
  bi_weekly: 0 | 1; // goes with cron
  tz_offset: number; // minutes, UTC minus local time: UTC+2 is -120
  tz_iana: string;
  options: unknown[];
  fields: unknown[];
}
export type RecursionRuleRecord = Stored<RecursionRuleSent>;

export interface RecurrenceSchedule {
  // each key a list of allowed values; a missing key allows all
  t?: number[]; // seconds after midnight
  h?: number[];
  m?: number[]; // hour, minute
  Y?: number[];
  M?: number[]; // 1 to 12
  D?: number[]; // 1 to 31; 0: the month's last day
  d?: number[]; // 1 = Sunday to 7 = Saturday
  dc?: number[]; // the nth such weekday of the month, 1 to 5; 0: the last
  wm?: number[];
  wy?: number[]; // week of the month (1 to 6), of the year (1 to 53)
  dy?: number[]; // day of the year
}

interface ProjectSent {
  id: Id;
  name: string;
  description: string;
  initials: string;
  nice_id: string; // short name, unique in the team, without "-"
  color: string;
  secondary_color: string;
  logo: string | null; // address
  owner: Id | null;
  members: Id[]; // without the owner, who would be shown twice
  subteam: Id | null; // its portfolio
  archived: boolean;
  demo: boolean;
  progress: number; // 0 to 1
  auto_milestones: boolean;
  project_modules: ProjectModuleEntry[];
  disabled_modules: ('milestones' | 'tasks' | 'discussion' | 'documents' | 'files')[];
  general_discussion: Id; // the chat of the project
  general_discussion_muted: boolean;
  pinned_message: Id | null; // this and the next three: as in that chat
  pinned_by: Id | null;
  zoom_join_url: string | null;
  webex_join_url: string | null;
  doc_root_folder: Id;
  file_root_folder: Id;
  fields: CustomFieldValue[];
  integrations: { provider: string }[];
  hide_users_from_guests: boolean;
  total_story_points: number;
  completed_story_points: number;
  custom_fields_order: Id[] | string; // this and the next two: a list of ids, or its JSON text
  task_custom_fields_order: Id[] | string;
  milestone_custom_fields_order: Id[] | string;
  customTemplate?: boolean; // true: the app leaves the project out
}
export type ProjectRecord = Stored<ProjectSent>;

export interface ProjectModuleEntry {
  id: Id; // of this entry, not of the module
  project_id: Id;
  module_id: ProjectModuleName;
  name: string; // empty: the module's own title; an "embed" entry needs one
  order: number;
  disabled: boolean;
  hidden_for: string[]; // role ids or names of roles
  embed_id?: Id; // with "embed"
}

interface MilestoneSent {
  id: Id;
  name: string;
  description: string;
  color: string | null;
  project: Id;
  start: IsoDate | null; // milliseconds; the service sends ISO text, turned into numbers on the way in
  end: IsoDate | null;
  order: number;
  is_list: boolean; // true: a plain list of tasks, whose dates bind nothing
  task_group: Id | null;
  dependency: Id | null;
  assignees: Id[];
  hidden: RoleId[];
  fields: CustomFieldValue[];
  goals: Id[];
  rule: Id | null;
  archived: boolean;
  statistic: { total: number; completed: number; overdue: number }; // the roadmap draws from it
  created_by: Id;
  created_at: IsoDate;
}
/** Its days come as texts and are stored as times. */
export type MilestoneRecord = Stored<
  Omit<MilestoneSent, 'start' | 'end'> & { start: number | null; end: number | null }
>;

interface EmbedSent {
  // an outside page shown as a tab of a project
  id: Id;
  project_id: Id;
  url: string;
  title: string | null;
  created_at: IsoDate;
}
export type EmbedRecord = Stored<EmbedSent>;

interface SubteamSent {
  // a portfolio: a group of projects
  id: Id;
  name: string;
  logo: string | null;
  owner: Id;
  members: Id[];
}
export type SubteamRecord = Stored<SubteamSent>;

interface DiscussionSent {
  // a chat
  id: Id;
  type: 'direct' | 'group';
  name: string | null;
  description: string;
  project: Id | null; // set on the chat of a project
  members: DiscussionMember[];
  invitees?: Id[]; // of a chat opened on a message
  is_self: boolean; // the user's notes to themself
  color: string;
  created_at: IsoDate;
  last_message_at: IsoDate | null;
  pinned_message: Id | null;
  pinned_by: Id | null;
  zoom_join_url: string | null;
  webex_join_url: string | null;
  archived: boolean;
}
export type DiscussionRecord = Stored<DiscussionSent>;

export interface DiscussionMember {
  id: Id;
  is_owner: boolean;
  is_muted: boolean;
  joined: boolean;
}

interface MessageSent {
  id: Id;
  chat?: Id; // exactly one of these six is set: the place it was written in
  thread?: Id; // the message it replies to; a reply has no chat
  task?: Id;
  file?: Id;
  entity_key?: string; // a doc's comments, together with document
  annotation_id?: Id;
  document?: Id;
  type: 'text' | 'gif' | 'audio';
  subtype?:
    | 'due_date'
    | 'addTaskDeadline'
    | 'changeTaskDeadline'
    | 'addTaskStartDate'
    | 'changeTaskStartDate'
    | 'meetingStart'
    | 'meetingEnd'; // written by the service
  system?: boolean; // true with a subtype in a file's comments
  system_message_data?: { date: IsoDate | { iso: IsoDate } };
  author: Id | null;
  bot_name?: string;
  bot_avatar?: string;
  text: string; // Markdown with mentions: <@id>, <@everyone>, <@here>, <@subscribers>, <~labelId>
  url?: string; // of a GIF, with the query width, height, smallwidth and smallheight
  attachments: MessageAttachment[];
  doc_attachment?: unknown;
  audio_duration?: number; // seconds
  hidden: RoleId[]; // ["client"]: not for guests
  reactions: { member_id: Id; value: string }[]; // ":thumbsup:"; one for each member at most
  seen_by: Id[];
  heardBy: Id[]; // spelt like this
  replies: number;
  repliers: Id[];
  is_deleted: boolean; // a deleted message stays in its list
  is_edited: boolean;
  created_at: IsoDate; // the order of the list
  updated_at: IsoDate;
}
export type MessageRecord = Stored<MessageSent>;

export interface MessageAttachment {
  id: Id;
  name: string;
  thumbnail: string;
  uri: string;
  download: string;
  url: string;
}

interface DocSent {
  id: Id;
  public_token: string; // finds the doc as well as its id does
  name: string;
  content: string; // the editor's own form: keep it as it comes, never empty text
  type: 'plenor' | 'google' | 'microsoft'; // "plenor": made in the app's own editor
  subtype?: 'document' | 'spreadsheet' | 'presentation'; // of an outside doc
  external_id?: string;
  project: Id | null; // null for a personal note; never missing
  folder: Id | null;
  folder_stack: Id[]; // the folders above it, from the top
  parent_doc_id: Id | null; // set on a page of another doc
  multipage: boolean; // has pages
  order: number; // among pages
  access_type?: 'personal';
  author: Id;
  members: DocMember[];
  labels: Id[];
  comments: number;
  archived: boolean;
  created_at: IsoDate;
}
export type DocRecord = Stored<DocSent>;

export interface DocMember {
  id: Id;
  permission: 'edit' | 'view';
  last_seen?: IsoDate | number; // a number: milliseconds
  last_viewed?: IsoDate | number; // the same, in some answers
  last_edited?: IsoDate | number;
}

interface FileSent {
  id: Id;
  name: string;
  size: number; // bytes
  url: string; // addresses end in the file's extension, before any query
  download: string;
  original_download: string;
  thumbnail: string;
  project: Id | null;
  folder: Id | null;
  folder_stack: Id[];
  task?: Id; // what it is attached to, if anything
  message?: Id;
  document?: Id;
  uploader: Id;
  labels: Id[];
  comments: number;
  archived: boolean;
  created_at: IsoDate;
}
export type FileRecord = Stored<FileSent>;

interface FolderSent {
  id: Id;
  name: string;
  type: 'doc' | 'file';
  project_id: Id;
  parent_folder: Id | null;
  folder_stack: Id[];
  created_by: Id;
  created_at: IsoDate;
}
export type FolderRecord = Stored<FolderSent>;

interface UserSent {
  id: Id; // the member
  user_id: Id; // the account
  name: string;
  email: string;
  initials: string;
  avatar: string | null;
  color: string;
  secondary_color: string;
  role: 'owner' | 'manager' | 'regular' | 'client' | 'custom'; // "custom": the one that role_id names
  role_id: Id | null; // a custom role
  pending: boolean; // invited, not yet joined
  online: boolean;
  available: boolean;
  labels: Id[]; // of type "member"
  notificationSettings: {
    mobile: NotificationSetting[];
    browser: NotificationSetting[];
    email: NotificationSetting[];
  };
  theme: string;
  passed_tours: string[];
  skipped_help: string[];
  tz: string;
  tz_offset: number; // minutes, UTC minus local time; the app sends it as text
  tz_iana: string;
  date_format: DateFormat;
  time_format: ClockFormat;
  week_start: number; // 0 = Sunday to 6
  language: LanguageId;
}
export type UserRecord = Stored<UserSent>;

export interface NotificationSetting {
  type: string;
  action: string;
  transport: string;
} // listed: switched on

export interface TeamRecord extends StoreMarks {
  id: Id;
  url?: string; // its url name; the app tells teams apart by it
  name?: string;
  initials?: string;
  logo?: string | null;
  color?: string;
  secondary_color?: string;
  owner?: Id;
  members?: Id[]; // without the owner; never missing
  archived?: boolean;
  start_passed?: boolean; // has started its first project
  chat_disabled?: boolean;
  client_chat_disabled?: boolean; // for guests
  ignore_weekends?: boolean;
  login_policy?: null | 'any_sso' | 'google' | 'microsoft' | 'tfa';
  time_tracking_provider?: null | 'harvest';
  saml_enabled?: boolean;
  saml_relay_state?: string | null;
  team_opening_hours?: number | null; // seconds after midnight
  team_closing_hours?: number | null;
  team_timezone?: string | null;
  feature_flags?: string[];
  edit_others_messages_enabled?: boolean;
}

interface RoleSent {
  id: Id;
  name: string; // of a built-in role: "owner", "manager", "regular", "client"
  default: boolean; // built in
  permissions: string[];
}
export type RoleRecord = Stored<RoleSent>;

export interface TeamTokenEntry {
  token: string;
  team: TeamRecord;
}
export interface LinkedAccount {
  master_token: string;
  teams: TeamRecord[];
}

export interface TeamAccessAnswer {
  has_access: boolean;
  token?: string; // a team token
  reason?: 'SSO' | 'TFA' | 'SAML' | 'NotFound' | 'NotJoined' | 'Removed' | 'IP';
  additional_info?: string; // with "SSO": the team's login_policy
}

export interface UserStatusRecord extends RemovalMarks {
  id: Id;
  user_id: Id; // the account
  name: string;
  emoji: string; // short code without colons: "balloon"
  online: boolean; // whether the user counts as online meanwhile
  start_date: IsoDate;
  end_date?: IsoDate; // missing: open end
  created_by: Id;
  created_at: IsoDate;
}

export interface UserStateRecord {
  // the user's own arrangement of the app; {} is a whole answer
  team_chats?: { visible: string[] }; // chat ids
  subteams?: { collapsed: Id[] };
  subteams_config?: Record<
    Id,
    { auto_order?: boolean; collapsed?: boolean; enable_notifications_order?: boolean; visible?: boolean }
  >;
  projects_order?: Record<Id, number>;
  subteams_order?: Record<Id, number>;
  time_report?: { range: unknown; selected_projects: Id[] };
}

interface CustomFieldSent {
  id: Id;
  type: CustomFieldType;
  name: string;
  description: string;
  association?: CustomFieldAssociation; // missing: the first of associations
  associations: CustomFieldAssociation[]; // never missing
  projects: Id[];
  hidden: RoleId[];
  currency?:
    'usd' | 'eur' | 'gbp' | 'inr' | 'jpy' | 'cad' | 'aud' | 'chf' | 'mxn' | 'try' | 'ils' | 'rub' | 'cny';
  options?: { id: Id; value: string; color: string }[]; // "dropdown"
  expression?: { fieldId: Id; operator: 'add' | 'subtract' | 'divide' | 'multiply' }[]; // "calc"
  dates?: [string, string]; // "datesdiff": from, to; a date field of the record, such as "due_date", or the Id of a custom field
  cost_per_hour?: number; // "budget"
  tracking_type?: string; // "budget": "manual", or from tracked time
}
export type CustomFieldRecord = Stored<CustomFieldSent>;

export interface CustomFieldValue {
  id: Id; // of the field, not of the value
  value: unknown; // "dropdown": the option's text; "user": Id[]; "date": IsoDate
}

export interface LabelRecord extends RemovalMarks {
  id: Id;
  name: string;
  color: string;
  type: 'others' | 'member'; // for tasks, docs and files; for people
  default: boolean; // built in: "High Priority", "Medium Priority", "Low Priority", "Blocked"
  created_by: Id;
  created_at: IsoDate;
}

interface TemplateSent {
  id: Id;
  type: TemplateType;
  name: string;
  description: string;
  created_at: IsoDate;
  json?: TaskTemplateContent | MilestoneTemplateContent | Record<string, unknown>;
}
export type TemplateRecord = Stored<TemplateSent>;

export interface TaskTemplateContent {
  // "task" and "subtask"
  description?: string;
  labels?: Id[];
  assignees?: { id: Id }[];
  custom_fields?: CustomFieldValue[]; // or customFields
  start_date_offset?: number; // days from today; start_date_time: seconds after midnight
  start_date_time?: number;
  due_date_offset?: number;
  due_date_time?: number;
  due_date?: number; // older form: days from today
}

export interface MilestoneTemplateContent {
  description?: string;
  start?: number;
  end?: number;
} // days from today

export interface TasksViewRecord extends StoreMarks {
  id: Id;
  type?: 'myTasks' | 'myTasksCalendar' | 'allTasks' | 'allTasksCalendar' | 'project' | 'workloads';
  project_id?: Id; // with "project"
  name?: string;
  config?: TasksViewConfig; // store it and give it back unchanged
  is_default?: boolean;
  is_auto_save?: boolean; // what the screen looked like last, saved by the app
  is_shared?: boolean;
  is_pinned?: boolean;
  created_at?: IsoDate;
}

export interface TasksViewConfig {
  viewType: TasksViewConfigType;
  groupBy: 'project' | 'taskGroup' | 'milestone' | 'assignees' | 'dueDate' | 'labels' | Id | null; // Id: a custom field
  filter: TasksViewFilter;
  showCompleted: boolean;
  showArchived: boolean;
  collapsedTaskGroups: string[];
  // the phone only carries the rest along
  selectedProjects?: Id[];
  excludedProjects?: Id[];
  selectProjectsVisible?: boolean;
  showSubtasks?: boolean;
  sortBy?: unknown;
  hiddenColumns?: string[];
  columnsOrder?: string[];
  hiddenFields?: string[];
  calendarPeriod?: FullTimePeriod;
  timelinePeriod?: FullTimePeriod;
  calendarHidden?: boolean;
}

export interface TasksViewFilter {
  // a missing or null entry sets no condition
  term?: string;
  project?: Id;
  user?: 'unassigned' | Id | Id[];
  dueDate?: { start?: IsoDate; end?: IsoDate };
  milestone?: Id[];
  label?: Id[];
  userLabel?: Id;
  fields?: Record<Id, { id: Id; type: string; value: unknown }>;
}

export interface NotificationRecord {
  id: Id;
  created_at: IsoDate;
  created_by?: Id;
  type:
    | 'system'
    | 'team'
    | 'project'
    | 'task'
    | 'subtask'
    | 'message'
    | 'thread'
    | 'document'
    | 'file'
    | 'milestone';
  action:
    | 'alert'
    | 'join'
    | 'leave'
    | 'invite'
    | 'archive'
    | 'tag'
    | 'assign'
    | 'comment'
    | 'complete'
    | 'move'
    | 'upload'
    | 'create'
    | 'audio'
    | 'doc'
    | 'overdue'
    | 'dependency_unlocked';
  is_read: boolean;
  title: string;
  message: string;
  detailed_message: string; // shown in place of message when it is there
  triggered_by: PersonCard;
  triggered_by_items?: PersonCard[]; // several people in one notification
  user_in_question?: PersonCard; // whom a team or project event is about
  association: {
    id: Id;
    type: 'Chat' | 'Message' | 'Task';
    name: string;
    message_id?: Id;
    chat_id?: Id;
    comment_id?: Id;
    task_id?: Id; // the parent of a subtask
    parent_doc_id?: Id;
    entity_key?: string;
    due_date?: IsoDate | null;
    folder_stack?: Id[];
  };
  project?: { id: Id; name: string; logo?: string; color: string; secondary_color: string; initials: string }; // missing: a direct chat or the team
  receiver: { id: Id; name: string; email: string };
  team: { id: Id; name: string; url: string; color: string; secondary_color: string; initials: string };
  url?: string; // where a "system" one leads
}

export interface PersonCard {
  id: Id;
  name: string;
  email: string;
  role: string;
  color: string;
  secondary_color: string;
  initials: string;
  avatar?: string;
}

export interface TeamNotificationsCountRecord {
  id: Id;
  count: number;
} // id: the team; count: unread

export interface FavoriteRecord extends RemovalMarks {
  id: Id;
  type: FavoriteType;
  project_id: Id | '';
  resource_id: string; // "module": "home", "milestones", "tasks", "discussion", "documents", "files"; else an id
  order: number; // one order for favourites and their folders
  name: string; // empty: the place's own name
  folder_id?: Id | null;
  created_by: Id;
  created_at: IsoDate;
}

export interface FavoriteFolderRecord extends RemovalMarks {
  id: Id;
  name: string;
  order: number;
} // no type: that tells the two apart

export interface TimeEntryRecord extends RemovalMarks {
  id: Id;
  task: Id;
  project: Id;
  user: Id;
  start: IsoDate;
  end?: IsoDate; // missing: the timer runs, whatever active says
  description: string;
  active: boolean;
  manual: boolean; // entered by hand
  created_by: Id;
  created_at: IsoDate;
}

interface ExternalAccountSent {
  id: Id;
  provider: Provider;
  team: boolean;
  sso?: boolean;
} // team: linked for everyone
export interface ConnectedAccountRecord {
  account_id: Id;
  account_name: string;
  account_email: string;
}
export type ExternalAccountRecord = Stored<ExternalAccountSent>;
export interface ConnectedCalendarRecord {
  provider: 'google' | 'microsoft';
  calendarId: string;
  type: 'view' | 'sync';
} // the three together identify it
export interface ExternalCalendarRecord {
  id: string;
  summary?: string;
  name?: string;
} // google: summary; microsoft: name

export interface CalendarEventRecord {
  id: string;
  provider?: 'google' | 'microsoft'; // the app adds it, and the title as name
  name?: string;
  summary?: string; // google
  subject?: string; // microsoft
  isAllDay?: boolean; // microsoft, whose whole days have midnights in place of dates
  start: CalendarTime;
  end: CalendarTime;
}
export interface CalendarTime {
  dateTime?: string;
  date?: string;
  timeZone?: string;
} // date: a whole day

export interface SearchResultPage {
  type: string; // as asked for
  results: { id: Id }[];
  hasMore: boolean;
  error?: string;
}

export interface SocketEventFrame {
  type: string;
  payload?: unknown;
  team_id?: Id;
}
interface BackgroundTaskSent {
  id: Id;
  [field: string]: unknown;
}
export type BackgroundTaskRecord = Stored<BackgroundTaskSent>;

interface GoalSent {
  id: Id;
  name: string;
  description: string;
  goal_group: Id | null;
  access_type: string;
  end_date: IsoDate | null;
  members: Id[];
  source: unknown;
  track_metric: unknown;
  target: unknown;
  progress: number;
}
export type GoalRecord = Stored<GoalSent>;
interface GoalGroupSent {
  id: Id;
  name: string;
  description: string;
}
export type GoalGroupRecord = Stored<GoalGroupSent>;
interface AutomationSent {
  id: Id;
  projectId: Id;
  name: string;
  color: string;
  trigger: unknown;
  action: unknown;
  disabled: boolean;
}
export type AutomationRecord = Stored<AutomationSent>;
interface FormSent {
  id: Id;
  project_id: Id;
  automation: unknown;
  target_task_group_id: Id | null;
  target_list_id: Id | null;
  meta: unknown;
  success: unknown;
  multi_submit: boolean;
  fields: unknown[];
}
export type FormRecord = Stored<FormSent>;
interface AnnotationSent {
  id: Id;
  task_id: Id | null;
  type: string;
  file_id: Id;
  geometry: unknown;
  timestamp: number | null;
  text: string;
}
export type AnnotationRecord = Stored<AnnotationSent>;
interface ProjectActivitySent {
  id: Id;
}
export type ProjectActivityRecord = Stored<ProjectActivitySent>;
interface ProjectTemplateSent {
  id: Id;
  [field: string]: unknown;
}
export type ProjectTemplateRecord = Stored<ProjectTemplateSent>;
export interface AppRecord {
  id: Id;
  name: string;
  description: string;
  scopes: string[];
  redirect_urls: string[];
}
export interface UserStatusTemplateRecord {
  id: Id;
  name: string;
  emoji: string;
  online: boolean;
  default_duration: number;
  is_default: boolean;
  created_by: Id;
  created_at: IsoDate;
}
