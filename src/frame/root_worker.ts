import { all, spawn } from 'redux-saga/effects';

import { authWorkers } from '@/domain/session/session_workers';

import { annotationsWorkers } from '@/api/annotations';
import { appPropsWorkers, tourWorkers } from '@/api/app_props';
import { appsWorkers } from '@/api/apps';
import { automationsWorkers } from '@/api/automations';
import { checklistsWorkers } from '@/api/checklists';
import { connectedAccountsWorkers } from '@/api/connected_accounts';
import { connectedCalendarsWorkers } from '@/api/connected_calendars';
import { customFieldsWorkers } from '@/api/custom_fields';
import { discussionsWorkers } from '@/api/discussions';
import { docsWorkers } from '@/api/docs';
import { embedsWorkers } from '@/api/embeds';
import { externalAccountsWorkers } from '@/api/external_accounts';
import { externalCalendarWorkers } from '@/api/external_calendar';
import { filesWorkers } from '@/api/files';
import { foldersWorkers } from '@/api/folders';
import { formsWorkers } from '@/api/forms';
import { goalGroupsWorkers, goalsWorkers } from '@/api/goals';
import { flyoutWorkers, sidebarWorkers, teamChatWorkers } from '@/api/interface_state';
import { messagesWorkers } from '@/api/messages';
import { milestonesWorkers } from '@/api/milestones';
import { projectActivityWorkers } from '@/api/project_activity';
import { projectTemplatesWorkers } from '@/api/project_templates';
import { projectsWorkers } from '@/api/projects';
import { recursionRulesWorkers } from '@/api/recursion_rules';
import { retryOnDemand } from './team_load';
import { answerRequests, type Watcher } from '@/api/requests/request_worker';
import { readNewcomers } from '@/realtime/newcomers';
import { countWatchers } from '@/realtime/recount';
import { readAfterBreak } from '@/api/requests/refused_changes';
import { rolesWorkers } from '@/api/roles';
import { subscriptionsWorkers } from '@/api/subscriptions';
import { subteamsWorkers } from '@/api/subteams';
import { taskGroupsWorkers } from '@/api/task_groups';
import { tasksWorkers } from '@/api/tasks';
import { tasksViewsWorkers } from '@/api/tasks_views';
import { teamsWorkers } from '@/api/teams';
import { templatesWorkers } from '@/api/templates';
import { userStateWorkers } from '@/api/user_state';
import { usersWorkers } from '@/api/users';

const watchers: Watcher[] = [
  ...authWorkers,
  ...usersWorkers,
  ...projectsWorkers,
  ...filesWorkers,
  ...taskGroupsWorkers,
  ...tasksWorkers,
  ...milestonesWorkers,
  ...discussionsWorkers,
  ...messagesWorkers,
  ...docsWorkers,
  ...sidebarWorkers,
  ...flyoutWorkers,
  ...teamChatWorkers,
  ...appPropsWorkers,
  ...subscriptionsWorkers,
  ...teamsWorkers,
  ...projectTemplatesWorkers,
  ...customFieldsWorkers,
  ...tourWorkers,
  ...subteamsWorkers,
  ...recursionRulesWorkers,
  ...externalAccountsWorkers,
  ...externalCalendarWorkers,
  ...userStateWorkers,
  ...embedsWorkers,
  ...foldersWorkers,
  ...connectedAccountsWorkers,
  ...rolesWorkers,
  ...automationsWorkers,
  ...projectActivityWorkers,
  ...annotationsWorkers,
  ...connectedCalendarsWorkers,
  ...tasksViewsWorkers,
  ...formsWorkers,
  ...appsWorkers,
  ...templatesWorkers,
  ...checklistsWorkers,
  ...goalsWorkers,
  ...goalGroupsWorkers,
  answerRequests,
  readAfterBreak,
  retryOnDemand,
  ...countWatchers,
  readNewcomers,
];

/** Starts every watcher, for the life of the app. */
export function* root() {
  const sagas = watchers.map((watcher) => watcher()).filter((saga) => !!saga);
  yield all(sagas.map((saga) => spawn(() => saga)));
}
