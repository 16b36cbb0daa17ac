/* eslint-disable @typescript-eslint/no-require-imports -- only `require` runs a module later and yet at once */
import { rootComponent, storeComponent, type Load } from '../register';

// What a part gets stands in `src/navigation/parts.ts`.

/** By name. */
export const parts: Record<string, Load> = {
  Sidebar: () => require('@/home/sidebar').Sidebar,
  ThemedLogo: () => require('@/auth/product_logo').ProductLogo,
  DashboardHeader: () => require('./dashboard_header').DashboardHeader,
  DashboardHeaderButton: () => require('./dashboard_buttons').DashboardHeaderButton,
  DashboardCreateProject: () => require('./dashboard_buttons').DashboardCreateProject,
  MilestonesCreateMilestone: () => require('./create_buttons').MilestonesCreateMilestone,
  MilestonesAutoToggle: () => require('./create_buttons').MilestonesAutoToggle,
  TasksCreateButton: () => require('./tasks_create_button').TasksCreateButton,
  MyTasksCreateTask: () => require('./create_buttons').MyTasksCreateTask,
  TasksHeaderButton: () => require('./tasks_header_button').TasksHeaderButton,
  DiscussionPinnedButton: () => require('@/shared/discussion/pinned_button').DiscussionPinnedButton,
  MeetingButton: () => require('@/shared/discussion/meeting_button').MeetingButton,
  DocsHeaderButton: () => require('@/docs_files/docs_header_button').DocsHeaderButton,
  FilesHeaderButton: () => require('@/docs_files/files_header_button').FilesHeaderButton,
  ChatUtils: () => require('@/chat/chat_utils').ChatUtils,
  MilestoneUtils: () => require('./milestone_utils').MilestoneUtils,
  DocUtils: () => require('@/docs_files/doc/doc_utils').DocUtils,
  FileUtils: () => require('@/docs_files/file/file_utils').FileUtils,
  TaskUtils: () => require('./task_utils').TaskUtils,
  FavoriteToggle: () => require('@/projects/favorite_toggle').FavoriteToggle,
  TimeTrackingElement: () => require('@/scheduling/time_tracking_element').TimeTrackingElement,
  AlertsOverlay: () => require('../alerts_overlay').AlertsOverlay,
  TaskHeader: () => require('./task_header').TaskHeader,
  TaskCompleteButton: () => require('./task_header').TaskCompleteButton,
  ChatTitle: () => require('@/chat/chat_title').ChatTitle,
  MilestoneName: () => require('@/shared/names/milestone_name').MilestoneName,
  DocHeader: () => require('./doc_header').DocHeader,
  FileName: () => require('@/domain/names').FileName,
  ProjectHeader: () => require('./project_header').ProjectHeader,
};

/** Called once at start, before anything is shown. */
export function registerParts(): void {
  for (const [name, load] of Object.entries(parts)) {
    const register = name === 'Sidebar' ? rootComponent : storeComponent;
    register(load, `zidorizu.parts.${name}`);
  }
}
