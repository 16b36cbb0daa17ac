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

const created = () => ({ id: newId(), created_at: isoNow() });

export const moduleNames = {
  milestones: 'roadmap',
  tasks: 'task',
  discussion: 'discussions',
  documents: 'docs',
  files: 'files',
} as const;

const modules = ['task', 'roadmap', 'discussions', 'docs', 'files', 'calendar'];

export const blank = {
  account: (given: Given): Row => ({
    id: newId(),
    email: '',
    password: '',
    ...look(given.name ?? ''),
    avatar: null,
    theme: 'light',
    passed_tours: [],
    skipped_help: [],
    tz: '0',
    tz_offset: 0,
    tz_iana: 'UTC',
    date_format: 'dd/mm/yyyy',
    time_format: '24h',
    week_start: 1,
    language: 'en',
    ...given,
  }),

  /** The member record repeats the account's profile: people see each other only through their team. */
  member: (account: Row, given: Given = {}): Row => {
    const { id, ...profile } = account;
    return {
      ...profileOf(profile as Row),
      id: newId(),
      user_id: id,
      role: 'regular',
      role_id: null,
      pending: false,
      online: false,
      available: true,
      labels: [],
      notificationSettings: { mobile: [], browser: [], email: [] },
      ...given,
    };
  },

  team: (given: Given): Row => ({
    id: newId(),
    url: '',
    ...look(given.name ?? ''),
    logo: null,
    owner: '',
    members: [],
    archived: false,
    start_passed: false,
    chat_disabled: false,
    client_chat_disabled: false,
    ignore_weekends: false,
    login_policy: null,
    time_tracking_provider: null,
    saml_enabled: false,
    saml_relay_state: null,
    team_opening_hours: 9 * 3600,
    team_closing_hours: 18 * 3600,
    team_timezone: null,
    feature_flags: [],
    edit_others_messages_enabled: false,
    ...given,
  }),

  project: (given: Given): Row => {
    const id = given.id ?? newId();
    const disabled: string[] = given.disabled_modules ?? [];
    const isOff = (module: string) => disabled.some((name) => moduleNames[name as 'tasks'] === module);
    return {
      id,
      ...look(given.name ?? ''),
      description: '',
      nice_id: '',
      logo: null,
      owner: null,
      members: [],
      subteam: null,
      archived: false,
      demo: false,
      auto_milestones: false,
      project_modules: modules.map((module, order) =>
        blank.module({ project_id: id, module_id: module, order, disabled: isOff(module) }),
      ),
      disabled_modules: [],
      general_discussion: newId(),
      doc_root_folder: newId(),
      file_root_folder: newId(),
      fields: [],
      integrations: [],
      hide_users_from_guests: false,
      custom_fields_order: [],
      task_custom_fields_order: [],
      milestone_custom_fields_order: [],
      ...given,
    };
  },

  module: (given: Given): Row => ({
    id: newId(),
    project_id: '',
    module_id: 'embed',
    name: '',
    order: 0,
    disabled: false,
    hidden_for: [],
    ...given,
  }),

  subteam: (given: Given): Row => ({ id: newId(), name: '', logo: null, owner: '', members: [], ...given }),

  task_group: (given: Given): Row => ({
    id: newId(),
    name: '',
    order: 0,
    color: null,
    project: '',
    milestone: null,
    assignees: [],
    hidden: [],
    rollup: null,
    archived: false,
    ...given,
  }),

  task: (given: Given): Row => ({
    ...created(),
    name: '',
    description: null,
    project: null,
    task_group: null,
    task: null,
    milestone: null,
    order: 0,
    order_milestone: 0,
    assignees: [],
    labels: [],
    fields: [],
    documents: [],
    goals: [],
    linked_tasks: [],
    meeting_ids: [],
    dependency: null,
    due_date: null,
    start_date: null,
    reminder: null,
    completed: false,
    completed_on: null,
    completed_by: null,
    archived: false,
    archived_at: null,
    hidden: [],
    banner: null,
    embed_url: null,
    story_points: null,
    created_by: '',
    ...given,
  }),

  milestone: (given: Given): Row => ({
    ...created(),
    name: '',
    description: '',
    color: null,
    project: '',
    start: null,
    end: null,
    order: 0,
    is_list: false,
    task_group: null,
    dependency: null,
    assignees: [],
    hidden: [],
    fields: [],
    goals: [],
    archived: false,
    created_by: '',
    ...given,
  }),

  checklist: (given: Given): Row => ({ id: newId(), name: '', task_id: '', order: 0, items: [], ...given }),

  checklist_item: (given: Given): Row => ({
    id: newId(),
    checklist_id: '',
    name: '',
    completed: false,
    order: 0,
    ...given,
  }),

  rule: (given: Given): Row => ({
    id: newId(),
    source_task: null,
    source_milestone: null,
    project: null,
    type: 'date',
    trigger: null,
    schedule: null,
    till: null,
    cron: null,
    bi_weekly: 0,
    tz_offset: 0,
    tz_iana: 'UTC',
    options: [],
    fields: [],
    ...given,
  }),

  chat: (given: Given): Row => ({
    ...created(),
    type: 'group',
    name: null,
    description: '',
    project: null,
    members: [],
    is_self: false,
    color: look(given.name ?? 'Chat').color,
    last_message_at: null,
    pinned_message: null,
    pinned_by: null,
    zoom_join_url: null,
    webex_join_url: null,
    archived: false,
    ...given,
  }),

  chat_member: (id: string, isOwner = false): Row => ({
    id,
    is_owner: isOwner,
    is_muted: false,
    joined: true,
  }),

  message: (given: Given): Row => {
    const created_at = given.created_at ?? isoNow();
    return {
      id: newId(),
      type: 'text',
      author: null,
      text: '',
      attachments: [],
      hidden: [],
      reactions: [],
      seen_by: given.author ? [given.author] : [],
      heardBy: [],
      is_deleted: false,
      is_edited: false,
      created_at,
      updated_at: created_at,
      ...given,
    };
  },

  doc: (given: Given): Row => ({
    ...created(),
    public_token: newId() + newId(),
    name: 'Untitled',
    content: '<p></p>',
    type: 'plenor',
    project: null,
    folder: null,
    folder_stack: [],
    parent_doc_id: null,
    multipage: false,
    order: 0,
    author: '',
    members: [],
    labels: [],
    archived: false,
    ...given,
  }),

  file: (given: Given): Row => ({
    ...created(),
    name: '',
    size: 0,
    url: '',
    download: '',
    original_download: '',
    thumbnail: '',
    project: null,
    folder: null,
    folder_stack: [],
    uploader: '',
    labels: [],
    archived: false,
    ...given,
  }),

  folder: (given: Given): Row => ({
    ...created(),
    name: '',
    type: 'file',
    project_id: '',
    parent_folder: null,
    folder_stack: [],
    created_by: '',
    ...given,
  }),

  embed: (given: Given): Row => ({ ...created(), project_id: '', url: '', title: null, ...given }),

  label: (given: Given): Row => ({
    ...created(),
    name: '',
    color: palette[0][0],
    type: 'others',
    default: false,
    created_by: '',
    ...given,
  }),

  field: (given: Given): Row => ({
    id: newId(),
    type: 'text',
    name: '',
    description: '',
    associations: [],
    projects: [],
    hidden: [],
    ...given,
  }),

  template: (given: Given): Row => ({
    ...created(),
    type: 'task',
    name: '',
    description: '',
    json: {},
    ...given,
  }),

  tasks_view: (given: Given): Row => ({
    ...created(),
    type: 'myTasks',
    name: '',
    config: {
      viewType: 'table',
      groupBy: null,
      filter: {},
      showCompleted: false,
      showArchived: false,
      collapsedTaskGroups: [],
    },
    is_default: false,
    is_auto_save: false,
    is_shared: false,
    is_pinned: false,
    created_by: '',
    ...given,
  }),

  favorite: (given: Given): Row => ({
    ...created(),
    type: 'module',
    project_id: '',
    resource_id: '',
    order: 0,
    name: '',
    folder_id: null,
    created_by: '',
    ...given,
  }),

  favorite_folder: (given: Given): Row => ({ id: newId(), name: '', order: 0, created_by: '', ...given }),

  status: (given: Given): Row => ({
    ...created(),
    user_id: '',
    name: '',
    emoji: 'speech_balloon',
    online: true,
    start_date: isoNow(),
    created_by: '',
    ...given,
  }),

  time_entry: (given: Given): Row => ({
    ...created(),
    task: '',
    project: '',
    user: '',
    start: isoNow(),
    description: '',
    active: !given.end,
    manual: false,
    created_by: given.user ?? '',
    ...given,
  }),

  role: (given: Given): Row => ({ id: newId(), name: '', default: false, permissions: [], ...given }),

  external_account: (given: Given): Row => ({ id: newId(), provider: 'google', team: false, ...given }),

  goal: (given: Given): Row => ({
    id: newId(),
    name: '',
    description: '',
    goal_group: null,
    access_type: 'public',
    end_date: null,
    members: [],
    source: null,
    track_metric: null,
    target: null,
    progress: 0,
    ...given,
  }),

  goal_group: (given: Given): Row => ({ id: newId(), name: '', description: '', ...given }),

  automation: (given: Given): Row => ({
    id: newId(),
    projectId: '',
    name: '',
    color: palette[0][0],
    trigger: null,
    action: null,
    disabled: false,
    ...given,
  }),

  form: (given: Given): Row => ({
    id: newId(),
    project_id: '',
    automation: null,
    target_task_group_id: null,
    target_list_id: null,
    meta: null,
    success: null,
    multi_submit: false,
    fields: [],
    ...given,
  }),

  annotation: (given: Given): Row => ({
    id: newId(),
    task_id: null,
    type: '',
    file_id: '',
    geometry: null,
    timestamp: null,
    text: '',
    created_by: '',
    ...given,
  }),

  app: (given: Given): Row => ({
    id: newId(),
    name: '',
    description: '',
    scopes: [],
    redirect_urls: [],
    ...given,
  }),
};
