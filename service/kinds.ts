import { chatPeople, docPeople, everyone, filePeople, peopleOf, projectPeople } from './access';
import { blank } from './blank';
import type { Kind } from './resource';
import type { Row, Team } from './world';

const peopleOfParent = (team: Team, parent?: Row): string[] => (parent ? peopleOf(team, parent) : []);
const maker = (_team: Team, row: Row): string[] => [row.created_by];

/** The three events of a resource whose names follow the usual pattern. */
const events = (word: string, added = 'created', edited = 'edited'): Kind['events'] => [
  `${word}_${added}`,
  `${word}_${edited}`,
  `${word}_removed`,
];

/**
 * The resources by the first word of their paths. Each gets its plain calls from this table; what goes beyond
 * them stands in `calls/`.
 */
export const kinds = {
  annotations: {
    table: 'annotations',
    list: 'items',
    one: 'annotation',
    fields: 'type file_id geometry timestamp text',
    blank: blank.annotation,
    events: events('annotation'),
    people: (team, row) => peopleOfParent(team, team.files.get(row.file_id)),
  },
  apps: {
    table: 'apps',
    list: 'apps',
    one: 'app',
    fields: 'name description scopes redirect_urls',
    blank: blank.app,
    events: events('app'),
    people: maker,
  },
  automations: {
    table: 'automations',
    list: 'automations',
    one: 'automation',
    fields: 'projectId name color trigger action disabled',
    blank: blank.automation,
    events: events('automation'),
    people: 'project',
  },
  chats: {
    table: 'chats',
    list: 'items',
    fields: 'name description',
    blank: blank.chat,
    events: events('chat'),
    people: chatPeople,
    wholeEdits: true,
  },
  checklists: {
    table: 'checklists',
    list: 'items',
    fields: 'task_id name order',
    blank: blank.checklist,
    events: events('checklist'),
    people: (team, row) => peopleOfParent(team, team.tasks.get(row.task_id)),
  },
  docs: {
    table: 'docs',
    list: 'items',
    fields:
      'project_id:project parent_doc_id type subtype name content access_type external_id folder_id:folder ' +
      'folder_stack order multipage',
    blank: blank.doc,
    events: events('document'),
    people: (_team, doc) => docPeople(doc),
    wholeEdits: true,
  },
  embeds: {
    table: 'embeds',
    list: 'items',
    fields: 'project_id url title',
    blank: blank.embed,
    events: events('embed', 'added'),
    people: 'project',
  },
  favorite_folders: {
    table: 'favorite_folders',
    list: 'items',
    fields: 'name order',
    blank: blank.favorite_folder,
    events: events('favorite_folder'),
    people: maker,
  },
  favorites: {
    table: 'favorites',
    list: 'items',
    fields: 'type project_id resource_id name order folder_id',
    blank: blank.favorite,
    events: events('favorite', 'created', 'updated'),
    people: maker,
  },
  fields: {
    table: 'fields',
    list: 'items',
    fields:
      'association type name description roles:hidden currency options expression dates cost_per_hour ' +
      'tracking_type',
    blank: blank.field,
    events: events('custom_field', 'added'),
    people: everyone,
  },
  files: {
    table: 'files',
    list: 'files',
    fields: 'archived folder_id:folder folder_stack',
    blank: blank.file,
    events: events('file', 'added'),
    people: filePeople,
  },
  folders: {
    table: 'folders',
    list: 'items',
    fields: 'project_id folder_name:name name parent_folder type folder_stack',
    blank: blank.folder,
    events: events('folder', 'added'),
    people: 'project',
  },
  forms: {
    table: 'forms',
    list: 'items',
    fields: 'automation project_id target_task_group_id target_list_id meta success multi_submit fields',
    blank: blank.form,
    events: events('form'),
    people: 'project',
  },
  goal_groups: {
    table: 'goal_groups',
    list: 'data',
    fields: 'name description',
    blank: blank.goal_group,
    events: events('goal_group', 'created', 'updated'),
    people: everyone,
  },
  goals: {
    table: 'goals',
    list: 'data',
    fields: 'name description goal_group access_type end_date members source track_metric target',
    blank: blank.goal,
    events: events('goal', 'created', 'updated'),
    people: everyone,
  },
  labels: {
    table: 'labels',
    list: 'items',
    fields: 'name color type',
    blank: blank.label,
    events: events('label'),
    people: everyone,
  },
  members: {
    table: 'members',
    list: 'items',
    fields: 'story_points_capacity',
    blank: (given) => given as Row,
    events: ['user_updated', 'user_updated', 'member_removed'],
    people: everyone,
    wholeEdits: true,
  },
  milestones: {
    table: 'milestones',
    list: 'items',
    fields:
      'project_id:project task_group_id:task_group name description start end dependency color hidden is_list order',
    blank: blank.milestone,
    events: events('milestone', 'added'),
    people: 'project',
  },
  projects: {
    table: 'projects',
    list: 'projects',
    fields:
      'name nice_id description logo color archived subteam_id:subteam access_type default_tasks_view ' +
      'auto_milestones milestones_rollup query_all_files hide_users_from_guests disabled_widgets ' +
      'hidden_taskboard_fields hidden_list_columns list_columns_order custom_fields_order ' +
      'task_custom_fields_order milestone_custom_fields_order',
    blank: blank.project,
    events: events('project', 'added'),
    people: projectPeople,
  },
  roles: {
    table: 'roles',
    list: 'items',
    one: 'role',
    fields: 'name permissions initial_screen',
    blank: blank.role,
    events: events('role', 'created', 'updated'),
    people: everyone,
  },
  rules: {
    table: 'rules',
    list: 'items',
    fields:
      'task_id:source_task milestone_id:source_milestone type trigger schedule till cron bi_weekly options ' +
      'fields prompt recur_on_date_only',
    blank: blank.rule,
    events: events('rule'),
    people: 'project',
  },
  subteams: {
    table: 'subteams',
    list: 'subteams',
    fields: 'name logo owner members',
    blank: blank.subteam,
    events: events('subteam'),
    joined: 'subteam_added',
    people: (team, row) => [...new Set([row.owner, ...row.members, team.record.owner])],
  },
  task_groups: {
    table: 'task_groups',
    list: 'items',
    one: 'task_group',
    fields: 'project_id:project name order color milestone_id:milestone rollup',
    blank: blank.task_group,
    events: events('task_group', 'added'),
    // The app itself leaves a hidden status out, unless it has tasks that the member sees.
    people: (team, row) => projectPeople(team, team.projects.get(row.project)!),
  },
  tasks: {
    table: 'tasks',
    list: 'tasks',
    fields:
      'name description due_date start_date reminder task_group_id:task_group task_id:task ' +
      'milestone_id:milestone order order_milestone dependency completed archived story_points meeting_ids ' +
      'assignees labels fields embed_url banner',
    blank: blank.task,
    events: events('task', 'added'),
    people: 'project',
  },
  tasks_layouts: {
    table: 'tasks_layouts',
    list: 'items',
    fields: 'type project_id config is_pinned is_shared is_auto_save is_default name',
    blank: blank.tasks_view,
    events: events('tasks_layout', 'added'),
    people: (team, row) => (row.is_shared ? everyone(team) : [row.created_by]),
    wholeEdits: true,
  },
  templates: {
    table: 'templates',
    list: 'items',
    fields: 'name description json',
    blank: blank.template,
    events: events('template'),
    people: everyone,
  },
  time: {
    table: 'time',
    list: 'records',
    fields: 'project_id:project task_id:task start_date:start end_date:end start end description',
    blank: blank.time_entry,
    events: events('time_record', 'added'),
    people: everyone,
  },
  'user-statuses': {
    table: 'statuses',
    list: 'items',
    one: 'resource',
    fields: 'name emoji online start_date end_date mute_notifications',
    blank: blank.status,
    events: events('user_status'),
    people: everyone,
  },
} satisfies Record<string, Kind>;
