import { useEffect, useEffectEvent } from 'react';
import { host } from '@/navigation';

/** Calls `onPress` when that plain button in the screen's own top bar is pressed, such as "dismiss". */
export function useTopBarButton(componentId: string | undefined, buttonId: string, onPress: () => void) {
  const press = useEffectEvent(onPress);
  useEffect(
    () =>
      host.on('buttonPressed', (event) => {
        if (event.componentId === componentId && event.buttonId === buttonId) press();
      }),
    [componentId, buttonId],
  );
}
