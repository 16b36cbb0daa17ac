import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { inviteProjectUsers } from './projects';
import { connectAuth } from '@/domain/session/leave';
import { login, saveAuth } from '@/domain/session/session';
import { config } from '@/core/config';
import { dispatchPromise, fetchResources, startWorkers, store } from '@/store';

import { addDemo } from '../../service/demo';
import { createHandler } from '../../service/http';
import { World } from '../../service/world';
import { root } from '@/frame/root_worker';

// The local service without its event socket, which can't run where a page's tests do.
const world = new World();
const service = createServer(createHandler({ world, dropSockets() {} }));

beforeAll(async () => {
  addDemo(world, {});
  await new Promise<void>((resolve) => service.listen(0, resolve));
  const { port } = service.address() as AddressInfo;
  Object.assign(config, { HOST: `http://localhost:${port}` });
  startWorkers(root);
  connectAuth({ clearQueryCache() {}, removePushRegistration: async () => {} });
});

afterAll(() => {
  service.closeAllConnections();
  service.close();
});

it('signs in, loads the team and moves a task', async () => {
  const { masterToken, teamTokens } = await login({ email: 'demo@zidorizu.test', password: 'demo' });
  const { token, team } = teamTokens[0]!;
  await saveAuth({ masterToken, teamToken: token, teamUrl: team.url });
  await dispatchPromise({ type: 'TEAM_FETCH_REQUESTED' });
  await dispatchPromise({ type: 'CURRENT_USER_FETCH_REQUESTED', payload: {} });
  await fetchResources('PROJECTS_FETCH_REQUESTED');
  expect(store.getState().teams.items).toMatchObject([{ url: team.url, is_current: true }]);

  const [{ id: projectId }] = store.getState().projects.items as [{ id: string }];
  await fetchResources('TASK_GROUPS_FETCH_REQUESTED', { projectId });
  await fetchResources('TASKS_FETCH_REQUESTED', { projectId });
  const { tasks, taskGroups } = store.getState();
  const task = tasks.items.find(({ task_group }) => task_group)!;
  const target = taskGroups.items.find(({ id }) => id !== task.task_group)!;
  const moveProps = { type: 'task_group', id: target.id, order: 0 };
  await dispatchPromise({ type: 'TASK_MOVE_REQUESTED', payload: { taskId: task.id, moveProps } });
  await dispatchPromise({ type: 'TASK_FETCH_REQUESTED', payload: { taskId: task.id } });
  expect(store.getState().tasks.items.find(({ id }) => id === task.id)?.task_group).toBe(target.id);
});

it('invites newcomers as the user who chose them, though another workspace is open by then', async () => {
  const session = { masterToken: 'account', teamToken: 'former', teamUrl: 'acme' };
  await saveAuth(session);
  const send = jest.spyOn(XMLHttpRequest.prototype, 'setRequestHeader');
  const invited = inviteProjectUsers('p1', [{ email: 'a@b.c' }, { email: 'd@e.f', isNew: true }]);
  void saveAuth({ ...session, teamToken: 'next', teamUrl: 'globex' });
  await invited.catch(() => undefined);
  const tokens = send.mock.calls.flatMap(([name, value]) => (name === 'Authorization' ? value : []));
  expect(tokens).toEqual(['Bearer former', 'Bearer former']);
});
