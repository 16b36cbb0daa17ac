import { isAndroid } from '@/core/config';
import type { ScreenArguments, ScreenLayouts } from '@/navigation/layouts';
import { modalTopBar } from '@/navigation/openers';
import * as ids from '@/navigation/screens';
import type { ComponentLayout, Options, Props, TopBarButton, TopBarComponent } from '@/navigation';
import type { Id } from '@/store/records';
import * as parts from '@/navigation/parts';

// What each screen gets, and its top bar. Screens are opened through `src/navigation/layouts.ts`.

type Bar = NonNullable<Options['topBar']>;

const screen = (name: string, passProps: object, options: Options, id?: string): ComponentLayout => ({
  component: { id, name, passProps: passProps as Props, options },
});

const MENU_CLOSED: Options = { sideMenu: { left: { visible: false } } };
const UPDATE_BUTTON: TopBarButton = { id: 'update', text: 'Update' };

/** A title of null leaves the bar without one. */
const text = (title: string | null) => ({ title: { text: title ?? undefined } });

/** With a button that closes the modal, beside what `bar` brings. */
const modal = (title: string | null, bar?: Bar): Options => ({
  topBar: { ...modalTopBar(), ...text(title), ...bar },
});

/** The first screen of the main stack: it takes the place of the one before at once. */
const mainScreen = (title: string | TopBarComponent, ...rightButtons: TopBarComponent[]): Options => ({
  ...MENU_CLOSED,
  animations: { push: { enabled: false }, setStackRoot: { enabled: false } },
  topBar: {
    visible: true,
    ...(typeof title === 'string' ? text(title) : { title }),
    leftButtons: [parts.dashboardHeaderButton()],
    rightButtons,
  },
});

/** Pushed onto a stack, where it has a back button, or in a modal of its own, which it can close. */
const pushedOrModal = (standalone: boolean | undefined, bar: Bar, dismissId?: string): Options => ({
  topBar: { ...(standalone && modalTopBar({ dismissId })), visible: true, ...bar },
});

/** Drawn over whatever is there; it takes the touches beside its own content too. */
const SHEET: Options = {
  overlay: { interceptTouchOutside: true, handleKeyboardEvents: true },
  layout: { componentBackgroundColor: 'transparent' },
};

/** A modal that always has the same title. */
const modalScreen = (name: string, title: string) => (props: object) => screen(name, props, modal(title));

/** A modal whose opener may name it. */
const namedModal = (name: string, defaultTitle: string) => (props: { title?: string | null }) =>
  screen(name, props, modal(props.title === undefined ? defaultTitle : props.title));

/** A module of a project by itself; inside the project's screen it is a tab. */
const projectModule = (name: string) => (props: { projectId: Id }) => {
  const title = parts.projectHeader(props.projectId);
  return screen(name, props, {
    topBar: { visible: true, title, leftButtons: [parts.dashboardHeaderButton()] },
  });
};

/** The page of a portfolio's projects, or of all. */
const projectsPage = (name: string) => () =>
  screen(name, {}, mainScreen(parts.dashboardHeader(), parts.dashboardCreateProject()));

const sheet = (name: string) => (props: object) => screen(name, props, SHEET);

/** Several can be open at once, so each has an id of its own, by which its menu closes it. */
function task(name: string, { taskId, tab, standalone }: ScreenArguments[typeof ids.TASK_SINGLE]) {
  const dismissId = String(Date.now());
  const componentId = name + dismissId;
  const rightButtons = [parts.taskUtils({ taskId, standalone, taskSingleComponentId: componentId })];
  if (name === ids.SUBTASK_SINGLE && isAndroid) rightButtons.push(parts.taskCompleteButton(taskId));
  const bar = { title: parts.taskHeader(taskId), rightButtons };
  const options = pushedOrModal(standalone, bar, dismissId);
  return screen(name, { taskId, tab, standalone, dismissId }, options, componentId);
}

