import { isAndroid } from '@/core/config';
import { createProject } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { SIDEBAR_ELEMENT } from '@/navigation/screens';
import { getHeaderTextStyle, MOST_TOP_BAR_GROWTH } from '@/core/theme';
import type { ComponentLayout, Props, TopBarComponent } from '@/navigation';
import type { Id } from '@/store/records';

// What top bars hold beside plain texts and buttons: components, registered in `registrations.ts`. Each function
// here gives what a screen's options take as a title or as a button. A part also gets `screenId`, the component id
// of its screen.

const getPartId = (name: string) => `zidorizu.parts.${name}`;

function part(name: string, passProps?: Props): TopBarComponent {
  const id = getPartId(name);
  return { id, component: { name: id, passProps } };
}

const getTitleProps = () => ({
  textStyle: getHeaderTextStyle(),
  numberOfLines: isAndroid ? 1 : 2,
  maxFontSizeMultiplier: MOST_TOP_BAR_GROWTH,
});

type ProjectPart = { projectId: Id };
type FolderPart = { projectId?: Id; folderId?: Id | null; folderStack?: readonly Id[] };
type DocPart = { docId: Id; pageId?: Id; onPageChange?: (pageId: Id) => void };

// Titles
export const themedLogo = () => part('ThemedLogo');
export const dashboardHeader = () => part('DashboardHeader', { textStyle: getHeaderTextStyle() });
export const taskHeader = (id: Id) => part('TaskHeader', { id, ...getTitleProps() });
export const chatTitle = ({ chatId }: { chatId: Id }) => part('ChatTitle', { chatId, header: true });
export const milestoneName = (id: Id) =>
  part('MilestoneName', { id, wrap: true, role: 'heading', ...getTitleProps() });
export const docHeader = ({ docId, pageId, onPageChange }: DocPart) =>
  part('DocHeader', { docId, pageId, onPageChange, textStyle: getHeaderTextStyle() });
export const fileName = (id: Id) => part('FileName', { id, wrap: true, role: 'heading', ...getTitleProps() });
export const projectHeader = (id: Id) => part('ProjectHeader', { id, wrap: true, ...getTitleProps() });

// Buttons and menus
/** Opens the side menu. */
export const dashboardHeaderButton = () => part('DashboardHeaderButton');
export const dashboardCreateProject = ({ subteamId }: { subteamId?: Id } = {}) =>
  part('DashboardCreateProject', { onPress: () => showModal(createProject({ subteamId })) });
export const milestonesCreateMilestone = ({ projectId }: ProjectPart) =>
  part('MilestonesCreateMilestone', { projectId });
export const milestonesAutoToggle = () => part('MilestonesAutoToggle', { onPress: () => {} });
export const tasksCreateButton = ({ projectId }: ProjectPart) => part('TasksCreateButton', { projectId });
export const myTasksCreateTask = () => part('MyTasksCreateTask');
export const tasksHeaderButton = (
  props: ProjectPart & { tasksCompletedVisible?: boolean; tasksArchivedVisible?: boolean; onPress?: unknown },
) => part('TasksHeaderButton', props);
export const discussionPinnedButton = (props: ProjectPart & { discussionId: Id }) =>
  part('DiscussionPinnedButton', props);
export const meetingButton = (props: {
  projectId?: Id;
  chatId?: Id;
  fromProject?: boolean;
  topic?: string;
  zoomJoinUrl?: string | null;
  webexJoinUrl?: string | null;
}) => part('MeetingButton', props);
export const docsHeaderButton = (props: FolderPart) => part('DocsHeaderButton', props);
export const filesHeaderButton = (props: FolderPart) => part('FilesHeaderButton', props);
export const chatUtils = ({ chatId }: { chatId: Id }) => part('ChatUtils', { chatId });
export const milestoneUtils = (props: { milestoneId: Id; standalone?: boolean }) =>
  part('MilestoneUtils', props);
export const docUtils = (props: DocPart) => part('DocUtils', props);
export const fileUtils = ({ fileId }: { fileId: Id }) => part('FileUtils', { fileId });
/** `taskSingleComponentId`: the screen that the menu closes when its task is gone. */
export const taskUtils = (props: { taskId: Id; standalone?: boolean; taskSingleComponentId: string }) =>
  part('TaskUtils', props);
export const taskCompleteButton = (id: Id) => part('TaskCompleteButton', { id });
/** Without a `type` the star is for the project itself. */
export const favoriteToggle = (props: {
  type?: string;
  projectId?: Id;
  resourceId?: Id;
  customName?: string;
}) => part('FavoriteToggle', props);

// Shown elsewhere than in a top bar
export const timeTrackingElement = () => part('TimeTrackingElement');
export const alertsOverlay = () => part('AlertsOverlay');
/** The panel of the side menu. */
export const sidebar = (): ComponentLayout => ({
  component: { id: SIDEBAR_ELEMENT, name: getPartId('Sidebar') },
});
