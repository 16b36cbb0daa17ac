/* eslint-disable @typescript-eslint/no-require-imports -- only `require` runs a module later and yet at once */
import { noPart } from '../placeholder';
import { storeComponent, type Load } from '../register';

// To put in a part that has been built, replace `noPart` with the function that loads it:
//   ChatTitle: () => require('./chat_title').ChatTitle,
// What the part gets stands in `part.ts`.

/** By name. */
export const parts: Record<string, Load> = {
  Sidebar: noPart,
  ThemedLogo: noPart,
  DashboardHeader: noPart,
  DashboardHeaderButton: noPart,
  DashboardCreateProject: noPart,
  MilestonesCreateMilestone: noPart,
  MilestonesAutoToggle: noPart,
  TasksCreateButton: noPart,
  MyTasksCreateTask: noPart,
  TasksHeaderButton: noPart,
  DiscussionPinnedButton: noPart,
  MeetingButton: noPart,
  DocsHeaderButton: noPart,
  FilesHeaderButton: noPart,
  ChatUtils: noPart,
  MilestoneUtils: noPart,
  DocUtils: noPart,
  FileUtils: noPart,
  TaskUtils: noPart,
  FavoriteToggle: noPart,
  TimeTrackingElement: noPart,
  AlertsOverlay: noPart,
  TaskHeader: noPart,
  TaskCompleteButton: noPart,
  ChatTitle: noPart,
  MilestoneName: noPart,
  DocHeader: noPart,
  FileName: noPart,
  ProjectHeader: noPart,
};

/** Called once at start, before anything is shown. */
export function registerParts(): void {
  for (const [name, load] of Object.entries(parts)) storeComponent(load, `zidorizu.parts.${name}`);
}
