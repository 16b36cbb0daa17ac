import { useEffect, useEffectEvent } from 'react';

/** Takes a component's controller: a holder with a `current` slot, or a function. */
export type ProvideController<Controller> =
  { current: Controller | null } | ((controller: Controller | null) => void);

function provide<Controller>(to: ProvideController<Controller> | undefined, controller: Controller | null) {
  if (typeof to === 'function') to(controller);
  else if (to) to.current = controller;
}

/** Hands the controller to the owner once the component is there, and null when it goes away. */
export function useController<Controller>(
  provideController: ProvideController<Controller> | undefined,
  controller: Controller,
) {
  const hand = useEffectEvent((there: boolean) => provide(provideController, there ? controller : null));
  useEffect(() => {
    hand(true);
    return () => hand(false);
  }, []);
}
