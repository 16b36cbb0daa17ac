/* eslint-disable @typescript-eslint/no-require-imports -- only `require` runs a module later and yet at once */
import type { ScreenLayouts } from '@/navigation/layouts';
import * as ids from '@/navigation/screens';
import { basicComponent, type Load } from './register';

// `require` inside the function runs the module when the screen is first shown. What the screen is opened with, and
// its top bar, stand in `screen_layouts.ts`.

/** The embedded page has no layout: it is only shown as a tab of its project. */
export const screens: Record<keyof ScreenLayouts | typeof ids.PROJECT_EMBED, Load> = {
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
  [ids.DASHBOARD]: () => require('@/home/dashboard').DashboardScreen,
  [ids.OVERVIEW]: () => require('@/home/overview').OverviewScreen,
  [ids.MY_WORK]: () => require('@/home/my_work').MyWorkScreen,
  [ids.PERSONAL_TODOS]: () => require('@/home/personal_todos').PersonalTodosScreen,
  [ids.NOTIFICATIONS]: () => require('@/home/notifications').NotificationsScreen,
  [ids.SEARCH]: () => require('@/home/search').SearchScreen,
  [ids.PROFILE_SETTINGS]: () => require('@/home/settings/profile_settings').ProfileSettingsScreen,
  [ids.TEAM_SETTINGS]: () => require('@/home/settings/team_settings').TeamSettingsScreen,
  [ids.NOTIFICATION_SETTINGS]: () =>
    require('@/home/settings/notification_settings').NotificationSettingsScreen,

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
  [ids.DATE_RANGE_PICKER]: () => require('@/task_details/select/date_range_picker').DateRangePickerScreen,
  [ids.LABEL_PICKER]: () => require('@/task_details/labels/label_picker').LabelPickerScreen,

  // Projects, milestones, portfolios and people
  [ids.PROJECT]: () => require('@/projects/project_screen').ProjectScreen,
  [ids.PROJECT_HOME]: () => require('@/projects/project_home').ProjectHomeScreen,
  [ids.PROJECT_MILESTONES]: () => require('@/projects/roadmap').ProjectMilestonesScreen,
  [ids.PROJECT_DISCUSSION]: () => require('@/projects/discussion_module').ProjectDiscussionScreen,
  [ids.PROJECT_DOCS]: () => require('@/projects/docs_module').ProjectDocsScreen,
  [ids.PROJECT_FILES]: () => require('@/projects/files_module').ProjectFilesScreen,
  [ids.PROJECT_EMBED]: () => require('@/projects/embed').ProjectEmbedScreen,
  [ids.PROJECT_EDIT]: () => require('@/projects/edit/project_edit').ProjectEditScreen,
  [ids.PROJECT_MODULES_CONFIG]: () => require('@/projects/modules/modules_config').ProjectModulesConfigScreen,
  [ids.CREATE_PROJECT]: () => require('@/projects/edit/create_project').CreateProjectScreen,
  [ids.CUSTOM_VIEWS_LIST]: () => require('@/projects/modules/custom_views_list').CustomViewsListScreen,
  [ids.EMBED_EDIT]: () => require('@/projects/embed/embed_edit').EmbedEditScreen,
  [ids.MILESTONE_SINGLE]: () => require('@/projects/milestone/milestone_screen').MilestoneSingleScreen,
  [ids.MILESTONE_EDIT]: () => require('@/projects/milestone/milestone_edit').MilestoneEditScreen,
  [ids.SUBTEAM_EDIT]: () => require('@/projects/edit/subteam_edit').SubteamEditScreen,
  [ids.INVITE_USERS]: () => require('@/projects/people/invite_users').InviteUsersScreen,
  [ids.SELECT_USERS]: () => require('@/projects/select_users').SelectUsersScreen,
  [ids.HIDE_FROM]: () => require('@/projects/hide_from').HideFromScreen,
  [ids.USER_CARD]: () => require('@/projects/people/user_card').UserCardScreen,

  // Chats and comments
  [ids.CHAT]: () => require('@/chat/chat_screen').ChatScreen,
  [ids.CHAT_EDIT]: () => require('@/chat/chat_edit').ChatEditScreen,
  [ids.COMMENTS]: () => require('@/chat/comments_screen').CommentsScreen,

  // Docs and files
  [ids.DOC_SINGLE]: () => require('@/docs_files/doc/doc_screen').DocSingleScreen,
  [ids.DOC_CREATE]: () => require('@/docs_files/create/doc_create').DocCreateScreen,
  [ids.OWN_TEXT]: () => require('@/docs_files/doc/own_text').OwnTextScreen,
  [ids.FOLDER_CREATE]: () => require('@/docs_files/create/folder_create').FolderCreateScreen,
  [ids.FILE_SINGLE]: () => require('@/docs_files/file/file_screen').FileSingleScreen,
  [ids.SHARE_FILE]: () => require('@/docs_files/share/share_file').ShareFileScreen,

  // Time
  [ids.CALENDAR]: () => require('@/scheduling/calendar').CalendarScreen,
  [ids.RESOURCE_REPEAT_EDITOR]: () => require('@/scheduling/repeat_editor').ResourceRepeatEditorScreen,
};

/** Called once at start, before anything is shown. */
export function registerScreens(): void {
  for (const [id, load] of Object.entries(screens)) basicComponent(load, id);
}
