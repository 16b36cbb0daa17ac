import type { ReactNode } from 'react';
import { Dimensions } from 'react-native';
import * as ids from '@/navigation/screens';
import { ThemeConstants } from '@/core/theme';
import type { ComponentLayout, Options, RootLayout, StackLayout, TopBarComponent } from '@/navigation';
import type {
  Id,
  RecursionRuleRecord,
  RoleId,
  TaskRecord,
  TeamTokenEntry,
  UserRecord,
} from '@/store/records';

// How each screen is opened. What a screen gets and what its top bar holds is known to the frame, which imports
// all screens; it hands its builders in at start, so that screens can open each other without importing each other.

export type LayoutRecord = ComponentLayout | StackLayout;

/** Who has been added, who has been taken away, and all who are chosen now. */
export interface UserSelection {
  selected: Id[];
  deselected: Id[];
  list: readonly Id[];
}

/** Where the user wants to have something within the team. */
export interface ShareAssociation {
  association: 'discussion' | 'project' | 'task';
  /** of a chat, a project or a task */
  associationId: Id;
}

type Dated = 'due_date' | 'start_date';
/** What a new task begins with. */
export type TaskProps = Omit<Partial<TaskRecord>, Dated> & { [Field in Dated]?: string | number | null };

/** Milliseconds. */
export type DateRange = { start: number; end: number };

type People = readonly (Id | { id?: Id } | null | undefined)[];
type Sheet = { autoOpen?: boolean; onClosed?: () => void; children?: ReactNode; ref?: unknown };
type TaskScreen = {
  /** the task's id or nice id */
  taskId: Id;
  /** "general", "subtasks" or "comments" */
  tab?: string;
  standalone?: boolean;
};

