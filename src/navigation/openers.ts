import { Keyboard } from 'react-native';
import {
  allTasks,
  calendar,
  myWork,
  overview,
  personalTodos,
  projectHeader,
  projectTabs,
  type LayoutRecord,
  type ProjectScreenProps,
} from '@/navigation/layouts';
import { debugLog } from '@/core/log';
import { MAIN_STACK, PROJECT, SIDEBAR, SIDEBAR_ELEMENT } from '@/navigation/screens';
import { host, type ComponentLayout, type Options, type Props, type RootLayout } from '@/navigation';
import type { Id } from '@/store/records';

// How screens move: they hand a layout to one of these. Moves whose failure nobody can answer return nothing.

const BACKGROUND_COLORS = { light: '#fff', dark: '#131415' };
export const TEXT_SELECTED_COLORS = { light: '#1d1d1d', dark: '#fff' };

const dismissedOverlays = new Set<string>();

const ignoreFailure = (error: unknown) => debugLog('navigation', error);

/** The look of every screen that doesn't say otherwise. */
export function updateColors(): void {
  host.setDefaultOptions({
    layout: { componentBackgroundColor: BACKGROUND_COLORS },
    topBar: {
      background: { color: BACKGROUND_COLORS },
      // as the close button of modals; the brand's green is too pale on white to be found
      backButton: { color: TEXT_SELECTED_COLORS },
      title: { color: TEXT_SELECTED_COLORS },
    },
  });
}

/** The top bar of a modal: a button that closes it, with that id. */
export function modalTopBar({ dismissId = 'dismiss' }: { dismissId?: string | number } = {}) {
  return {
    visible: true,
    leftButtons: [{ id: String(dismissId), text: 'Close', icon: 'close', color: TEXT_SELECTED_COLORS }],
  } satisfies Options['topBar'];
}

/** Puts the screen on the stack that holds that component. */
export const push = (componentId: string, layout: ComponentLayout) => host.push(componentId, layout);

/** Closes the screen; settles once it has gone. */
export const pop = (componentId: string) => host.pop(componentId).catch(ignoreFailure);

/** Back to the main stack's first screen. */
export function popToRoot(): void {
  host.popToRoot(MAIN_STACK).catch(ignoreFailure);
}

export function showModal(layout: LayoutRecord): void {
  host.showModal(layout).catch(ignoreFailure);
}

/** Closes the modal that holds that component; one that is gone already counts as closed. */
export const dismissModal = (componentId: string, noAnimation?: boolean) =>
  host.dismissModal(componentId, !noAnimation).catch(() => undefined);

export async function dismissAllModals(noAnimation?: boolean): Promise<void> {
  await Promise.all(host.getModals().map(({ id }) => dismissModal(id, noAnimation)));
}

/** Closes the modals that began with one of these screens; what the user does in others stays. */
export async function dismissModalsOf(screens: readonly string[]): Promise<void> {
  const modals = host.getModals().filter(({ name }) => name && screens.includes(name));
  await Promise.all(modals.map(({ id }) => dismissModal(id)));
}

/** Shows the layout above everything; gives the overlay's id. */
export const showOverlay = (layout: ComponentLayout) => host.showOverlay(layout);

/** Closes that overlay; to say so twice does no harm. */
export function dismissOverlay(componentId: string): void {
  if (dismissedOverlays.has(componentId)) return;
  dismissedOverlays.add(componentId);
  host.dismissOverlay(componentId).catch(ignoreFailure);
}

/** Closes the overlay of toasts as well: nothing but a new start brings it back. */
export function dismissAllOverlays(): void {
  host.dismissAllOverlays().catch(ignoreFailure);
}

export const mergeOptions = (componentId: string, options: Options) =>
  host.mergeOptions(componentId, options);

export function updateProps(componentId: string, props: Props): void {
  host.updateProps(componentId, props).catch(ignoreFailure);
}

export function setRoot(layout: RootLayout): void {
  host.setRoot(layout).catch(ignoreFailure);
  Keyboard.dismiss();
}

const setMainScreen = (layout: ComponentLayout) => host.setStackRoot(MAIN_STACK, layout);

export const navigateToDashboard = () => setMainScreen(overview());
/** "docs" opens the user's notes in place of the tasks. */
export const navigateToMyTasks = (initialModuleId?: 'tasks' | 'docs') =>
  setMainScreen(myWork({ initialModuleId }));
export const navigateToAllTasks = () => setMainScreen(allTasks());
export const navigateToCalendar = () => setMainScreen(calendar());
export const navigateToPersonalTodos = () => setMainScreen(personalTodos());
export const navigateToProject = (projectId: Id, screenProps?: ProjectScreenProps, withAnimation?: boolean) =>
  setMainScreen(projectTabs({ projectId, screenProps, withAnimation }));

/** Switches the project screen that is shown to another project, without building a new one. */
export function changeProject(
  projectId: Id,
  screenProps?: ProjectScreenProps,
  withAnimation?: boolean,
): void {
  host.updateProps(PROJECT, { projectId, screenProps, withAnimation }).then(
    () =>
      host.mergeOptions(PROJECT, {
        topBar: { title: projectHeader(projectId) },
        sideMenu: { left: { visible: false } },
      }),
    ignoreFailure,
  );
}

/** Opens or closes the side menu; resolves when it has moved, at once when there was nothing to move. */
export async function toggleSidebar(visible: boolean): Promise<void> {
  Keyboard.dismiss();
  host.mergeOptions(SIDEBAR, { sideMenu: { left: { visible } } });
  // The host settles its calls in order, so this empty one ends after the panel's move, even if that was undone.
  await host.updateProps(SIDEBAR_ELEMENT, {}).catch(ignoreFailure);
}
