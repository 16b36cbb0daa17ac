/*
 * Reduces actions to the state kept beside the record lists: the user's place in the app, settings
 * and progress, who is typing, the message being edited, the open conversations and the background
 * jobs. The reducers hold no shared state, but several handle the same action: a team change
 * clears the place and the typing lists and ends `changingTeam`, and the current project is
 * recorded by both `appMobile` and `appProps`. An action that a reducer doesn't handle gives back
 * the same object, so a comparison by reference shows that nothing changed. The initial objects
 * are returned as they are on a reset and must not be mutated.
 */
import type { BackgroundTaskRecord, Id } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface AppMobileState {
  drawerVisible: boolean;
  currentProjectId: Id | null;
  /** a portfolio, or "all" */
  dashboardSubteam: Id | 'all' | null;
  hasTeamAccess: boolean;
  /** the first lists of the team could not be loaded */
  hasLoadFailed?: boolean;
}

const initialAppMobile: AppMobileState = {
  drawerVisible: false,
  currentProjectId: null,
  dashboardSubteam: null,
  hasTeamAccess: false,
};

/** Where the user is in the app. */
export const appMobile = (state = initialAppMobile, { type, payload }: Action): AppMobileState => {
  switch (type) {
    case 'SET_DRAWER_VISIBLE':
      return { ...state, drawerVisible: payload.drawerVisible };
    case 'SET_CURRENT_PROJECT':
      return { ...state, currentProjectId: payload.projectId };
    case 'SET_DASHBOARD_SUBTEAM':
      return { ...state, dashboardSubteam: payload.subteamId };
    case 'TEAM_LOAD_CHANGED':
      return { ...state, hasLoadFailed: payload.hasFailed };
    case 'SET_HAS_TEAM_ACCESS':
      return { ...state, hasTeamAccess: payload.hasTeamAccess };
    case 'TEAM_CHANGE':
    case 'RESET_STORE':
      // Starting from the initial values closes the drawer, clears the project and the subteam and
      // drops `hasLoadFailed`, which has no initial value. Only `hasTeamAccess` is carried over;
      // it takes a logout to reset that too.
      return { ...initialAppMobile, hasTeamAccess: state.hasTeamAccess };
    case 'LOGOUT':
      return initialAppMobile;
    default:
      return state;
  }
};

export interface AppPropsState {
  activeUserDetailed: Id | null;
  /**
   * Keeps its last value when an activation names no type, so it is never emptied by one.
   */
  userDetailedType: string;
  userDetailedTab?: string;
  userDetailedExtraData: unknown;
  theme: string | null;
  passedTours: string[];
  skippedHelp: string[];
  /** of a long job such as a download, 0 to 1 */
  progress: number;
  progressTitle?: string;
  /**
   * True from BEFORE_TEAM_CHANGE until TEAM_CHANGE, so the two have to come in that order.
   */
  changingTeam: boolean;
  socketError: boolean;
  currentProject: Id | null;
}

const initialAppProps: AppPropsState = {
  activeUserDetailed: null,
  userDetailedType: 'panel',
  userDetailedExtraData: null,
  theme: null,
  passedTours: [],
  skippedHelp: [],
  progress: 0,
  changingTeam: false,
  socketError: false,
  currentProject: null,
};