export const screenLayouts: ScreenLayouts = {
  // Frames and notices
  [ids.APP_LOADING]: (props) => screen(ids.APP_LOADING, props, { topBar: { visible: false } }),
  [ids.NO_NETWORK]: () => screen(ids.NO_NETWORK, {}, {}),
  [ids.GENERIC_MODAL]: ({ children, title = 'Modal' }) =>
    screen(ids.GENERIC_MODAL, { children }, { ...modal(title), ...MENU_CLOSED }),
  [ids.MODAL_DEFAULT]: ({ ref, ...props }) =>
    screen(ids.MODAL_DEFAULT, { ...props, customRef: ref }, { ...SHEET, ...MENU_CLOSED }),
  [ids.MODAL_DEFAULT_V2]: ({ ref, ...props }) =>
    screen(ids.MODAL_DEFAULT_V2, { ...props, customRef: ref }, SHEET),

  // Signing in
  [ids.LOGIN]: () => screen(ids.LOGIN, {}, { topBar: { visible: false, ...text('Login') } }),
  [ids.SIGNUP]: (props) => {
    const bar = { title: parts.themedLogo(), backButton: { showTitle: false } };
    return screen(ids.SIGNUP, props, pushedOrModal(props.standalone, bar));
  },
  [ids.TEAM_CHOOSER]: (props) => screen(ids.TEAM_CHOOSER, props, { topBar: { visible: false } }),
  [ids.FORGOT_PASSWORD]: () => screen(ids.FORGOT_PASSWORD, {}, { topBar: { visible: true } }),
  [ids.TEAM_POLICY_RESTRICTED]: (props) =>
    screen(ids.TEAM_POLICY_RESTRICTED, props, { topBar: { visible: false }, ...MENU_CLOSED }),

  // Home
  [ids.DASHBOARD]: projectsPage(ids.DASHBOARD),
  [ids.OVERVIEW]: projectsPage(ids.OVERVIEW),
  [ids.MY_WORK]: (props) => screen(ids.MY_WORK, props, mainScreen('My Work')),
  [ids.PERSONAL_TODOS]: () =>
    screen(ids.PERSONAL_TODOS, {}, mainScreen('Personal Todos', parts.myTasksCreateTask())),
  [ids.NOTIFICATIONS]: () => screen(ids.NOTIFICATIONS, {}, { ...modal('Notifications'), ...MENU_CLOSED }),
  [ids.SEARCH]: () => screen(ids.SEARCH, {}, { ...modal('Search'), ...MENU_CLOSED }),
  [ids.PROFILE_SETTINGS]: () => {
    const options = modal('Profile Settings', { rightButtons: [UPDATE_BUTTON] });
    return screen(ids.PROFILE_SETTINGS, {}, { ...options, ...MENU_CLOSED });
  },
  [ids.TEAM_SETTINGS]: () => {
    const options = modal('Workspace Settings', { rightButtons: [UPDATE_BUTTON] });
    return screen(ids.TEAM_SETTINGS, {}, { ...options, ...MENU_CLOSED });
  },
  [ids.NOTIFICATION_SETTINGS]: () =>
    screen(ids.NOTIFICATION_SETTINGS, {}, { ...modal('Notification Settings'), ...MENU_CLOSED }),

  // Task boards and lists
  [ids.ALL_TASKS]: () => screen(ids.ALL_TASKS, {}, mainScreen('All Tasks')),

  // Tasks
  [ids.TASK_SINGLE]: (props) => task(ids.TASK_SINGLE, props),
  [ids.SUBTASK_SINGLE]: (props) => task(ids.SUBTASK_SINGLE, props),
  [ids.TASK_CREATE]: modalScreen(ids.TASK_CREATE, 'Add a New Task'),
  [ids.TASK_CREATE_SIMPLE]: modalScreen(ids.TASK_CREATE_SIMPLE, 'Add a New Task'),
  [ids.TASK_EDIT]: modalScreen(ids.TASK_EDIT, 'Update Task'),
  [ids.TASK_SELECT]: namedModal(ids.TASK_SELECT, 'Select Task'),
  [ids.TASK_LIST_SELECT]: namedModal(ids.TASK_LIST_SELECT, 'Select Status'),
  [ids.TASK_GROUP_CREATE]: modalScreen(ids.TASK_GROUP_CREATE, 'Add a New Status'),
  [ids.DATE_RANGE_PICKER]: sheet(ids.DATE_RANGE_PICKER),
  [ids.LABEL_PICKER]: namedModal(ids.LABEL_PICKER, 'Manage Task Tags'),

  // Projects, milestones, portfolios and people
  [ids.PROJECT]: ({ projectId, screenProps, withAnimation = true }) => {
    const options: Options = {
      ...MENU_CLOSED,
      animations: { setStackRoot: { enabled: withAnimation } },
      topBar: {
        visible: true,
        title: parts.projectHeader(projectId),
        leftButtons: [parts.dashboardHeaderButton()],
        rightButtons: [parts.favoriteToggle({ projectId })],
      },
    };
    return screen(ids.PROJECT, { projectId, screenProps }, options, ids.PROJECT);
  },
  [ids.PROJECT_HOME]: sheet(ids.PROJECT_HOME),
  [ids.PROJECT_MILESTONES]: ({ projectId }) =>
    screen(
      ids.PROJECT_MILESTONES,
      { projectId, active: true },
      { topBar: { visible: true, title: parts.projectHeader(projectId), backButton: { showTitle: false } } },
    ),
  [ids.PROJECT_TASKS]: projectModule(ids.PROJECT_TASKS),
  [ids.PROJECT_DISCUSSION]: projectModule(ids.PROJECT_DISCUSSION),
  [ids.PROJECT_DOCS]: projectModule(ids.PROJECT_DOCS),
  [ids.PROJECT_FILES]: projectModule(ids.PROJECT_FILES),
  [ids.PROJECT_EDIT]: modalScreen(ids.PROJECT_EDIT, 'Edit Project'),
  [ids.PROJECT_MODULES_CONFIG]: namedModal(ids.PROJECT_MODULES_CONFIG, 'Project Modules'),
  [ids.CREATE_PROJECT]: modalScreen(ids.CREATE_PROJECT, 'Create Project'),
  [ids.CUSTOM_VIEWS_LIST]: sheet(ids.CUSTOM_VIEWS_LIST),
  [ids.EMBED_EDIT]: sheet(ids.EMBED_EDIT),
  [ids.MILESTONE_SINGLE]: ({ milestoneId, standalone }) => {
    const bar = {
      title: parts.milestoneName(milestoneId),
      rightButtons: [parts.milestoneUtils({ milestoneId, standalone })],
    };
    return screen(ids.MILESTONE_SINGLE, { milestoneId, standalone }, pushedOrModal(standalone, bar));
  },
  [ids.MILESTONE_EDIT]: (props) => {
    const { milestoneId, isList, standalone } = props;
    const title = `${milestoneId ? 'Edit' : 'Create'} ${isList ? 'List' : 'Milestone'}`;
    return screen(ids.MILESTONE_EDIT, props, pushedOrModal(standalone, text(title)));
  },
  [ids.SUBTEAM_EDIT]: (props) =>
    screen(ids.SUBTEAM_EDIT, props, modal(props.subteamId ? 'Edit Portfolio' : 'Create Portfolio')),
  [ids.INVITE_USERS]: (props) =>
    screen(ids.INVITE_USERS, props, { topBar: { visible: true, ...text('Invite Users') } }),
  [ids.SELECT_USERS]: namedModal(ids.SELECT_USERS, 'Select Users'),
  [ids.HIDE_FROM]: namedModal(ids.HIDE_FROM, 'Hide From'),
  [ids.USER_CARD]: sheet(ids.USER_CARD),

  // Chats and comments
  [ids.CHAT]: ({ chatId }) => {
    const bar = {
      title: parts.chatTitle({ chatId }),
      rightButtons: [parts.chatUtils({ chatId }), parts.meetingButton({ chatId })],
    };
    return screen(ids.CHAT, { chatId }, { topBar: { ...modalTopBar(), ...bar }, ...MENU_CLOSED });
  },
  [ids.CHAT_EDIT]: (props) =>
    screen(ids.CHAT_EDIT, props, modal(props.chatId ? 'Update Group Chat' : 'New Group Chat')),
  [ids.COMMENTS]: namedModal(ids.COMMENTS, 'Comments'),

  // Docs and files
  [ids.DOC_SINGLE]: (props) => {
    const { docId, standalone } = props;
    const bar = { title: parts.docHeader({ docId }), rightButtons: [parts.docUtils({ docId })] };
    return screen(ids.DOC_SINGLE, props, pushedOrModal(standalone, bar));
  },
  [ids.DOC_CREATE]: modalScreen(ids.DOC_CREATE, 'Add a New Doc'),
  [ids.OWN_TEXT]: modalScreen(ids.OWN_TEXT, 'Your Unsaved Text'),
  [ids.FOLDER_CREATE]: sheet(ids.FOLDER_CREATE),
  [ids.FILE_SINGLE]: (props) => {
    const { fileId, standalone } = props;
    const bar = { title: parts.fileName(fileId), rightButtons: [parts.fileUtils({ fileId })] };
    return screen(ids.FILE_SINGLE, props, pushedOrModal(standalone, bar));
  },
  [ids.SHARE_FILE]: namedModal(ids.SHARE_FILE, 'Share in'),

  // Time
  [ids.CALENDAR]: () => screen(ids.CALENDAR, {}, mainScreen('Calendar')),
  [ids.RESOURCE_REPEAT_EDITOR]: namedModal(ids.RESOURCE_REPEAT_EDITOR, 'Repeat'),
};
