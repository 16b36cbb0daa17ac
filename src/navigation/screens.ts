// The ids under which screens are registered and opened.

export const APP_LOADING = 'zidorizu.View.AppLoading';
export const NO_NETWORK = 'zidorizu.View.NoNetwork';
export const GENERIC_MODAL = 'zidorizu.View.GenericModal';
export const MODAL_DEFAULT = 'zidorizu.View.ModalDefault';
export const MODAL_DEFAULT_V2 = 'zidorizu.View.ModalDefaultV2';
export const LOGIN = 'zidorizu.View.Auth';
export const SIGNUP = 'zidorizu.View.Signup';
export const TEAM_CHOOSER = 'zidorizu.View.TeamChooser';
export const FORGOT_PASSWORD = 'zidorizu.View.ForgotPassword';
export const DASHBOARD = 'zidorizu.View.Dashboard';
export const OVERVIEW = 'zidorizu.View.Overview';
export const ALL_TASKS = 'zidorizu.View.AllTasks';
export const CALENDAR = 'zidorizu.View.Calendar';
export const MY_WORK = 'zidorizu.View.MyWork';
export const PERSONAL_TODOS = 'zidorizu.View.PersonalTodos';
export const NOTIFICATIONS = 'zidorizu.View.Notifications';
export const CHAT = 'zidorizu.View.Chat';
export const CHAT_EDIT = 'zidorizu.View.ChatEdit';
export const PROFILE_SETTINGS = 'zidorizu.View.ProfileSettings';
export const TEAM_SETTINGS = 'zidorizu.View.TeamSettings';
export const NOTIFICATION_SETTINGS = 'zidorizu.View.NotificationSettings';
export const COMMENTS = 'zidorizu.View.Comments';
/** Also the component id of the one project screen, so that it can be switched in place. */
export const PROJECT = 'zidorizu.View.Project';
export const PROJECT_MILESTONES = 'zidorizu.View.ProjectMilestones';
export const PROJECT_TASKS = 'zidorizu.View.ProjectTasks';
export const PROJECT_DISCUSSION = 'zidorizu.View.ProjectDiscussion';
export const PROJECT_DOCS = 'zidorizu.View.ProjectDocs';
export const PROJECT_FILES = 'zidorizu.View.ProjectFiles';
export const PROJECT_EMBED = 'zidorizu.View.ProjectEmbed';
export const TASK_SINGLE = 'zidorizu.View.TaskSingle';
export const SUBTASK_SINGLE = 'zidorizu.View.SubtaskSingle';
export const MILESTONE_SINGLE = 'zidorizu.View.MilestoneSingle';
export const DOC_SINGLE = 'zidorizu.View.DocSingle';
export const FILE_SINGLE = 'zidorizu.View.FileSingle';
export const MILESTONE_EDIT = 'zidorizu.View.MilestoneEdit';
export const TASK_GROUP_CREATE = 'zidorizu.View.TaskGroupCreate';
export const TASK_CREATE = 'zidorizu.View.TaskCreate';
export const TASK_CREATE_SIMPLE = 'zidorizu.View.TaskCreateSimple';
export const TASK_EDIT = 'zidorizu.View.TaskEdit';
export const DOC_CREATE = 'zidorizu.View.DocCreate';
export const OWN_TEXT = 'zidorizu.View.OwnText';
export const FOLDER_CREATE = 'zidorizu.View.FolderCreate';
export const USER_CARD = 'zidorizu.View.UserCard';
export const SHARE_FILE = 'zidorizu.View.ShareFile';
export const DATE_RANGE_PICKER = 'zidorizu.View.DateRangePicker';
export const EMBED_EDIT = 'zidorizu.View.EmbedEdit';
export const PROJECT_HOME = 'zidorizu.View.ProjectHome';
export const CUSTOM_VIEWS_LIST = 'zidorizu.View.CustomViewsList';
export const TASK_LIST_SELECT = 'zidorizu.View.TaskListSelect';
export const TASK_SELECT = 'zidorizu.View.TaskSelect';
export const SUBTEAM_EDIT = 'zidorizu.View.SubteamEdit';
export const CREATE_PROJECT = 'zidorizu.View.CreateProject';
export const PROJECT_EDIT = 'zidorizu.View.ProjectEdit';
export const INVITE_USERS = 'zidorizu.View.InviteUsers';
export const SELECT_USERS = 'zidorizu.View.SelectUsers';
export const HIDE_FROM = 'zidorizu.View.HideFrom';
export const RESOURCE_REPEAT_EDITOR = 'zidorizu.View.ResourceRepeatEditor';
export const PROJECT_MODULES_CONFIG = 'zidorizu.View.ProjectModulesConfig';
export const LABEL_PICKER = 'zidorizu.View.LabelPicker';
export const SEARCH = 'zidorizu.View.Search';
export const TEAM_POLICY_RESTRICTED = 'zidorizu.View.TeamPolicyRestrictedScreen';

// Fixed component ids of the main root.

/** The side menu as a whole: its options open and close it. */
export const SIDEBAR = 'zidorizu.screen.Sidebar';
/** The side menu's panel. */
export const SIDEBAR_ELEMENT = 'SIDEBAR_ELEMENT';
export const MAIN_STACK = 'zidorizu.screen.MainStack';
