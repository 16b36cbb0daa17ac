import { isoNow, newId, type Row } from './world';

// Each kind of record with every field that the app may read. Calls and demo data name only what differs.

type Given = Record<string, any>;

const palette = [
  ['#3f6ad8', '#7f9cf0'],
  ['#0f8b8d', '#5cc0c0'],
  ['#c8553d', '#e69a7b'],
  ['#7b4bb7', '#b08ae0'],
  ['#2e8b57', '#7cc79b'],
  ['#b8860b', '#e3bd5a'],
  ['#b83b6f', '#e58bb0'],
  ['#4a6074', '#93a8bb'],
] as const;

export function initialsOf(name: string): string {
  const words = name.split(/\s+/).filter(Boolean);
  return words
    .slice(0, 2)
    .map((word) => [...word][0]!.toUpperCase())
    .join('');
}

/** Name, initials and the two colours of whatever can stand for an avatar. */
function look(name: string) {
  const sum = [...name].reduce((total, letter) => total + letter.codePointAt(0)!, 0);
  const [color, secondary_color] = palette[sum % palette.length]!;
  return { name, initials: initialsOf(name), color, secondary_color };
}

/** What others, and the user's own app, may know of an account. */
export function profileOf(account: Row): Row {
  const {
    password: _password,
    code: _code,
    reset_token: _token,
    linked: _linked,
    outside: _outside,
    ...profile
  } = account;
  return profile as Row;
}

/** What concerns a new member alone is told from the first day on. */
const firstSettings = (transport: string) =>
  (
    'project.invite message.create message.tag thread.tag task.assign task.overdue task.tag subtask.assign ' +
    'document.invite document.tag file.tag'
  )
    .split(' ')
    .map((name) => name.split('.'))
    .map(([type, action]) => ({ type, action, transport }));

export const moduleNames = {
  milestones: 'roadmap',
  tasks: 'task',
  discussion: 'discussions',
  documents: 'docs',
  files: 'files',
} as const;

const modules = ['task', 'roadmap', 'discussions', 'docs', 'files', 'calendar'];

type Names = Partial<Record<'texts' | 'nulls' | 'lists' | 'zeros' | 'nos', string>>;

/** Makes records whose named fields start as "", null, [], 0 and false; `more` gives the rest. */
function record(names: Names, more: (given: Given) => Given = () => ({ id: newId() })) {
  const split = (text = '') => text.split(' ').filter(Boolean);
  const lists = split(names.lists);
  const plain = Object.fromEntries([
    ...split(names.texts).map((name) => [name, '']),
    ...split(names.nulls).map((name) => [name, null]),
    ...split(names.zeros).map((name) => [name, 0]),
    ...split(names.nos).map((name) => [name, false]),
  ]);
  return (given: Given): Row => {
    const row: Given = { ...plain };
    for (const name of lists) row[name] = [];
    return Object.assign(row, more(given), given) as Row;
  };
}

const created = () => ({ id: newId(), created_at: isoNow() });

const accountOf = record(
  { texts: 'email password', nulls: 'avatar', lists: 'passed_tours skipped_help', zeros: 'tz_offset' },
  ({ name = '' }) => ({
    id: newId(),
    ...look(name),
    theme: 'light',
    tz: '0',
    tz_iana: 'UTC',
    date_format: 'dd/mm/yyyy',
    time_format: '24h',
    week_start: 1,
    language: 'en',
  }),
);

const module = record(
  { texts: 'project_id name', lists: 'hidden_for', zeros: 'order', nos: 'disabled' },
  () => ({ id: newId(), module_id: 'embed' }),
);

