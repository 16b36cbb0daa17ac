import { act, cleanup } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService, RequestError } from '@/core/request';
import { delay } from '@/core/utils';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import QueryProvider, { clearQueryCache } from '@/cache/client';
import { startWorkers, store } from '@/store';
import type { TaskRecord } from '@/store/records';
import { renderInHost } from '@/ui/test_host';

// For tests: a member's app with the real store and workers, and a service that knows the tasks of one project. Each
// test file mocks `AjaxService` itself.

type Refusal = { status: number; message: string };

const service = jest.mocked(AjaxService);
const project = {
  id: 'p1',
  name: 'Shop',
  owner: 'me',
  members: ['ana'],
  project_modules: [{ module_id: 'task', disabled: false }],
};

export const alerts: string[] = [];
/** What has been written to the service: "put tasks/t1" with its body. */
export const writes: [string, unknown][] = [];
/** What the service answers to every write and fetch of a task, in place of doing it. */
export const team: { refusal?: Refusal } = {};

startWorkers(root);
subscribeToAlerts(({ text }) => alerts.push(text));

/** Until the screens have heard of what has changed: the store tells of it in bursts. */
export const settle = () => act(() => delay(120));

export function tell(type: string, payload: object) {
  store.dispatch({ type, payload });
  return settle();
}

export async function drawTeam(role: string, tasks: TaskRecord[], element: ReactNode, refusal?: Refusal) {
  jest.spyOn(console, 'warn').mockImplementation(); // failures are logged
  alerts.length = 0;
  writes.length = 0;
  team.refusal = refusal;
  clearQueryCache();
  service.mockImplementation(async ({ method, url, data }: any) => {
    const isTask = url.startsWith('tasks/');
    if (method !== 'get') writes.push([`${method} ${url}`, data]);
    if (team.refusal && (isTask || method !== 'get')) {
      throw new RequestError('refused', { status: team.refusal.status, response: team.refusal });
    }
    const known = tasks.find(({ id, nice_id }) => [id, nice_id].includes(url.slice('tasks/'.length)));
    return { data: isTask ? { ...known, ...data } : { items: [], tasks: [], hasMore: false } };
  });

  cleanup();
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({
    type: 'CURRENT_USER_FETCH_SUCCEEDED',
    payload: { user: { id: 'me', role, name: 'Mara' } },
  });
  store.dispatch({ type: 'PROJECTS_FETCH_SUCCEEDED', payload: { projects: [project] } });
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { tasks } });
  await renderInHost(
    <Provider store={store}>
      <QueryProvider>
        <RolesAndPermissionsProvider>{element}</RolesAndPermissionsProvider>
      </QueryProvider>
    </Provider>,
  );
  await settle();
}
