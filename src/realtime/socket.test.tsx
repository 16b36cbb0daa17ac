/** @jest-environment-options {"customExportConditions": ["node"]} */
import { render, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';

import { root } from '@/frame/root_worker';
import { connectAuth } from '@/domain/session/leave';
import { login, saveAuth } from '@/domain/session/session';
import { config } from '@/core/config';
import { AjaxService } from '@/core/request';
import { delay } from '@/core/utils';
import { dispatchPromise, startWorkers, store } from '@/store';
import { getTask } from '@/domain/accessors';

import { startService } from '../../service';
import { MainSocket } from './socket';

// The connection comes back sooner than for a user, but not before the test has changed things.
jest.mock('socket.io-client', () => {
  const { io } = jest.requireActual('socket.io-client');
  return { io: (host: string, options: object) => io(host, { ...options, reconnectionDelay: 400 }) };
});

const TASK = 't_photos_demo';
let service: Awaited<ReturnType<typeof startService>>;
/** Another member of the team, on another device. */
let ana: (method: string, url: string, data?: unknown) => Promise<any>;

beforeAll(async () => {
  jest.spyOn(console, 'log').mockImplementation();
  service = await startService({ port: 0 });
  Object.assign(config, { HOST: service.address });
  startWorkers(root);
  connectAuth({ clearQueryCache() {}, removePushRegistration: async () => {} });
  const other = await login({ email: 'ana@zidorizu.test', password: 'demo' });
  const { token } = other.teamTokens.find(({ team }: any) => team.url === 'tidewater')!;
  ana = async (method, url, data) => (await AjaxService({ method, url, data }, false, token)).data;

  const own = await login({ email: 'demo@zidorizu.test', password: 'demo' });
  const { team, token: teamToken } = own.teamTokens.find(({ team }: any) => team.url === 'tidewater')!;
  await saveAuth({ masterToken: own.masterToken, teamToken, teamUrl: team.url });
  await dispatchPromise({ type: 'TEAM_FETCH_REQUESTED' });
  await dispatchPromise({ type: 'CURRENT_USER_FETCH_REQUESTED', payload: {} });
  await dispatchPromise({ type: 'TASK_FETCH_REQUESTED', payload: { taskId: TASK } });
});

afterAll(() => service.close());

it('applies each change once, whether it came before, during or after a break', async () => {
  const { unmount } = render(
    <Provider store={store}>
      <MainSocket host={service.address} />
    </Provider>,
  );
  const comment = (text: string) => ana('post', 'messages', { task_id: TASK, text });
  const catchesUp = async () => {
    const { comments, total_subtasks, completed_subtasks, name } = await ana('get', `tasks/${TASK}`);
    const task = { comments, total_subtasks, completed_subtasks, name };
    await waitFor(() => expect(getTask(TASK)).toMatchObject(task));
    return task;
  };

  await waitFor(() => expect(store.getState().users.items).toMatchObject([{ online: true }]));
  const before = getTask(TASK)!;
  await comment('before');
  await catchesUp();

  await ana('post', 'test/drop-sockets');
  const subtask = await ana('post', 'tasks', { name: 'Ask Priya', task_id: TASK });
  for (const completed of [true, false, true]) {
    await ana('post', `tasks/${subtask.id}/complete`, { completed });
  }
  for (let count = 0; count < 20; count += 1) {
    await comment(`${count}`);
    await ana('put', `tasks/${TASK}`, { name: `Choose ${count} photos` });
    await delay(100);
  }
  expect(await catchesUp()).toMatchObject({
    comments: before.comments! + 21,
    total_subtasks: before.total_subtasks! + 1,
    completed_subtasks: before.completed_subtasks! + 1,
  });
  unmount();
});
