import * as auth from '@/domain/session/calls';
import { AjaxService } from '@/core/request';
import * as favorites from '@/domain/favorites/favorites';
import * as favoriteFolders from '@/domain/favorites/folders';
import * as labels from '@/domain/labels';
import * as notifications from '@/domain/notifications/calls';
import { fetchTeamsNotificationCount } from '@/domain/notifications/team_counts';
import * as statuses from '@/domain/users/statuses';

import * as annotations from './annotations';
import * as apps from './apps';
import * as automations from './automations';
import * as checklists from './checklists';
import * as linked from './connected_accounts';
import * as calendars from './connected_calendars';
import { contract } from './contract.fixture';
import * as fields from './custom_fields';
import * as discussions from './discussions';
import * as docs from './docs';
import * as embeds from './embeds';
import * as accounts from './external_accounts';
import * as calendar from './external_calendar';
import * as files from './files';
import * as folders from './folders';
import * as forms from './forms';
import * as goals from './goals';
import * as meetings from './meetings';
import * as messages from './messages';
import * as milestones from './milestones';
import * as activity from './project_activity';
import * as projectTemplates from './project_templates';
import * as projects from './projects';
import * as rules from './recursion_rules';
import * as roles from './roles';
import * as subscriptions from './subscriptions';
import * as subteams from './subteams';
import * as taskGroups from './task_groups';
import * as tasks from './tasks';
import * as views from './tasks_views';
import * as teams from './teams';
import * as templates from './templates';
import * as userState from './user_state';
import * as time from './time_entries';
import * as users from './users';

// No call gets an answer: only what leaves the app matters here.
jest.mock('@/core/request', () => ({
  ...jest.requireActual('@/core/request'),
  AjaxService: jest.fn(() => new Promise(() => {})),
}));

const file = { uri: 'blob:x', name: 'x.png', type: 'image/png', file: new Blob(['x']) };
const outsideFile = { serviceType: 'drive', serviceProps: { id: 'x' } };
const DATE = '2024-05-02T09:00:00.000Z';
const typical: Record<string, unknown> = {
  files: [file],
  logo: file,
  avatar: file,
  members: ['u'],
  projectIds: ['p'],
  story_points: 3,
  ...Object.fromEntries(
    'due_date start_date reminder offset_date end_date start end from to completedFrom completedTo before_date after_date'
      .split(' ')
      .map((field) => [field, DATE]),
  ),
};

/** A record with every field that a call may ask for, so that a forgotten one shows. */
const full = (known: object = {}): any =>
  new Proxy<Record<string, unknown>>(
    { ...typical, ...known },
    { get: (record, field: string) => (field in record ? record[field] : 'x') },
  );

const status = {
  name: 'x',
  emoji: 'x',
  online: true,
  start_date: DATE,
  end_date: DATE,
  mute_notifications: true,
};
const subteamConfig = { auto_order: true, collapsed: true, enable_notifications_order: true, visible: true };
const copyOptions = {
  cloneMembers: true,
  cloneGuests: true,
  cloneTasks: true,
  cloneMilestones: true,
  cloneDocs: true,
  cloneDiscussions: true,
  name: 'x',
  initials: 'X',
  invitees: [],
};
const noFieldOrder = {
  custom_fields_order: undefined,
  task_custom_fields_order: undefined,
  milestone_custom_fields_order: undefined,
};
const valueOf = (association: 'task' | 'milestone' | 'project') => ({
  association,
  associationId: '{id}',
  fieldId: '{field_id}',
  value: 1,
});

