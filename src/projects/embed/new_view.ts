import { store } from '@/store';
import type { Id } from '@/store/records';

const LONGEST_WAIT_MS = 5_000;

const hasTab = (projectId: Id, embedId: Id) =>
  !!store
    .getState()
    .projects.items.find(({ id }) => id === projectId)
    ?.project_modules?.some(({ embed_id }) => embed_id === embedId);

/** The service tells of a new view's tab by itself. Opened before that, the project would show its first tab. */
export function waitForTab(projectId: Id, embedId: Id): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      unsubscribe();
      resolve();
    };
    const look = () => hasTab(projectId, embedId) && end();
    const timer = setTimeout(end, LONGEST_WAIT_MS);
    const unsubscribe = store.subscribe(look);
    look();
  });
}
