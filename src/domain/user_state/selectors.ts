import { NO_ITEMS } from '@/domain/list_selector';
import type { Id, UserStateRecord } from '@/store/records';

// The user's own arrangement of the app. Until it is fetched, and for whatever the user never set, there are
// defaults: no list, no positions, no flag.

type MaybeState = UserStateRecord | null | undefined;

const NO_POSITIONS: Readonly<Record<Id, number>> = Object.freeze({});

const getVisibleChats = (state: MaybeState): readonly Id[] => state?.team_chats?.visible ?? NO_ITEMS;
const getCollapsedSubteams = (state: MaybeState): readonly Id[] => state?.subteams?.collapsed ?? NO_ITEMS;
const getProjectsOrder = (state: MaybeState) => state?.projects_order ?? NO_POSITIONS;
const getSubteamsOrder = (state: MaybeState) => state?.subteams_order ?? NO_POSITIONS;
const getSubteamIsAutoOrder = (state: MaybeState, id: Id) => !!state?.subteams_config?.[id]?.auto_order;
const getSubteamIsOrderWithNotifications = (state: MaybeState, id: Id) =>
  !!state?.subteams_config?.[id]?.enable_notifications_order;
const getTimeReportSelectedProjects = (state: MaybeState): readonly Id[] =>
  state?.time_report?.selected_projects ?? NO_ITEMS;
const getTimeReportRange = (state: MaybeState) => state?.time_report?.range;

export const makeGetVisibleChats = () => getVisibleChats;
export const makeGetCollapsedSubteams = () => getCollapsedSubteams;
export const makeGetProjectsOrder = () => getProjectsOrder;
export const makeGetSubteamsOrder = () => getSubteamsOrder;
export const makeGetSubteamIsAutoOrder = () => getSubteamIsAutoOrder;
export const makeGetSubteamIsOrderWithNotifications = () => getSubteamIsOrderWithNotifications;
export const makeGetTimeReportSelectedProjects = () => getTimeReportSelectedProjects;
export const makeGetTimeReportRange = () => getTimeReportRange;
