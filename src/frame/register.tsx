import type { ComponentType } from 'react';
import { host, type Options } from '@/navigation';
import { AppRoot } from './app_root';
import { showFailedScreen, withErrorProvider } from './error_boundary';

// Store, theme and whatever else all components need stand once around the view that draws them. Here each gets
// what is its own: an error boundary.

/** Gives a component when it is first shown, so that a start runs no more code than it needs. */
export type Load = () => ComponentType<any> & { options?: Options };

/** A screen; one that fails says so and offers another try. */
export const basicComponent = (load: Load, id: string) =>
  host.register(id, () => withErrorProvider(load(), showFailedScreen), load);

/** A part of a top bar, or an overlay; one that fails is left out. */
export const storeComponent = (load: Load, id: string) =>
  host.register(id, () => withErrorProvider(load()), load);

/** The panel of the side menu, around which the team runs for as long as the panel is there. */
export const rootComponent = (load: Load, id: string) =>
  host.register(id, () => {
    const Panel = withErrorProvider(load(), showFailedScreen);
    return withErrorProvider((props) => (
      <AppRoot>
        <Panel {...props} />
      </AppRoot>
    ));
  });
