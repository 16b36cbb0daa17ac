import { useEffect, useEffectEvent } from 'react';
import { host } from '@/navigation';

/**
 * Answers the system's Back while that component is on top; `handler` returns true when it has dealt with it.
 * An overlay that catches touches needs one: without it, Back does nothing there.
 */
export function useOnBack(componentId: string | undefined, handler: () => boolean) {
  const answer = useEffectEvent(handler);
  useEffect(() => (componentId ? host.onBack(componentId, () => answer()) : undefined), [componentId]);
}