export const blank = {
  account: accountOf,

  /** The member record repeats the account's profile: people see each other only through their team. */
  member: (account: Row, given: Given = {}): Row => ({
    ...profileOf(account),
    id: newId(),
    user_id: account.id,
    role: 'regular',
    role_id: null,
    pending: false,
    online: false,
    available: true,
    labels: [],
    notificationSettings: { mobile: firstSettings('mobile'), browser: firstSettings('browser'), email: [] },
    ...given,
  }),

  team: record(
    {
      texts: 'url owner',
      nulls: 'logo login_policy time_tracking_provider saml_relay_state team_timezone',
      lists: 'members feature_flags',
      nos:
        'archived start_passed chat_disabled client_chat_disabled ignore_weekends saml_enabled ' +
        'edit_others_messages_enabled',
    },
    ({ name = '' }) => ({
      id: newId(),
      ...look(name),
      team_opening_hours: 9 * 3600,
      team_closing_hours: 18 * 3600,
    }),
  ),

  project: record(
    {
      texts: 'description nice_id',
      nulls: 'logo owner subteam',
      lists:
        'members disabled_modules fields integrations custom_fields_order task_custom_fields_order ' +
        'milestone_custom_fields_order',
      nos: 'archived demo auto_milestones hide_users_from_guests',
    },
    ({ id = newId(), name = '', disabled_modules = [] }) => {
      const off = disabled_modules.map((one: keyof typeof moduleNames) => moduleNames[one]);
      return {
        id,
        ...look(name),
        project_modules: modules.map((module_id, order) =>
          module({ project_id: id, module_id, order, disabled: off.includes(module_id) }),
        ),
        general_discussion: newId(),
        doc_root_folder: newId(),
        file_root_folder: newId(),
      };
    },
  ),
  module,
  subteam: record({ texts: 'name owner', nulls: 'logo', lists: 'members' }),

  task_group: record({
    texts: 'name project',
    nulls: 'color milestone rollup',
    lists: 'assignees hidden',
    zeros: 'order',
    nos: 'archived',
  }),
  task: record(
    {
      texts: 'name created_by',
      nulls:
        'description project task_group task milestone dependency due_date start_date reminder completed_on ' +
        'completed_by archived_at banner embed_url story_points',
      lists: 'assignees labels fields documents goals linked_tasks meeting_ids hidden',
      zeros: 'order order_milestone',
      nos: 'completed archived',
    },
    created,
  ),
  milestone: record(
    {
      texts: 'name description project created_by',
      nulls: 'color start end task_group dependency',
      lists: 'assignees hidden fields goals',
      zeros: 'order',
      nos: 'is_list archived',
    },
    created,
  ),
  checklist: record({ texts: 'name task_id', lists: 'items', zeros: 'order' }),
  checklist_item: record({ texts: 'name checklist_id', zeros: 'order', nos: 'completed' }),
  rule: record(
    {
      nulls: 'source_task source_milestone project trigger schedule till cron',
      lists: 'options fields',
      zeros: 'bi_weekly tz_offset',
    },
    () => ({ id: newId(), type: 'date', tz_iana: 'UTC' }),
  ),

  chat: record(
    {
      texts: 'description',
      nulls: 'name project last_message_at pinned_message pinned_by zoom_join_url webex_join_url',
      lists: 'members',
      nos: 'is_self archived',
    },
    ({ name }) => ({ ...created(), type: 'group', color: look(name ?? 'Chat').color }),
  ),
  chat_member: (id: string, is_owner = false): Row => ({ id, is_owner, is_muted: false, joined: true }),
  message: record(
    {
      texts: 'text',
      nulls: 'author',
      lists: 'attachments hidden reactions heardBy',
      nos: 'is_deleted is_edited',
    },
    ({ author, created_at = isoNow() }) => ({
      id: newId(),
      type: 'text',
      seen_by: author ? [author] : [],
      created_at,
      updated_at: created_at,
    }),
  ),

  doc: record(
    {
      texts: 'author',
      nulls: 'project folder parent_doc_id',
      lists: 'folder_stack members labels',
      zeros: 'order',
      nos: 'multipage archived',
    },
    () => ({
      ...created(),
      public_token: newId() + newId(),
      name: 'Untitled',
      content: '<p></p>',
      type: 'plenor',
    }),
  ),
  file: record(
    {
      texts: 'name url download original_download thumbnail uploader',
      nulls: 'project folder',
      lists: 'folder_stack labels',
      zeros: 'size',
      nos: 'archived',
    },
    created,
  ),
  folder: record(
    { texts: 'name project_id created_by', nulls: 'parent_folder', lists: 'folder_stack' },
    () => ({ ...created(), type: 'file' }),
  ),
  embed: record({ texts: 'project_id url', nulls: 'title' }, created),

  label: record({ texts: 'name created_by', nos: 'default' }, () => ({
    ...created(),
    color: palette[0][0],
    type: 'others',
  })),
  field: record({ texts: 'name description', lists: 'associations projects hidden' }, () => ({
    id: newId(),
    type: 'text',
  })),
  template: record({ texts: 'name description' }, () => ({ ...created(), type: 'task', json: {} })),
  tasks_view: record(
    { texts: 'name created_by', nos: 'is_default is_auto_save is_shared is_pinned' },
    () => ({
      ...created(),
      type: 'myTasks',
      config: {
        viewType: 'table',
        groupBy: null,
        filter: {},
        showCompleted: false,
        showArchived: false,
        collapsedTaskGroups: [],
      },
    }),
  ),
  favorite: record(
    { texts: 'project_id resource_id name created_by', nulls: 'folder_id', zeros: 'order' },
    () => ({ ...created(), type: 'module' }),
  ),
  favorite_folder: record({ texts: 'name created_by', zeros: 'order' }),
  status: record({ texts: 'user_id name created_by' }, () => ({
    ...created(),
    emoji: 'speech_balloon',
    online: true,
    start_date: isoNow(),
  })),
  time_entry: record({ texts: 'task project description', nos: 'manual' }, ({ user = '', end }) => ({
    ...created(),
    user,
    start: isoNow(),
    active: !end,
    created_by: user,
  })),
  role: record({ texts: 'name', lists: 'permissions', nos: 'default' }),
  external_account: record({ nos: 'team' }, () => ({ id: newId(), provider: 'google' })),

  // No screen shows these.
  goal: record(
    {
      texts: 'name description',
      nulls: 'goal_group end_date source track_metric target',
      lists: 'members',
      zeros: 'progress',
    },
    () => ({ id: newId(), access_type: 'public' }),
  ),
  goal_group: record({ texts: 'name description' }),
  automation: record({ texts: 'projectId name color', nulls: 'trigger action', nos: 'disabled' }),
  form: record({
    texts: 'project_id',
    nulls: 'automation target_task_group_id target_list_id meta success',
    lists: 'fields',
    nos: 'multi_submit',
  }),
  annotation: record({ texts: 'type file_id text created_by', nulls: 'task_id geometry timestamp' }),
  app: record({ texts: 'name description', lists: 'scopes redirect_urls' }),
};
