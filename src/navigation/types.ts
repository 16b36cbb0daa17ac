// The host of screens: every screen, top-bar component and overlay is registered under a text id and shown
// by handing the host a layout record. Nothing else in the app imports a navigation library.

import type { ComponentType } from 'react';

export type Props = Record<string, unknown>;
export type Color = string | { light: string; dark: string };
export type TopBarComponent = { id: string; component: { name: string; passProps?: Props } };
/** With an icon, `text` is only what a screen reader says. */
export type TopBarButton = { id: string; text?: string; icon?: 'close'; color?: Color };
export type Move = 'push' | 'pop' | 'setStackRoot' | 'showModal' | 'dismissModal';
export type Options = {
  layout?: { componentBackgroundColor?: Color };
  topBar?: {
    visible?: boolean;
    background?: { color?: Color };
    title?: { text?: string; color?: Color } | TopBarComponent;
    leftButtons?: (TopBarButton | TopBarComponent)[];
    rightButtons?: (TopBarButton | TopBarComponent)[];
    backButton?: { visible?: boolean; showTitle?: boolean; color?: Color };
    searchBar?: { visible?: boolean; focus?: boolean; placeholder?: string };
  };
  /** `visible` opens or closes the side menu, also when a screen brings it along. The panel is as high as the window. */
  sideMenu?: { left?: { visible?: boolean; width?: number; height?: number }; openGestureMode?: 'bezel' };
  /** Overlays have neither a top bar nor, unless they name one themselves, a background. */
  overlay?: { interceptTouchOutside?: boolean; handleKeyboardEvents?: boolean };
  modalPresentationStyle?: 'fullScreen';
  animations?: Partial<Record<Move, { enabled: boolean }>>;
};

export type ComponentLayout = {
  component: { id?: string; name: string; passProps?: Props; options?: Options };
};
export type StackLayout = { stack: { id?: string; options?: Options; children: ComponentLayout[] } }; // last child on top
export type SideMenuLayout = {
  sideMenu: { id?: string; left: ComponentLayout; center: StackLayout; options?: Options };
};
export type RootLayout = { root: StackLayout | SideMenuLayout };

export type NavigationEvents = {
  launched: Record<string, never>; // the host's view is mounted
  didAppear: { componentId: string; componentName: string };
  didDisappear: { componentId: string; componentName: string };
  buttonPressed: { componentId: string; buttonId: string };
  searchChanged: { componentId: string; text: string };
  modalDismissed: { componentId: string }; // the id that showModal gave
};

export interface NavigationHost {
  /** `bare` is asked only for the component's static options */
  register(name: string, wrapped: () => ComponentType<any>, bare?: () => { options?: Options }): void;
  setDefaultOptions(options: Options): void;
  setRoot(layout: RootLayout): Promise<void>;
  // An id below may name a stack or any component in it. Promises give the id of what was shown or taken away.
  setStackRoot(id: string, layout: ComponentLayout): Promise<string>;
  push(id: string, layout: ComponentLayout): Promise<string>;
  pop(id: string): Promise<string>;
  popToRoot(id: string): Promise<void>;
  showModal(layout: StackLayout | ComponentLayout): Promise<string>;
  dismissModal(id: string, animated?: boolean): Promise<string>;
  /** All that are there or still coming, the oldest first, each with the name of its first screen. */
  getModals(): { id: string; name?: string }[];
  showOverlay(layout: ComponentLayout): Promise<string>;
  /** For one that closes with an animation: what it covers can take the focus at once, and touches once it is gone. */
  leaveOverlay(id: string): void;
  dismissOverlay(id: string): Promise<void>;
  dismissAllOverlays(): Promise<void>;
  /** Asks all that stands above the screens and catches touches to close, as Back would. */
  closeSheets(): void;
  mergeOptions(id: string, options: Options): void;
  updateProps(id: string, props: Props): Promise<void>;
  /** Whether that component is on top: the top screen, an overlay, or the panel of the open side menu. */
  isShown(id: string): boolean;
  on<E extends keyof NavigationEvents>(event: E, listener: (e: NavigationEvents[E]) => void): () => void;
  /** asked while that component is on top, newest first; true means handled */
  onBack(componentId: string, handler: () => boolean): () => void;
}
