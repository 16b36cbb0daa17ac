import { useRef, useState } from 'react';
import type { MenuController } from './menu';

/**
 * For a menu whose entries take time to read: it comes with the first tap, not with the screen.
 *
 *   {menu.isThere && <TaskSelect provideController={menu.provideController} />}
 */
export function useLateMenu() {
  const controller = useRef<MenuController>(null);
  const [isThere, setThere] = useState(false);
  return {
    isThere,
    show: () => (controller.current ? controller.current.show() : setThere(true)),
    provideController(provided: MenuController | null) {
      controller.current = provided;
      if (provided) provided.show();
      else setThere(false); // or it would open by itself where it comes back
    },
  };
}