/** What each screen is opened with. */
export type ScreenArguments = {
  [ids.APP_LOADING]: { onEnd: (componentId: string) => void };
  [ids.NO_NETWORK]: object;
  [ids.GENERIC_MODAL]: { children?: ReactNode; title?: string | null };
  [ids.MODAL_DEFAULT]: Sheet & { title?: string };
  [ids.MODAL_DEFAULT_V2]: Sheet & { title?: string; level?: string };
  [ids.LOGIN]: object;
  [ids.SIGNUP]: {
    /** "team" needs an account that is signed in already */
    step?: string;
    standalone?: boolean;
  };
  [ids.TEAM_CHOOSER]: {
    masterToken: string;
    teamTokens: TeamTokenEntry[];
    /** in a modal of its own */
    standalone?: boolean;
  };
  [ids.FORGOT_PASSWORD]: object;
  [ids.DASHBOARD]: object;
  [ids.OVERVIEW]: object;
  [ids.ALL_TASKS]: object;
  [ids.CALENDAR]: object;
  [ids.MY_WORK]: {
    /** "tasks" or "docs" */
    initialModuleId?: string;
  };
  [ids.PERSONAL_TODOS]: object;
  [ids.NOTIFICATIONS]: object;
  [ids.CHAT]: { chatId: Id };
  [ids.CHAT_EDIT]: { chatId?: Id; onComplete?: () => void };
  [ids.PROFILE_SETTINGS]: object;
  [ids.TEAM_SETTINGS]: object;
  [ids.NOTIFICATION_SETTINGS]: object;
  [ids.COMMENTS]: {
    type: 'task' | 'thread' | 'file' | 'doc';
    id: Id;
    users?: readonly UserRecord[];
    docId?: Id;
    title?: string | null;
    inputPlaceholder?: string;
    emptyText?: string;
    showMessage?: boolean;
    botUseUserName?: boolean;
  };
  [ids.PROJECT]: {
    projectId: Id;
    /** what to open in it; nothing: what the user had open last */
    screenProps?: ProjectScreenProps;
    withAnimation?: boolean;
  };
  [ids.PROJECT_MILESTONES]: { projectId: Id };
  [ids.PROJECT_TASKS]: { projectId: Id };
  [ids.PROJECT_DISCUSSION]: { projectId: Id };
  [ids.PROJECT_DOCS]: { projectId: Id };
  [ids.PROJECT_FILES]: { projectId: Id };
  [ids.TASK_SINGLE]: TaskScreen;
  [ids.SUBTASK_SINGLE]: TaskScreen;
  [ids.MILESTONE_SINGLE]: { milestoneId: Id; standalone?: boolean };
  [ids.DOC_SINGLE]: { docId: Id; pageId?: Id; standalone?: boolean };
  [ids.FILE_SINGLE]: { fileId: Id; tab?: string; standalone?: boolean };
  [ids.MILESTONE_EDIT]: {
    milestoneId?: Id;
    projectId?: Id;
    standalone?: boolean;
    isList?: boolean;
    /** gets the id of the form, which the opener closes, and that of the milestone */
    onComplete?: (componentId: string, milestoneId: Id) => void;
  };
  [ids.TASK_GROUP_CREATE]: {
    projectId: Id;
    /** gets the id of the form, which the opener closes */
    onComplete?: (componentId: string) => void;
  };
  [ids.TASK_CREATE]: {
    defaultValues?: TaskProps;
    hiddenFields?: readonly string[];
    withPersonal?: boolean;
    personalOnly?: boolean;
    onComplete?: (task: TaskRecord) => void;
  };
  [ids.TASK_CREATE_SIMPLE]: { projectId: Id; taskGroupId?: Id; onComplete?: () => void };
  [ids.TASK_EDIT]: { taskId: Id; onComplete?: () => void };
  [ids.DOC_CREATE]: {
    projectId?: Id;
    folderId?: Id | null;
    folderStack?: readonly Id[];
    accessType?: string;
    onComplete?: (componentId: string, docId: Id) => void;
  };
  [ids.OWN_TEXT]: { textId: Id; docName: string; text: unknown };
  [ids.FOLDER_CREATE]: {
    projectId?: Id;
    folderId?: Id | null;
    folderStack?: readonly Id[];
    type?: 'doc' | 'file';
  };
  [ids.USER_CARD]: { userId: Id };
  [ids.SHARE_FILE]: { onSuccess?: (target: ShareAssociation) => void; title?: string | null };
  [ids.DATE_RANGE_PICKER]: {
    value?: DateRange;
    onSubmit: (range: DateRange) => void;
    onRemove?: () => void;
  };
  [ids.EMBED_EDIT]: { taskId?: Id; projectId?: Id; embedId?: Id; embedUrl?: string; embedTitle?: string };
  [ids.PROJECT_HOME]: { projectId: Id };
  [ids.CUSTOM_VIEWS_LIST]: {
    projectId: Id;
    projectModules?: unknown;
    onItemPress: (moduleId: string, embedId?: Id | null) => void;
  };
  [ids.TASK_LIST_SELECT]: {
    projectId?: Id | null;
    /** the one to begin with */
    taskGroupId?: Id | null;
    title?: string | null;
    btnText?: string;
    textLabel?: string;
    onSubmit: (choice: { taskGroup: Id; project: Id }) => void;
  };
  [ids.TASK_SELECT]: {
    projectId?: Id | null;
    /** the one to begin with */
    taskId?: Id | null;
    /** tasks that can't be chosen */
    excludedIds?: readonly Id[];
    title?: string | null;
    btnText?: string;
    textLabel?: string;
    onSubmit: (choice: { task: Id; project: Id }) => void;
  };
  [ids.SUBTEAM_EDIT]: { subteamId?: Id; name?: string; selectedUsers?: readonly Id[] };
  [ids.CREATE_PROJECT]: { subteamId?: Id };
  [ids.PROJECT_EDIT]: { projectId?: Id };
  [ids.INVITE_USERS]: {
    isMembers?: boolean;
    users?: readonly UserRecord[];
    emails?: readonly string[];
    selectedUsers?: readonly UserRecord[];
    onUserSelect: (users: UserRecord[], emails: string[], componentId: string) => void;
  };
  [ids.SELECT_USERS]: {
    users?: People;
    selected?: readonly Id[];
    onSubmit: (selection: UserSelection) => void;
    title?: string | null;
  };
  [ids.HIDE_FROM]: {
    hidden?: readonly RoleId[] | null;
    onSubmit: (choice: { hidden: RoleId[] }) => void;
    title?: string | null;
  };
  [ids.RESOURCE_REPEAT_EDITOR]: {
    projectId?: Id | null;
    /** the id of the item's rule; none: it doesn't repeat yet */
    rule?: Id | null;
    onSubmit: (rule: Partial<RecursionRuleRecord>) => void;
    onDisable?: () => void;
    title?: string | null;
  };
  [ids.PROJECT_MODULES_CONFIG]: { projectId: Id; title?: string | null };
  [ids.LABEL_PICKER]: {
    taskId?: Id;
    docId?: Id;
    fileId?: Id;
    assignedLabels?: readonly Id[];
    onAdd?: (labelId: Id) => void;
    onRemove?: (labelId: Id) => void;
    title?: string | null;
  };
  [ids.SEARCH]: object;
  [ids.TEAM_POLICY_RESTRICTED]: { text?: string };
};

