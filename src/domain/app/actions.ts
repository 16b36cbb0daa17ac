import { dispatchPromise, store } from '@/store';
import type { Id } from '@/store/records';

// What the app itself is doing. The store has changed when these return.

const change = (type: string, payload: object | null): void => void store.dispatch({ type, payload });

export const setDrawerVisible = (drawerVisible: boolean) => change('SET_DRAWER_VISIBLE', { drawerVisible });

/** The project whose screen is open. */
export const setCurrentProject = (projectId: Id | null) => change('SET_CURRENT_PROJECT', { projectId });

/** The portfolio that the dashboard shows, or "all". */
export const setDashboardSubteam = (subteamId: Id | null) => change('SET_DASHBOARD_SUBTEAM', { subteamId });

export const setHasTeamAccess = (hasTeamAccess: boolean) => change('SET_HAS_TEAM_ACCESS', { hasTeamAccess });

/** Of a long job such as a download, 0 to 1. */
export const setGlobalProgress = (progress: number, title?: string) =>
  change('SET_GLOBAL_PROGRESS', { progress, title });

export const setSocketErrorState = (hasError: boolean) => change('SET_SOCKET_ERROR_STATE', { hasError });

// No screen of the phone shows this modal; screens open each other through the navigation.
export const showModal = (modalType: string, modalProps?: object) =>
  change('SHOW_MODAL', { modalType, modalProps });
export const hideModal = () => change('HIDE_MODAL', null);

/** Opens the details of a user, which the device remembers. */
export const activateUserDetailed = (
  userId: Id,
  type = 'flyout',
  tab?: string,
  extraData?: unknown,
): Promise<void> =>
  dispatchPromise({ type: 'USER_DETAILED_ACTIVATE_REQUESTED', payload: { userId, type, tab, extraData } });