export const appProps = (state = initialAppProps, { type, payload }: Action): AppPropsState => {
  switch (type) {
    case 'AUTH_DETAILS_SET_REQUESTED':
      // Without a master token the theme goes back to null, while the rest of the state stays.
      return payload.masterToken ? state : { ...state, theme: null };
    case 'APP_PROPS_FETCH_SUCCEEDED':
      // The fetched props are laid over the state key by key: what they leave out keeps its value.
      return payload.props ? { ...state, ...payload.props } : state;
    case 'CURRENT_USER_FETCH_SUCCEEDED': {
      const { user } = payload;
      // An answer without a user must not wipe the theme, the tours and the help already stored.
      // With a user, whatever is missing there becomes null or an empty list instead of keeping
      // its old value.
      if (!user) return state;
      return {
        ...state,
        theme: user.theme || null,
        passedTours: user.passed_tours || [],
        skippedHelp: user.skipped_help || [],
      };
    }
    case 'USER_DETAILED_ACTIVATE_REQUESTED':
      // Type and tab fall back to those of the previous activation, but the extra data doesn't:
      // left out of the payload, it becomes undefined, so data meant for one user never shows up
      // with the next.
      return {
        ...state,
        activeUserDetailed: payload.userId,
        userDetailedType: payload.type || state.userDetailedType,
        userDetailedTab: payload.tab || state.userDetailedTab,
        userDetailedExtraData: payload.extraData,
      };
    case 'SET_GLOBAL_PROGRESS':
      // Both are replaced together, so a report without a title also removes the earlier title.
      return { ...state, progress: payload.progress, progressTitle: payload.title };
    case 'BEFORE_TEAM_CHANGE':
      return { ...state, changingTeam: true };
    case 'TEAM_CHANGE':
      return { ...state, changingTeam: false };
    case 'SET_SOCKET_ERROR_STATE':
      return { ...state, socketError: payload.hasError };
    case 'SET_CURRENT_PROJECT':
      return { ...state, currentProject: payload.projectId };
    case 'LOGOUT':
      return initialAppProps;
    default:
      return state;
  }
};

export interface UserActionsState {
  /** who is typing where, by the chat, thread, task, … */
  typing: Record<Id, Id[]>;
}

const initialUserActions: UserActionsState = { typing: {} };

export const userActions = (state = initialUserActions, { type, payload }: Action): UserActionsState => {
  switch (type) {
    case 'USER_ACTION_TYPING_START': {
      const { discussionId, userId } = payload;
      const typing = state.typing[discussionId] ?? [];
      // A repeated start must not list the user twice, and returning the same state spares whoever
      // compares by reference.
      if (typing.includes(userId)) return state;
      return { typing: { ...state.typing, [discussionId]: [...typing, userId] } };
    }
    case 'USER_ACTION_TYPING_END': {
      const { discussionId, userId } = payload;
      const typing = state.typing[discussionId];
      // Covers both a discussion nobody has typed in and a user who isn't listed there. When the
      // last one stops, the key stays with an empty list: `{ c1: ['u1'] }` becomes `{ c1: [] }`.
      if (!typing?.includes(userId)) return state;
      return { typing: { ...state.typing, [discussionId]: typing.filter((id) => id !== userId) } };
    }
    case 'USER_ACTION_TYPING_RESET':
    case 'TEAM_CHANGE':
      return initialUserActions;
    default:
      return state;
  }
};

export interface ChatMobileState {
  /** the text of the message being edited */
  inputValue: string;
  /** null while the composer writes a new message */
  editingMessageId: Id | null;
}

const initialChatMobile: ChatMobileState = { inputValue: '', editingMessageId: null };

export const chatMobile = (state = initialChatMobile, { type, payload }: Action): ChatMobileState => {
  switch (type) {
    case 'CHAT_MOBILE_EDIT_MESSAGE':
      // Text and id are set together and cleared together, so the text always belongs to the
      // message named beside it.
      return { inputValue: payload.text, editingMessageId: payload.messageId };
    case 'CHAT_MOBILE_STOP_EDIT_MESSAGE':
    case 'LOGOUT':
      return initialChatMobile;
    default:
      return state;
  }
};

export interface TeamChatState {
  /** a conversation's id, for some followed by "/" and more */
  activeConversations: string[];
  newConversationActive: boolean;
  newConversationInvitees: unknown[];
  /**
   * Decides whether several conversations can be active: when it is false, activating one replaces
   * all others.
   */
  widget: boolean;
  widgetOpen: boolean;
}

const initialTeamChat: TeamChatState = {
  activeConversations: [],
  newConversationActive: false,
  newConversationInvitees: [],
  widget: true,
  widgetOpen: false,
};