/** The module or custom view on which a project opens. */
export type ProjectScreenProps = { module?: string; customViewId?: Id };

type ScreenId = keyof ScreenArguments;

/** What a screen gets as props: `ScreenProps<typeof SELECT_USERS>`. */
export type ScreenProps<S extends ScreenId> = ScreenArguments[S] & { componentId: string };

/** One for each screen; each takes what the screen is opened with. */
export type ScreenLayouts = { [S in ScreenId]: (values: ScreenArguments[S]) => ComponentLayout };

/** The top-bar parts, overlays and panel that are shown from here. */
export type PartLayouts = {
  sidebar: () => ComponentLayout;
  alertsOverlay: () => ComponentLayout;
  projectHeader: (projectId: Id) => TopBarComponent;
};

let screens: Partial<ScreenLayouts> = {};
let parts: Partial<PartLayouts> = {};

/** Called once at start, before anything is shown. */
export function registerLayouts(builders: { screens: Partial<ScreenLayouts>; parts: Partial<PartLayouts> }) {
  ({ screens, parts } = builders);
}

function getPart<Name extends keyof PartLayouts>(name: Name): PartLayouts[Name] {
  const part = parts[name];
  if (!part) throw new Error(`No layout is registered for the part "${name}"`);
  return part as PartLayouts[Name];
}

export const alertsOverlay = () => getPart('alertsOverlay')();
export const projectHeader = (projectId: Id) => getPart('projectHeader')(projectId);

/** A stack of the given screens, the last one on top. */
export function modalStack(layouts: ComponentLayout | ComponentLayout[], options?: Options): StackLayout {
  return { stack: { options, children: Array.isArray(layouts) ? layouts : [layouts] } };
}

type Opener<S extends ScreenId, Layout> = object extends ScreenArguments[S]
  ? (values?: ScreenArguments[S]) => Layout
  : (values: ScreenArguments[S]) => Layout;

/** The screen by itself: to be pushed, made the root of a stack or shown as an overlay. */
function single<S extends ScreenId>(id: S) {
  const open = (values = {} as ScreenArguments[S]) => {
    const build = screens[id];
    if (!build) throw new Error(`No layout is registered for "${id}"`);
    return build(values);
  };
  return open as Opener<S, ComponentLayout>;
}

/** The screen in a stack of its own, for a modal. */
function stacked<S extends ScreenId>(id: S, options?: Options) {
  const open = single(id) as (values?: ScreenArguments[S]) => ComponentLayout;
  return ((values?: ScreenArguments[S]) => modalStack(open(values), options)) as Opener<S, StackLayout>;
}

const FULL_SCREEN: Options = { modalPresentationStyle: 'fullScreen' };

// Roots of the main stack
export const myWork = single(ids.MY_WORK);
export const overview = single(ids.OVERVIEW);
export const allTasks = single(ids.ALL_TASKS);
export const calendar = single(ids.CALENDAR);
export const personalTodos = single(ids.PERSONAL_TODOS);
export const projectTabs = single(ids.PROJECT);

