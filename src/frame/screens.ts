/* eslint-disable @typescript-eslint/no-require-imports -- only `require` runs a module later and yet at once */
import * as ids from '@/navigation/screens';
import { noScreen } from './placeholder';
import { basicComponent, type Load } from './register';

// To put in a screen that has been built, replace `noScreen` with the function that loads it:
//   [ids.ALL_TASKS]: () => require('@/tasks/all_tasks_screen').AllTasksScreen,
// `require` inside the function runs the module when the screen is first shown. What the screen is opened with, and
// its top bar, stand in `screen_layouts.ts`.

export const screens: Record<string, Load> = {
  // Frames and notices
  [ids.APP_LOADING]: () => require('./app_loading_screen').AppLoadingScreen,
  [ids.NO_NETWORK]: () => require('@/ui/screen').NoNetworkScreen,
  [ids.GENERIC_MODAL]: () => require('@/ui/screen').GenericModalScreen,
  [ids.MODAL_DEFAULT]: () => require('@/ui/screen').ModalDefaultScreen,
  [ids.MODAL_DEFAULT_V2]: () => require('@/ui/screen').ModalDefaultV2Screen,

  // Signing in
  [ids.LOGIN]: () => require('@/auth/login_screen').LoginScreen,
  [ids.SIGNUP]: () => require('@/auth/signup/signup_screen').SignupScreen,
  [ids.TEAM_CHOOSER]: () => require('@/auth/team_chooser').TeamChooserScreen,
  [ids.FORGOT_PASSWORD]: () => require('@/auth/forgot_password').ForgotPasswordScreen,
  [ids.TEAM_POLICY_RESTRICTED]: () => require('@/auth/team_policy_screen').TeamPolicyRestrictedScreen,

  // Home
  [ids.DASHBOARD]: noScreen,
  [ids.OVERVIEW]: noScreen,
  [ids.MY_WORK]: () => require('@/home/my_work').MyWorkScreen,
  [ids.PERSONAL_TODOS]: noScreen,
  [ids.NOTIFICATIONS]: noScreen,
  [ids.SEARCH]: noScreen,
  [ids.PROFILE_SETTINGS]: noScreen,
  [ids.TEAM_SETTINGS]: noScreen,
  [ids.NOTIFICATION_SETTINGS]: noScreen,

  // Task boards and lists
  [ids.ALL_TASKS]: () => require('@/tasks/all_tasks_screen').AllTasksScreen,
  [ids.PROJECT_TASKS]: () => require('@/projects/project_tasks_screen').ProjectTasksScreen,

  // Tasks
  [ids.TASK_SINGLE]: () => require('@/task_details/screen/task_screen').TaskSingleScreen,
  [ids.SUBTASK_SINGLE]: () => require('@/task_details/screen/task_screen').TaskSingleScreen,
  [ids.TASK_CREATE]: () => require('@/task_details/create/create_task').TaskCreateScreen,
  [ids.TASK_CREATE_SIMPLE]: () => require('@/task_details/create/quick_modals').TaskCreateScreen,
  [ids.TASK_EDIT]: () => require('@/task_details/create/quick_modals').TaskEditScreen,
  [ids.TASK_SELECT]: () => require('@/task_details/select/select_screens').TaskSelectScreen,
  [ids.TASK_LIST_SELECT]: () => require('@/task_details/select/select_screens').TaskListSelectScreen,
  [ids.TASK_GROUP_CREATE]: () => require('@/task_details/create/quick_modals').TaskGroupCreateScreen,
  [ids.DATE_RANGE_PICKER]: noScreen,
  [ids.LABEL_PICKER]: noScreen,

  // Projects, milestones, portfolios and people
  [ids.PROJECT]: () => require('@/projects/project_screen').ProjectScreen,
  [ids.PROJECT_HOME]: () => require('@/projects/project_home').ProjectHomeScreen,
  [ids.PROJECT_MILESTONES]: () => require('@/projects/roadmap').ProjectMilestonesScreen,
  [ids.PROJECT_DISCUSSION]: () => require('@/projects/discussion_module').ProjectDiscussionScreen,
  [ids.PROJECT_DOCS]: () => require('@/projects/docs_module').ProjectDocsScreen,
  [ids.PROJECT_FILES]: () => require('@/projects/files_module').ProjectFilesScreen,
  [ids.PROJECT_EMBED]: () => require('@/projects/embed').ProjectEmbedScreen,
  [ids.PROJECT_EDIT]: noScreen,
  [ids.PROJECT_MODULES_CONFIG]: noScreen,
  [ids.CREATE_PROJECT]: noScreen,
  [ids.CUSTOM_VIEWS_LIST]: () => require('@/projects/modules/custom_views_list').CustomViewsListScreen,
  [ids.EMBED_EDIT]: noScreen,
  [ids.MILESTONE_SINGLE]: noScreen,
  [ids.MILESTONE_EDIT]: noScreen,
  [ids.SUBTEAM_EDIT]: noScreen,
  [ids.INVITE_USERS]: noScreen,
  [ids.SELECT_USERS]: () => require('@/projects/select_users').SelectUsersScreen,
  [ids.HIDE_FROM]: () => require('@/projects/hide_from').HideFromScreen,
  [ids.USER_CARD]: noScreen,

  // Chats and comments
  [ids.CHAT]: noScreen,
  [ids.CHAT_EDIT]: noScreen,
  [ids.COMMENTS]: noScreen,

  // Docs and files
  [ids.DOC_SINGLE]: noScreen,
  [ids.DOC_CREATE]: noScreen,
  [ids.FOLDER_CREATE]: noScreen,
  [ids.FILE_SINGLE]: noScreen,
  [ids.SHARE_FILE]: noScreen,

  // Time
  [ids.CALENDAR]: noScreen,
  [ids.RESOURCE_REPEAT_EDITOR]: noScreen,
};

/** Called once at start, before anything is shown. */
export function registerScreens(): void {
  for (const [id, load] of Object.entries(screens)) basicComponent(load, id);
}