/**
 * Compares only the part before the first "/", so the id "c1" removes both "c1" and "c1/t2". The
 * id passed in must itself have no "/" part, or nothing would match.
 */
const withoutConversation = (conversations: string[], id: Id) =>
  conversations.filter((conversation) => conversation.split('/')[0] !== id);

const closeConversation = (state: TeamChatState, id: Id): TeamChatState => {
  const activeConversations = withoutConversation(state.activeConversations, id);
  // Filtering gives a new array even if nothing was removed, so the lengths tell whether there is
  // a change; if not, the state keeps its reference.
  return activeConversations.length === state.activeConversations.length
    ? state
    : { ...state, activeConversations };
};

export const teamChat = (state = initialTeamChat, { type, payload }: Action): TeamChatState => {
  switch (type) {
    case 'TEAMCHAT_CONFIG_FETCH_SUCCEEDED':
      return payload.config ? { ...state, ...payload.config } : state;
    case 'TEAMCHAT_WIDGET_ENABLE_REQUESTED':
      return { ...state, widget: true };
    case 'TEAMCHAT_ACTIVATE_CONVERSATION_REQUESTED': {
      // One conversation is listed once at most, whatever follows its "/". With the widget,
      // activating "c2/t9" turns ["c1", "c2/t5"] into ["c1", "c2/t9"]; without it, only ["c2/t9"]
      // remains. The newest is always last.
      const others = state.widget
        ? withoutConversation(state.activeConversations, payload.conversationId.split('/')[0])
        : [];
      return { ...state, activeConversations: [...others, payload.conversationId] };
    }
    case 'DISCUSSION_LEAVE_REQUESTED':
    case 'DISCUSSION_KICK_SOCKET':
    case 'DISCUSSION_REMOVE_SUCCEEDED':
    case 'DISCUSSION_REMOVE_SOCKET':
      return closeConversation(state, payload.discussionId);
    case 'DISCUSSION_LEAVE_SOCKET': // "self": it was the current user who left
      return payload.self ? closeConversation(state, payload.discussionId) : state;
    case 'LOGOUT':
      return initialTeamChat;
    default:
      return state;
  }
};

export interface BackgroundTasksState {
  tasks: (BackgroundTaskRecord & { completed?: boolean })[];
}

const initialBackgroundTasks: BackgroundTasksState = { tasks: [] };

/** Jobs that the service works on. They stay listed until the user signs out. */
export const backgroundTasks = (
  state = initialBackgroundTasks,
  { type, payload }: Action,
): BackgroundTasksState => {
  // Swaps the listed task that has the payload's id and returns the very same state if there is
  // none. The payload is read only when this is called, so actions without a task can pass
  // through.
  const replace = (change: (task: BackgroundTaskRecord) => BackgroundTaskRecord) =>
    state.tasks.some(({ id }) => id === payload.task.id)
      ? { tasks: state.tasks.map((task) => (task.id === payload.task.id ? change(task) : task)) }
      : state;

  switch (type) {
    case 'BACKGROUND_TASK_START_SOCKET':
      return { tasks: [...state.tasks, payload.task] };
    case 'BACKGROUND_TASK_PROGRESS_SOCKET': {
      const replaced = replace(() => payload.task);
      // A swap always builds a new object, so getting the same state back means that the task is
      // unknown, as when its start was missed; it is then listed from its progress.
      return replaced === state ? { tasks: [...state.tasks, payload.task] } : replaced;
    }
    case 'BACKGROUND_TASK_ERROR_SOCKET':
      // Marks the stored task and keeps its other fields, whereas a finish takes the task from the
      // payload. Neither adds a task that isn't listed.
      return replace((task) => ({ ...task, error: true }));
    case 'BACKGROUND_TASK_FINISH_SOCKET':
      return replace(() => ({ ...payload.task, completed: true }));
    case 'LOGOUT':
      return initialBackgroundTasks;
    default:
      return state;
  }
};