const calls: [route: string, send: (...args: any[]) => unknown, ...args: unknown[]][] = [
  // tasks
  ['GET tasks', tasks.fetchTasks, full({ autoGoalTasks: false })],
  ['GET tasks/personal', tasks.fetchTasks, { type: 'personal', offset: 0, limit: 1 }],
  ['GET goals/{id}/tasks', tasks.fetchTasks, full({ goalId: '{id}' })],
  ['POST tasks/archive', tasks.archiveTasks, full()],
  ['POST tasks/complete', tasks.completeTasks, ['t'], full()],
  ['POST tasks', tasks.createTask, full()],
  ['POST tasks/personal', tasks.createTask, full({ type: 'personal' })],
  ['POST tasks/batch', tasks.createTasks, [{ name: 'x' }]],
  ['GET tasks/{id}', tasks.fetchTask, '{id}'],
  ['POST tasks/{id}/complete', tasks.updateTask, '{id}', { completed: true }],
  ['POST tasks/{id}/archive', tasks.updateTask, '{id}', { archived: true }],
  ['PUT tasks/{id}/milestone', tasks.updateTask, '{id}', { milestone: 'm' }],
  ['PUT tasks/{id}', tasks.updateTask, '{id}', full({ milestone: undefined })],
  ['POST batch', tasks.updateTasks, [{ id: 't', props: {} }]],
  ['POST tasks/{id}/moveOrder/v2', tasks.moveTask, '{id}', full()],
  ['POST tasks/move', tasks.moveTasks, ['t'], full()],
  ['DELETE tasks/{id}', tasks.removeTask, '{id}'],
  ['DELETE tasks', tasks.removeTasks, full()],
  ['PUT tasks/{id}/assignees', tasks.assignUsers, '{id}', ['u']],
  ['DELETE tasks/{id}/assignees', tasks.unassignUsers, '{id}', ['u']],
  ['POST batch', tasks.assignUsersToTasks, [{ id: 't', assignees: ['u'] }]],
  ['POST batch', tasks.unassignUsersToTasks, [{ id: 't', assignees: ['u'] }]],
  ['POST tasks/{id}/reveal', tasks.setVisibility, '{id}', true, ['client']],
  ['POST tasks/{id}/hide', tasks.setVisibility, '{id}', false, ['client']],
  ['PUT tasks/{id}/labels', tasks.addTaskLabels, '{id}', ['l']],
  ['DELETE tasks/{id}/labels', tasks.removeTaskLabels, '{id}', ['l']],
  ['POST batch', tasks.addTasksLabels, [{ id: 't', labels: ['l'] }]],
  ['POST batch', tasks.removeTasksLabels, [{ id: 't', labels: ['l'] }]],
  ['PUT tasks/{id}/documents', tasks.addTaskDoc, '{id}', 'd'],
  ['DELETE tasks/{id}/documents', tasks.removeTaskDoc, '{id}', 'd'],
  ['POST tasks/{id}/link_task', tasks.linkTasks, '{id}', ['t']],
  ['DELETE tasks/{id}/link_task', tasks.unlinkTasks, '{id}', ['t']],
  ['POST tasks/{id}/clone', tasks.duplicateTask, '{id}', 'g'],
  // task lists
  ['GET task_groups', taskGroups.fetchTaskGroups, full()],
  ['POST task_groups', taskGroups.createTaskGroup, full()],
  ['GET task_groups/{id}', taskGroups.fetchTaskGroup, '{id}'],
  ['PUT task_groups/{id}', taskGroups.updateTaskGroup, '{id}', full()],
  ['DELETE task_groups/{id}', taskGroups.removeTaskGroup, '{id}'],
  ['PUT task_groups/{id}/assignees', taskGroups.assignUsers, '{id}', ['u']],
  ['DELETE task_groups/{id}/assignees', taskGroups.unassignUsers, '{id}', ['u']],
  ['POST task_groups/{id}/move', taskGroups.moveAllTaskGroupTasks, '{id}', 'g'],
  ['POST task_groups/{id}/clone', taskGroups.duplicateTaskGroup, '{id}'],
  ['POST task_groups/{id}/reveal', taskGroups.setVisibility, '{id}', true, ['client']],
  ['POST task_groups/{id}/hide', taskGroups.setVisibility, '{id}', false, ['client']],
  // milestones
  ['GET milestones', milestones.fetchMilestones, full()],
  ['POST milestones', milestones.createMilestone, full()],
  ['GET milestones/{id}', milestones.fetchMilestone, '{id}'],
  ['POST milestones/{id}/archive', milestones.updateMilestone, '{id}', { archived: true, name: 'x' }],
  ['PUT milestones/{id}', milestones.updateMilestone, '{id}', full({ archived: undefined })],
  ['POST batch', milestones.updateMilestones, [{ id: 'm', props: {} }]],
  ['PUT milestones/{id}/assignees', milestones.assignUsers, '{id}', ['u']],
  ['DELETE milestones/{id}/assignees', milestones.unassignUsers, '{id}', ['u']],
  ['DELETE milestones/{id}', milestones.removeMilestone, '{id}'],
  ['POST milestones/{id}/reveal', milestones.setVisibility, '{id}', true, ['client']],
  ['POST milestones/{id}/hide', milestones.setVisibility, '{id}', false, ['client']],
  ['PUT milestones/{id}/tasks', milestones.tieTasks, '{id}', ['t']],
  ['DELETE milestones/{id}/tasks', milestones.untieTasks, '{id}', ['t']],
  ['POST milestones/{id}/clone', milestones.duplicateMilestone, '{id}'],
  ['PUT milestones/{id}/move_to_project', milestones.moveMilestone, '{id}', 'p'],
  // checklists and recurring rules
  ['POST checklists', checklists.createChecklist, 't', full()],
  ['GET checklists/{id}', checklists.fetchChecklist, '{id}'],
  ['PUT checklists/{id}', checklists.updateChecklist, '{id}', full()],
  ['DELETE checklists/{id}', checklists.removeChecklist, '{id}'],
  ['POST checklists/{id}', checklists.createChecklistItems, '{id}', [{ name: 'x' }]],
  ['PUT checklists/{id}/{item_id}', checklists.updateChecklistItem, '{id}', '{item_id}', full()],
  ['DELETE checklists/{id}/{item_id}', checklists.removeChecklistItem, '{id}', '{item_id}'],
  ['GET rules', rules.fetchRecursionRules, full()],
  ['POST rules', rules.createRecursionRule, full()],
  ['GET rules/{id}', rules.fetchRecursionRule, '{id}'],
  ['PUT rules/{id}', rules.updateRecursionRule, '{id}', full()],
  ['DELETE rules/{id}', rules.removeRecursionRule, '{id}'],
  // people
  ['GET members', users.fetchUsers, full()],
  ['GET members/{id}', users.fetchUser, '{id}'],
  ['GET users/me', users.fetchCurrentUser],
  ['GET users/me', users.fetchCurrentUser, true],
  ['GET users/me', users.fetchCurrentUser, true, 'given'],
  ['GET api/members/basicinfo', users.fetchUserBasicInfo, 'given'],
  ['GET users/me/subscriptions', users.fetchSubscriptions],
  ['PUT users/me', users.updateCurrentUser, full({ avatar: null })],
  ['PUT users/me', users.updateCurrentUser, full({ avatar: file })],
  ['PUT users/me/password', users.updateCurrentUserPassword, full()],
  ['PUT users/me/email', users.updateCurrentUserEmail, full()],
  ['DELETE users/me', users.deleteCurrentUser],
  ['PUT users/me/status', users.updateCurrentUserStatus, status],
  ['GET users/me/events', users.getCurrentUserEvents, full()],
  ['DELETE users/social', users.unlinkSSO, 'google'],
  ['PUT users/me/settings', users.setNotificationSetting, full()],
  ['DELETE users/me/settings', users.removeNotificationSetting, full()],
  ['PUT members/{id}', users.updateUser, '{id}', full()],
  ['POST members/{id}', users.resendInvite, '{id}', 'p'],
  ['PUT members/{id}/labels', users.addUserLabels, '{id}', ['l']],
  ['DELETE members/{id}/labels', users.removeUserLabels, '{id}', ['l']],
  ['DELETE members/{id}', users.removeUser, '{id}', 'p', true],
  ['GET users/sso_providers/{email}', users.getSSOProviders, '{email}'],
  ['GET members/story_points', users.fetchMembersStoryPoints, full()],
  ['POST {association}/{id}/subscribe', subscriptions.subscribe, '{association}', '{id}'],
  ['DELETE {association}/{id}/subscribe', subscriptions.unsubscribe, '{association}', '{id}'],
  // projects
  ['GET projects', projects.fetchProjects, full()],
  ['GET projects/trash', projects.fetchRemovedProjects, full()],
  ['POST projects', projects.createProject, full()],
  ['GET projects/{id}', projects.fetchProject, '{id}'],
  ['PUT projects/{id}/custom_field_order', projects.updateProject, '{id}', full()],
  ['PUT projects/{id}', projects.updateProject, '{id}', full(noFieldOrder)],
  ['DELETE projects/{id}', projects.removeProject, '{id}'],
  ['POST projects/{id}/clone', projects.duplicateProject, '{id}', copyOptions],
  ['POST projects/{id}/invite', projects.inviteProjectUsers, '{id}', [{ isNew: true }]],
  ['POST projects/{id}/invite_existing', projects.inviteProjectUsers, '{id}', [{}]],
  ['POST projects/{id}/join', projects.joinProject, '{id}'],
  ['POST projects/{id}/start', projects.startProject, '{id}'],
  ['POST projects/{id}/leave', projects.leaveProject, '{id}'],
  ['PUT projects/{id}/modules', projects.enableProjectModule, '{id}', 'tasks'],
  ['DELETE projects/{id}/modules', projects.disableProjectModule, '{id}', 'tasks'],
  ['PUT projects/{id}/rollup', projects.addProjectRollup, '{id}', 'r'],
  ['DELETE projects/{id}/rollup', projects.removeProjectRollup, '{id}', 'r'],
  ['POST projects/{id}/integration', projects.addIntegration, '{id}', full()],
  ['PUT projects/{id}/integration', projects.updateIntegration, '{id}', full()],
  ['DELETE projects/{id}/integration', projects.removeIntegration, '{id}', 'github'],
  ['PUT projects/{id}/transfer', projects.transferOwnership, '{id}', 'u'],
  ['PUT project-resource/{id}', projects.updateProjectModule, '{id}', full()],
  ['PUT projects/recover', projects.recoverRemovedProjects, []],
  ['GET projects/{id}/activity', activity.fetchProjectActivity, full({ projectId: '{id}' })],
  // teams, portfolios, roles
  ['GET teams', teams.fetchTeams, full()],
  ['GET teams', teams.fetchTeams, full(), 'given'],
  ['GET teams/linked_teams', teams.fetchLinkedTeams, full()],
  ['GET teams/linked_teams', teams.fetchLinkedTeams, full(), 'given'],
  ['POST teams', teams.createTeam, full()],
  ['GET teams', teams.fetchTeam],
  ['GET teams', teams.fetchTeam, 'given'],
  ['GET api/team', teams.fetchTeamByToken, 'given'],
  ['GET api/team/saml_url', teams.getSAMLUrl, 'acme'],
  ['GET teams/details', teams.fetchTeamDetails],
  ['PUT teams/saml/toggle', teams.updateTeam, { saml_enabled: false, name: 'x' }],
  ['PUT teams', teams.updateTeam, full({ saml_enabled: undefined, logo: null })],
  ['PUT teams', teams.updateTeam, full({ saml_enabled: undefined })],
  ['GET api/team/available-teams', teams.getAllowedTeams],
  ['GET api/team/available-teams', teams.getAllowedTeams, 'given'],
  ['DELETE teams', teams.removeTeam, true],
  ['POST teams/invite', teams.inviteTeamUsers, []],
  ['POST teams/leave', teams.leaveTeam],
  ['POST teams/transfer', teams.transferTeam, 'u', 'regular'],
  ['GET teams/access/{url}', teams.getTeamAccess, '{url}', 'given'],
  ['POST teams/check/iprange', teams.checkIpWhitelist, '10.0.0.1'],
  ['POST teams/join', teams.joinTeams, ['t']],
  ['GET subteams', subteams.fetchSubteams, full()],
  ['POST subteams', subteams.createSubteam, full()],
  ['GET subteams/{id}', subteams.fetchSubteam, '{id}'],
  ['PUT subteams/{id}', subteams.updateSubteam, '{id}', full()],
  ['DELETE subteams/{id}', subteams.removeSubteam, '{id}', { projects: true }],
  ['POST subteams/{id}/transfer', subteams.transferSubteam, '{id}', 'u'],
  ['POST subteams/{id}/leave', subteams.leaveSubteam, '{id}'],
  ['PUT subteams/{id}/members', subteams.addSubteamMembers, '{id}', ['u']],
  ['DELETE subteams/{id}/members', subteams.removeSubteamMembers, '{id}', ['u']],
  ['GET roles', roles.fetchRoles, full()],
  ['POST roles', roles.createRole, full()],
  ['GET roles/{id}', roles.fetchRole, '{id}'],
  ['PUT roles/{id}', roles.updateRole, '{id}', full()],
  ['PUT roles/permission/{id}', roles.addRolePermission, '{id}', 'editTask'],
  ['DELETE roles/permission/{id}/{permission}', roles.removeRolePermission, '{id}', '{permission}'],
  ['DELETE roles/{id}', roles.removeRole, '{id}'],
  ['GET state', userState.fetchUserState],
  ['POST state/chats', userState.updateChatsUserState, full()],
  ['POST state/subteams', userState.updateSubteamsUserState, full()],
  ['POST state/subteams/{id}', userState.updateSubteamConfigUserState, '{id}', subteamConfig],
  ['POST state/order', userState.updateOrderState, full()],
  ['POST state/time_report', userState.updateTimeReportState, full()],
  // files, docs, folders, embedded pages
  ['GET files', files.fetchFiles, full()],
  ['POST files', files.uploadFiles, [file], full()],
  ['GET files/{id}', files.fetchFile, '{id}'],
  ['PUT files/{id}', files.updateFile, '{id}', full()],
  ['PUT files/{id}/labels', files.addFileLabels, '{id}', ['l']],
  ['DELETE files/{id}/labels', files.removeFileLabels, '{id}', ['l']],
  ['DELETE files/{id}', files.removeFile, '{id}'],
  ['DELETE files', files.removeFiles, ['f']],
  ['POST files/{id}/copy', files.copyFile, '{id}', { project_id: 'p', task_id: 't' }],
  ['POST files/import', files.externalLoad, full()],
  ['GET files/trash', files.fetchRemovedFiles, full()],
  ['PUT files/recover', files.recoverRemovedFiles, []],
  ['POST files/archive_download', files.downloadFiles, full()],
  ['GET docs', docs.fetchDocs, full()],
  ['GET docs/personal', docs.fetchDocs, { accessType: 'personal', offset: 0, limit: 1 }],
  ['POST docs', docs.createDoc, full()],
  ['POST docs/personal', docs.createDoc, full({ access_type: 'personal' })],
  ['GET docs/{id}', docs.fetchDoc, '{id}'],
  ['PUT docs/{id}', docs.updateDoc, '{id}', full()],
  ['DELETE docs/{id}', docs.removeDoc, '{id}'],
  ['PUT docs/{id}/members', docs.addDocMembers, '{id}', []],
  ['DELETE docs/{id}/members', docs.removeDocMembers, '{id}', ['u']],
  ['PUT docs/{id}/labels', docs.addDocLabels, '{id}', ['l']],
  ['DELETE docs/{id}/labels', docs.removeDocLabels, '{id}', ['l']],
  ['GET docs/{id}/share_url', docs.getDocShareLink, '{id}'],
  ['POST docs/{id}/change', docs.sendDocChanges, full({ id: '{id}' })],
  ['POST docs/pdf', docs.generatePDF, full()],
  ['PUT docs/{id}/move_to_project', docs.moveDoc, '{id}', full()],
  ['GET docs/ai/fields', docs.getAIDocFields, 'a plan', 'en'],
  ['GET docs/ai/html', docs.getAIDocHTML, 'a plan', ['x'], 'en'],
  ['GET docs/trash', docs.fetchRemovedDocs, full()],
  ['PUT docs/recover', docs.recoverRemovedDocs, []],
  ['GET folders', folders.fetchFolders, full()],
  ['POST folders', folders.createFolder, full()],
  ['GET folders/{id}', folders.fetchFolder, '{id}'],
  ['PUT folders/{id}', folders.updateFolder, '{id}', full()],
  ['DELETE folders/{id}', folders.removeFolder, '{id}'],
  ['GET embeds', embeds.fetchEmbeds, full()],
  ['POST embeds', embeds.createEmbed, full()],
  ['GET embeds/{id}', embeds.fetchEmbed, '{id}'],
  ['PUT embeds/{id}', embeds.updateEmbed, '{id}', full()],
  ['DELETE embeds/{id}', embeds.removeEmbed, '{id}'],
  ['GET annotations', annotations.fetchAnnotations, full()],
  ['POST annotations', annotations.createAnnotation, full()],
  ['GET annotations/{id}', annotations.fetchAnnotation, '{id}'],
  ['PUT annotations/{id}', annotations.updateAnnotation, '{id}', full()],
  ['DELETE annotations/{id}', annotations.removeAnnotation, '{id}'],
  // chats and messages
  ['GET chats', discussions.fetchDiscussions, full()],
  ['POST chats', discussions.createDiscussion, full()],
  ['GET chats/{id}', discussions.fetchDiscussion, '{id}'],
  ['PUT chats/{id}', discussions.updateDiscussion, '{id}', full()],
  ['DELETE chats/{id}', discussions.removeDiscussion, '{id}', true],
  ['POST chats/{id}/mute', discussions.muteDiscussion, '{id}'],
  ['POST chats/{id}/unmute', discussions.unmuteDiscussion, '{id}'],
  ['POST chats/{id}/leave', discussions.leaveDiscussion, '{id}'],
  ['PUT chats/{id}/members', discussions.addDiscussionMembers, '{id}', [{ id: 'u' }]],
  ['DELETE chats/{id}/members', discussions.removeDiscussionMembers, '{id}', ['u']],
  ['POST chats/{id}/pin', discussions.pinMessage, '{id}', 'm'],
  ['GET messages', messages.fetchMessages, full()],
  ['GET messages/last', messages.fetchLastMessages, ['c']],
  ['POST messages', messages.sendMessage, full({ files: [file, outsideFile] })],
  ['GET messages/{id}', messages.fetchMessage, '{id}'],
  ['PUT messages/{id}', messages.updateMessage, '{id}', full({ files: [{ file }] })],
  ['DELETE messages/{id}', messages.removeMessage, '{id}'],
  ['POST messages/{id}/see', messages.seeMessage, '{id}'],
  ['POST messages/see', messages.seeMessages, ['m']],
  ['POST messages/{id}/hear', messages.hearMessage, '{id}'],
  ['POST messages/{id}/reactions', messages.setMessageReaction, '{id}', null],
  ['POST messages/email', messages.sendAsEmail, 'm', ['a@b.c'], 'x'],
  ['POST zoom/create', meetings.zoom.create, 'c', { topic: 'x', type: 1, settings: {} }],
  ['GET zoom/signature', meetings.zoom.getSignature, 'm', 1],
  ['POST webex/create', meetings.webex.create, 'c', { topic: 'x' }],
  ['GET webex/signature', meetings.webex.getSignature, 'm', 1],
  // custom fields, views, templates
  ['GET fields', fields.fetchCustomFields, full()],
  ['POST fields', fields.createCustomField, full({ fieldId: null })],
  ['POST fields/{id}/attach', fields.createCustomField, full({ fieldId: '{id}' })],
  ['GET fields/{id}', fields.fetchCustomField, '{id}'],
  ['PUT fields/{id}', fields.updateCustomField, '{id}', full()],
  ['POST fields/{id}/attach', fields.attachCustomField, '{id}', 'p', 'task'],
  ['DELETE fields/{id}', fields.removeCustomField, '{id}', 'p'],
  ['GET tasks/{id}/fields', fields.fetchCustomFieldsValues, 'task', '{id}'],
  ['GET milestones/{id}/fields', fields.fetchCustomFieldsValues, 'milestone', '{id}'],
  ['GET projects/{id}/fields', fields.fetchCustomFieldsValues, 'project', '{id}'],
  ['PUT tasks/{id}/fields/{field_id}', fields.setCustomFieldValue, valueOf('task')],
  ['PUT milestones/{id}/fields/{field_id}', fields.setCustomFieldValue, valueOf('milestone')],
  ['PUT projects/{id}/fields/{field_id}', fields.setCustomFieldValue, valueOf('project')],
  ['POST batch', fields.setCustomFieldsValue, [valueOf('task')]],
  ['POST fields/{id}/reveal', fields.setVisibility, '{id}', true, ['client']],
  ['POST fields/{id}/hide', fields.setVisibility, '{id}', false, ['client']],
  ['PUT fields/{id}/options', fields.addCustomFieldOptions, '{id}', []],
  ['DELETE fields/{id}/options', fields.removeCustomFieldOptions, '{id}', []],
  ['PUT fields/{id}/options/{option_id}', fields.updateCustomFieldOption, '{id}', '{option_id}', full()],
  ['PUT fields/{id}/merge', fields.mergeCustomFields, '{id}', ['f']],
  ['GET tasks_layouts', views.fetchTasksViews, full()],
  ['POST tasks_layouts', views.createTasksView, full()],
  ['PUT tasks_layouts/{id}', views.updateTasksView, '{id}', full()],
  ['DELETE tasks_layouts/{id}', views.removeTasksView, '{id}'],
  ['GET templates/v2', templates.fetchTemplates, full()],
  ['GET templates/trash', templates.fetchRemovedTemplates, full()],
  ['POST templates/{type}', templates.createTemplate, full({ type: '{type}' })],
  ['GET templates/{id}', templates.fetchTemplate, '{id}'],
  ['PUT templates/{id}', templates.updateTemplate, '{id}', full()],
  ['PUT templates/v2/{id}', templates.updateTemplate, '{id}', full(), true],
  ['DELETE templates/{id}', templates.removeTemplate, '{id}'],
  ['GET templates/public/{id}', templates.fetchPublicTemplate, '{id}', 'given'],
  ['POST templates/addTemplate', templates.addPublicTemplate, 'r', 'x'],
  ['GET templates/resource_children', templates.fetchResourceChildrenForTemplate, 'task', 't'],
  ['PUT templates/recover', templates.recoverRemovedTemplates, []],
  ['GET templates/ai/{type}', templates.generateAITemplate, '{type}', 'a plan', 'en'],
  ['POST templates/migrate/{id}', templates.migrateTemplate, '{id}'],
  ['GET templates', projectTemplates.fetchProjectTemplates, full()],
  ['POST templates', projectTemplates.createProjectTemplate, full()],
  ['DELETE templates/{id}', projectTemplates.removeProjectTemplate, '{id}'],
  // outside accounts and calendars
  ['GET accounts', accounts.fetchExternalAccounts, 'u', full()],
  ['GET sso_accounts', accounts.fetchExternalAccounts, 'u', full()],
  ['POST accounts', accounts.createExternalAccount, full()],
  ['POST accounts', accounts.createExternalAccount, full(), 'given'],
  ['DELETE accounts/{id}', accounts.removeExternalAccount, '{id}'],
  ['DELETE sso_accounts/{id}', accounts.removeExternalAccount, '{id}', true],
  ['GET accounts', accounts.fetchExternalAccountsTeam, full()],
  ['POST accounts', accounts.createExternalAccountTeam, full()],
  ['DELETE accounts/{id}', accounts.removeExternalAccountTeam, '{id}'],
  ['GET accounts/{id}/token', accounts.getAccountToken, '{id}'],
  ['GET accounts/{id}/token', accounts.getAccountToken, '{id}', true],
  ['GET users/me/linked_accounts', linked.fetchConnectedAccounts, full()],
  ['POST users/me/linked_accounts', linked.createConnectedAccount, full()],
  ['DELETE users/me/linked_accounts', linked.removeConnectedAccount, full()],
  ['GET {provider}/calendars', calendar.fetchCalendars, '{provider}', full()],
  ['GET {provider}/calendars/{id}', calendar.fetchCalendar, '{provider}', '{id}'],
  ['POST {provider}/calendars/{id}/events', calendar.createEvent, '{provider}', '{id}', full()],
  ['GET {provider}/calendars/{id}/events', calendar.fetchEvents, '{provider}', '{id}', full()],
  [
    'PUT {provider}/calendars/{id}/events/{event_id}',
    calendar.updateEvent,
    '{provider}',
    '{id}',
    '{event_id}',
    full(),
  ],
  [
    'DELETE {provider}/calendars/{id}/events/{event_id}',
    calendar.removeEvent,
    '{provider}',
    '{id}',
    '{event_id}',
  ],
  ['POST {provider}/calendars/{id}/watch', calendar.watchCalendar, '{provider}', '{id}'],
  ['DELETE {provider}/calendars/{id}/watch', calendar.unwatchCalendar, '{provider}', '{id}'],
  ['POST {provider}/calendars', calendar.createCalendar, '{provider}', 'x'],
  ['DELETE {provider}/calendars/{id}/sync_events', calendar.removeSyncEvents, '{provider}', '{id}'],
  ['GET users/me/calendars', calendars.fetchConnectedCalendars],
  ['POST users/me/calendars', calendars.addConnectedCalendars, []],
  ['DELETE users/me/calendars', calendars.removeConnectedCalendars, []],
  // automations, forms, apps, goals
  ['GET automations', automations.fetchAutomations, full()],
  ['POST automations', automations.createAutomation, full()],
  ['GET automations/{id}', automations.fetchAutomation, '{id}'],
  ['PUT automations/{id}', automations.updateAutomation, '{id}', full()],
  ['DELETE automations/{id}', automations.removeAutomation, '{id}'],
  ['GET forms', forms.fetchForms, full()],
  ['GET forms/trash', forms.fetchRemovedForms, full()],
  ['POST forms', forms.createForm, full()],
  ['GET forms/{id}', forms.fetchForm, '{id}', 'given'],
  ['POST forms/{id}', forms.updateForm, '{id}', full()],
  ['DELETE forms/{id}', forms.removeForm, '{id}'],
  ['GET forms/responses', forms.getFormResponses, 'f'],
  ['POST forms/response', forms.submitForm, { answer: 'x' }, 'given'],
  ['PUT forms/recover', forms.recoverRemovedForms, []],
  ['GET apps', apps.fetchApps, full()],
  ['POST apps', apps.createApp, full()],
  ['GET apps/{id}', apps.fetchApp, '{id}', 'given'],
  ['PUT apps/{id}', apps.updateApp, '{id}', full()],
  ['DELETE apps/{id}', apps.removeApp, '{id}'],
  ['PUT apps/authenticate/{id}', apps.authorize, '{id}', 'given'],
  ['POST api/webhooks', apps.createWebhook, 'a', 'https://x.test', 'task'],
  ['PUT api/webhooks/{id}', apps.updateWebhook, '{id}', { event: 'task' }],
  ['DELETE api/webhooks/{id}', apps.removeWebhook, '{id}', 'a'],
  ['GET api/webhooks/{id}', apps.fetchWebhooks, full({ appId: '{id}' })],
  ['GET goals', goals.fetchGoals, full()],
  ['POST goals', goals.createGoal, full()],
  ['GET goals/{id}', goals.fetchGoal, '{id}'],
  ['PUT goals/{id}', goals.updateGoal, '{id}', full()],
  ['PUT goals/{id}/tasks', goals.tieTasks, '{id}', ['t']],
  ['DELETE goals/{id}/tasks', goals.untieTasks, '{id}', ['t']],
  ['PUT goals/{id}/milestones', goals.tieMilestones, '{id}', ['m']],
  ['DELETE goals/{id}/milestones', goals.untieMilestones, '{id}', ['m']],
  ['PUT goals/{id}/members', goals.assignUsers, '{id}', ['u']],
  ['DELETE goals/{id}/members', goals.unassignUsers, '{id}', ['u']],
  ['DELETE goals/{id}', goals.removeGoal, '{id}'],
  ['GET goal_groups', goals.fetchGoalGroups, full()],
  ['POST goal_groups', goals.createGoalGroup, full()],
  ['GET goal_groups/{id}', goals.fetchGoalGroup, '{id}'],
  ['PUT goal_groups/{id}', goals.updateGoalGroup, '{id}', full()],
  ['DELETE goal_groups/{id}', goals.removeGoalGroup, '{id}'],
  // what the query cache holds
  ['GET favorite_folders', favoriteFolders.fetchItems, null, full()],
  ['POST favorite_folders', favoriteFolders.createItem, full()],
  ['PUT favorite_folders/{id}', favoriteFolders.updateItem, '{id}', full()],
  ['DELETE favorite_folders/{id}', favoriteFolders.removeItem, '{id}'],
  ['GET favorites', favorites.fetchItems, null, full()],
  ['POST favorites', favorites.createItem, full()],
  ['PUT favorites/{id}', favorites.updateItem, '{id}', full()],
  ['DELETE favorites/{id}', favorites.removeItem, '{id}'],
  ['GET labels', labels.fetchLabels, null, full()],
  ['POST labels', labels.createLabel, full()],
  ['PUT labels/recover', labels.recoverRemovedLabels, []],
  ['GET labels/trash', labels.fetchRemovedLabels, full()],
  ['GET labels/{id}', labels.fetchLabel, '{id}'],
  ['PUT labels/{id}', labels.updateLabel, '{id}', full()],
  ['DELETE labels/{id}', labels.removeLabel, '{id}'],
  ['PUT labels/{id}/merge', labels.mergeLabels, '{id}', ['l']],
  ['GET notifications', notifications.fetchNotifications, full(), full()],
  ['DELETE notifications', notifications.removeNotifications, ['n']],
  ['GET notifications/count', fetchTeamsNotificationCount],
  ['POST notifications/read', notifications.readNotifications, ['n']],
  ['POST notifications/read-all', notifications.readAllNotifications],
  ['POST notifications/unread', notifications.unreadNotifications, ['n']],
  [
    'GET time',
    time.fetchTimeEntries,
    { project_id: 'p', task_id: 't', user_id: 'u', start_date: DATE, end_date: DATE, include_subtasks: true },
    full(),
  ],
  ['POST time', time.createTimeEntry, { project: 'p', task: 't', start: DATE, end: DATE, description: '' }],
  ['GET time/duration', time.getTrackedDuration, { projectId: 'p', taskId: 't', userIds: ['u'] }],
  ['POST time/start', time.startTimeEntry, { project: 'p', task: 't', description: '' }],
  ['GET time/{id}', time.fetchTimeEntry, '{id}'],
  ['PUT time/{id}', time.updateTimeEntry, '{id}', { start: DATE, end: DATE, task: 't', description: '' }],
  ['DELETE time/{id}', time.removeTimeEntry, '{id}'],
  ['POST time/{id}/stop', time.stopTimeEntry, { id: '{id}' }],
  ['GET user-statuses', statuses.fetchItems, null, full()],
  ['POST user-statuses', statuses.createItem, { ...status, save: true }],
  ['GET user-statuses/{id}', statuses.fetchItem, '{id}'],
  ['PUT user-statuses/{id}', statuses.updateItem, '{id}', status],
  ['DELETE user-statuses/{id}', statuses.removeItem, '{id}'],
  // signing in and up
  ['POST auth/signin', auth.login, full()],
  ['POST auth/signin/2fa_token', auth.loginWithToken, full()],
  ['POST auth/apple', auth.loginWithApple, full()],
  ['GET auth/tokens', auth.getTeamTokens],
  ['POST auth/logout', auth.logout, ['a'], 'given'],
  ['POST verify', auth.createCode, full()],
  ['POST verify/check', auth.verifyCode, '1234', 'a@b.c'],
  ['POST auth/signup', auth.signup, full()],
  ['POST auth/password/forgot', auth.forgottenPassword, { email: 'a@b.c' }],
  ['POST verify/invited', auth.createCodeFromInvite, 'a@b.c'],
  ['POST auth/password/reset', auth.resetPassword, 'x', 'y', 'a@b.c'],
  ['GET auth/microsoft', auth.loginWithMicrosoft, 'x'],
  ['POST auth/invite/accept', auth.acceptInvite, full()],
  ['POST auth/check_email', auth.checkEmail, 'a@b.c'],
  ['POST auth/invite/check', auth.checkInviteToken, 'x'],
  ['POST auth/slack', auth.authenticateSlack, 'x', 'given'],
];

