import {
  createContext,
  createElement,
  memo,
  Suspense,
  useContext,
  useMemo,
  useSyncExternalStore,
} from 'react';
import { useCell } from '@/core/utils/cell';
import { host } from './host';
import { mergeOptions } from './options';
import { isInSight, type Shown } from './tree';
import type { Options, Props } from './types';

/** Everything that a registered component gets; one whose code is still loading draws nothing yet. */
export function RegisteredComponent({ name, props }: { name: string; props: Props }) {
  const component = host.getComponent(name);
  return component ? <Suspense fallback={null}>{createElement(component, props)}</Suspense> : null;
}

/** The id of the screen, overlay or part that a component stands in. */
export const ShownIdContext = createContext<string | undefined>(undefined);

/** Whether the user can see the screen that asks. Covered screens stay as they are, and go on drawing. */
export function useIsInSight(): boolean {
  const id = useContext(ShownIdContext);
  return useSyncExternalStore(host.tree.subscribe, () => !id || isInSight(host.tree.get(), id));
}

/** A shown component with its current properties. It draws again for those only, not when it comes to rest. */
export const ShownComponent = memo(
  function ShownComponent({ shown }: { shown: Shown }) {
    const props = useCell(shown.props);
    return (
      <ShownIdContext value={shown.id}>
        <RegisteredComponent name={shown.name} props={{ ...props, componentId: shown.id }} />
      </ShownIdContext>
    );
  },
  (before, after) => before.shown.key === after.shown.key,
);

export function useOptions(shown: Shown): Options {
  const defaults = useCell(host.defaultOptions);
  const own = useCell(shown.options);
  return useMemo(() => mergeOptions(defaults, own), [defaults, own]);
}
