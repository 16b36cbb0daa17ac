import { all, spawn } from 'redux-saga/effects';

import { authWorkers } from '@/auth/session_workers';

import { annotationsWorkers } from './annotations';
import { appPropsWorkers, tourWorkers } from './app_props';
import { appsWorkers } from './apps';
import { automationsWorkers } from './automations';
import { checklistsWorkers } from './checklists';
import { connectedAccountsWorkers } from './connected_accounts';
import { connectedCalendarsWorkers } from './connected_calendars';
import { customFieldsWorkers } from './custom_fields';
import { discussionsWorkers } from './discussions';
import { docsWorkers } from './docs';
import { embedsWorkers } from './embeds';
import { externalAccountsWorkers } from './external_accounts';
import { externalCalendarWorkers } from './external_calendar';
import { filesWorkers } from './files';
import { foldersWorkers } from './folders';
import { formsWorkers } from './forms';
import { goalGroupsWorkers, goalsWorkers } from './goals';
import { flyoutWorkers, sidebarWorkers, teamChatWorkers } from './interface_state';
import { messagesWorkers } from './messages';
import { milestonesWorkers } from './milestones';
import { projectActivityWorkers } from './project_activity';
import { projectTemplatesWorkers } from './project_templates';
import { projectsWorkers } from './projects';
import { recursionRulesWorkers } from './recursion_rules';
import type { Watcher } from './request_worker';
import { rolesWorkers } from './roles';
import { subscriptionsWorkers } from './subscriptions';
import { subteamsWorkers } from './subteams';
import { taskGroupsWorkers } from './task_groups';
import { tasksWorkers } from './tasks';
import { tasksViewsWorkers } from './tasks_views';
import { teamsWorkers } from './teams';
import { templatesWorkers } from './templates';
import { userStateWorkers } from './user_state';
import { usersWorkers } from './users';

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
];

/** Starts every watcher, for the life of the app. */
export function* root() {
  yield all(watchers.map((watcher) => spawn(watcher)));
}