const sorted = (words: string[]) => [...words].sort().join(' ');

/** Every form that a request to the route may have, written like `describe` writes the ones that go out. */
function readRule(rule: string): string[] {
  return rule.split(' | ').flatMap((way) => {
    const [tokens, ...parts] = way.split('; ');
    const bodies = parts.some((part) => part.startsWith('json/form')) ? ['json', 'form'] : ['json/form'];
    return bodies.flatMap((body) => {
      const fields = parts.map((part) => {
        const [place, ...names] = part.replace('json/form', body).split(' ');
        return `${place} ${sorted(names)}`.trim();
      });
      return tokens!.split(',').map((token) => [token.replace('none', 'team'), ...fields].join('; '));
    });
  });
}

const allowed = new Map(
  contract
    .trim()
    .split('\n')
    .map((line) => line.split(': ') as [string, string])
    .map(([route, rule]) => [route, readRule(rule)]),
);

const setFields = (record: object) =>
  sorted(Object.keys(record).filter((name) => (record as Record<string, unknown>)[name] !== undefined));

function describeSent([{ method, url, params, data }, account, token]: Parameters<typeof AjaxService>) {
  const parts = [token ? 'given' : account ? 'account' : 'team'];
  if (params) parts.push(`query ${setFields(params)}`);
  if (data instanceof FormData) parts.push(`form ${sorted([...new Set([...(data as any).keys()])])}`);
  else if (Array.isArray(data)) parts.push('list');
  else if (data) parts.push(`json ${setFields(data)}`);
  return { route: `${method.toUpperCase()} ${decodeURIComponent(url)}`, form: parts.join('; ') };
}

const client = jest.mocked(AjaxService);

it.each(calls)('%s', (route, send, ...args) => {
  client.mockClear();
  send(...args);
  const sent = client.mock.calls.map(describeSent);
  expect(sent.map((request) => request.route)).toContain(route);
  expect(allowed.get(route)).toContain(sent.find((request) => request.route === route)!.form);
});
