import { useMemo, useRef } from 'react';
import {
  notificationSettings,
  notifications,
  profileSettings,
  search,
  teamSettings,
} from '@/navigation/layouts';
import { logError } from '@/core/log';
import {
  changeProject,
  navigateToAllTasks,
  navigateToCalendar,
  navigateToDashboard,
  navigateToMyTasks,
  navigateToPersonalTodos,
  navigateToProject,
  showModal,
  toggleSidebar,
} from '@/navigation/openers';
import { delay } from '@/core/utils';
import { setDrawerVisible } from '@/domain/app/actions';
import { openPathname } from '@/domain/path_navigator';
import { getCurrentProjectId } from '@/store/accessors';
import type { Id } from '@/store/records';

/** Gives what a row does when it is tapped. */
export type NavigateToPath = (path: string) => () => void;

const inModal = (makeLayout: (props: object) => Parameters<typeof showModal>[0]) => () => {
  toggleSidebar(false);
  showModal(makeLayout({}));
};

const AREAS: Record<string, () => unknown> = {
  dashboard: navigateToDashboard,
  'my-tasks': () => navigateToMyTasks(),
  'all-tasks': navigateToAllTasks,
  calendar: navigateToCalendar,
  'personal-todos': navigateToPersonalTodos,
  'settings/profile': inModal(profileSettings),
  'settings/team': inModal(teamSettings),
  'settings/notifications': inModal(notificationSettings),
  activity: inModal(notifications),
  search: inModal(search),
};

/** Where the side menu leads. Taps count only when no move that it has started is still under way. */
export function useSidebarMoves() {
  const moves = useRef(0);

  return useMemo(() => {
    const move = async (work: () => unknown) => {
      moves.current += 1;
      try {
        await work();
        await delay(0);
      } catch (error) {
        logError('navigation', error);
      } finally {
        moves.current -= 1;
      }
    };
    const moveOnTap = (work: () => unknown) => void (moves.current || move(work));

    const closeDrawer = () =>
      move(async () => {
        setDrawerVisible(false);
        await toggleSidebar(false);
      });

    const openProject = (projectId: Id) => {
      const currentId = getCurrentProjectId();
      // A new project has no id until the service has made it. It opens by itself then.
      if (moves.current || !projectId) return;
      if (projectId === currentId) closeDrawer();
      // The screen that is there takes the new project.
      else if (currentId) changeProject(projectId);
      else move(() => navigateToProject(projectId, undefined, false));
    };

    const navigateToPath: NavigateToPath = (path) => () => moveOnTap(() => AREAS[path]?.());
    /** The same for a path of the web app. What opens as a modal leaves the menu open by itself. */
    const openPath: NavigateToPath = (path) => () =>
      moveOnTap(() => {
        toggleSidebar(false);
        return openPathname(path);
      });
    return { navigateToPath, openPath, openProject, closeDrawer };
  }, []);
}