// To be pushed, or wrapped by `modalStack`
export const taskSingle = single(ids.TASK_SINGLE);
export const subtaskSingle = single(ids.SUBTASK_SINGLE);
export const milestoneSingle = single(ids.MILESTONE_SINGLE);
export const docSingle = single(ids.DOC_SINGLE);
export const fileSingle = single(ids.FILE_SINGLE);
export const milestoneEdit = single(ids.MILESTONE_EDIT);
export const projectMilestones = single(ids.PROJECT_MILESTONES);
export const inviteUsers = single(ids.INVITE_USERS);
export const signup = single(ids.SIGNUP);
export const forgotPassword = single(ids.FORGOT_PASSWORD);
export const teamChooser = single(ids.TEAM_CHOOSER);

// Modals
export const notifications = stacked(ids.NOTIFICATIONS, FULL_SCREEN);
export const chat = stacked(ids.CHAT, FULL_SCREEN);
export const search = stacked(ids.SEARCH, FULL_SCREEN);
export const teamPolicyRestricted = stacked(ids.TEAM_POLICY_RESTRICTED, {
  ...FULL_SCREEN,
  topBar: { visible: false },
});
export const chatEdit = stacked(ids.CHAT_EDIT);
export const profileSettings = stacked(ids.PROFILE_SETTINGS);
export const teamSettings = stacked(ids.TEAM_SETTINGS);
export const notificationSettings = stacked(ids.NOTIFICATION_SETTINGS);
export const comments = stacked(ids.COMMENTS);
export const subteamEdit = stacked(ids.SUBTEAM_EDIT);
export const createProject = stacked(ids.CREATE_PROJECT);
export const projectEdit = stacked(ids.PROJECT_EDIT);
export const taskGroupCreate = stacked(ids.TASK_GROUP_CREATE);
export const taskCreate = stacked(ids.TASK_CREATE);
export const taskCreateSimple = stacked(ids.TASK_CREATE_SIMPLE);
export const taskEdit = stacked(ids.TASK_EDIT);
export const docCreate = stacked(ids.DOC_CREATE);
export const ownText = stacked(ids.OWN_TEXT);
export const taskListSelect = stacked(ids.TASK_LIST_SELECT);
export const taskSelect = stacked(ids.TASK_SELECT);
export const shareFile = stacked(ids.SHARE_FILE);
export const selectUsers = stacked(ids.SELECT_USERS);
export const hideFrom = stacked(ids.HIDE_FROM);
export const resourceRepeatEditor = stacked(ids.RESOURCE_REPEAT_EDITOR);
export const projectModulesConfig = stacked(ids.PROJECT_MODULES_CONFIG);
export const labelPicker = stacked(ids.LABEL_PICKER);
export const genericModal = stacked(ids.GENERIC_MODAL);

// Overlays
export const appLoading = single(ids.APP_LOADING);
export const noNetwork = single(ids.NO_NETWORK);
export const modalDefault = single(ids.MODAL_DEFAULT);
export const modalDefaultV2 = single(ids.MODAL_DEFAULT_V2);
export const userCard = single(ids.USER_CARD);
export const dateRangePicker = single(ids.DATE_RANGE_PICKER);
export const embedEdit = single(ids.EMBED_EDIT);
export const folderCreate = single(ids.FOLDER_CREATE);
export const projectHome = single(ids.PROJECT_HOME);
export const customViewsList = single(ids.CUSTOM_VIEWS_LIST);

const login = single(ids.LOGIN);

/** The root of somebody who isn't signed in. */
export const auth = (): RootLayout => ({ root: modalStack(login()) });

/** The root of a signed-in member: My Work, with the side menu beside it. */
export const main = (): RootLayout => ({
  root: {
    sideMenu: {
      id: ids.SIDEBAR,
      left: getPart('sidebar')(),
      center: {
        stack: { id: ids.MAIN_STACK, options: { topBar: { visible: false } }, children: [myWork()] },
      },
      options: {
        sideMenu: {
          left: { width: ThemeConstants.base().sidebarWidth, height: Dimensions.get('window').height },
          openGestureMode: 'bezel',
        },
      },
    },
  },
});
