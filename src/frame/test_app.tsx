import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { act, cleanup, render } from '@testing-library/react';
import { root } from './root_worker';
import { App } from '@/app';
import { setHasTeamAccess } from '@/domain/app/actions';
import { connectAuth } from '@/domain/session/leave';
import { saveAuth } from '@/domain/session/session';
import { config } from '@/core/config';
import { delay } from '@/core/utils';
import { registerLayouts } from '@/navigation/layouts';
import { fetchProjects } from '@/domain/projects/actions';
import { fetchRoles } from '@/domain/roles/actions';
import { fetchTeam } from '@/domain/teams/actions';
import { fetchCurrentUser, fetchUsers } from '@/domain/users/actions';
import { host, setMotion, type ComponentLayout, type StackLayout } from '@/navigation';
import { clearQueryCache } from '@/cache/client';
import { removePushRegistration } from '@/realtime/push';
import { createHub } from '@/realtime/events/hub';
import { socketListeners } from '@/realtime/events/listeners';
import { startWorkers, store } from '@/store';
import { addDemo } from '../../service/demo';
import { createHandler } from '../../service/http';
import { World, type Team } from '../../service/world';
import { screenLayouts } from './screen_layouts';
import { registerScreens } from './screens';
import * as parts from '@/navigation/parts';
import { registerParts } from './top_bar/registrations';

// For tests: the whole app on one screen, as a member of the demo team sees it. The service runs beside it in memory.

let answer: ReturnType<typeof createHandler>;
let unanswered = 0;
let breaks: { call: string; hasArrived: boolean }[] = [];
const held = new Map<string, Promise<void>>();
const service = createServer(async (request, response) => {
  unanswered += 1;
  response.on('close', () => (unanswered -= 1));
  const name = `${request.method} ${request.url?.split('?')[0]}`;
  await held.get(name);
  const broken = breaks.find(({ call }) => call === name);
  if (broken) {
    breaks = breaks.filter((one) => one !== broken);
    if (!broken.hasArrived) return void response.destroy();
    response.end = () => response.destroy();
  }
  return answer(request, response);
});

/** The connection breaks during the next such call ("POST /tasks"): on its way, or when only the answer is missing. */
export const breakConnection = (call: string, hasArrived: boolean) => void breaks.push({ call, hasArrived });

/** Calls like "DELETE /tasks/t_launch_demo" wait on their way until `work` is done. */
export async function whileHeld(call: string, work: () => Promise<unknown>): Promise<void> {
  let release = () => {};
  held.set(call, new Promise((resolve) => (release = resolve)));
  try {
    await work();
  } finally {
    held.delete(call);
    release();
  }
}

const hub = createHub(socketListeners);

// Lists draw only what the window has room for, and jsdom measures none.
Object.defineProperty(document.documentElement, 'clientWidth', { value: 390 });
Object.defineProperty(document.documentElement, 'clientHeight', { value: 844 });
window.dispatchEvent(new Event('resize'));

beforeAll(async () => {
  await new Promise<void>((resolve) => service.listen(0, resolve));
  Object.assign(config, { HOST: `http://localhost:${(service.address() as AddressInfo).port}` });
  setMotion(false);
  registerScreens();
  registerParts();
  registerLayouts({ screens: screenLayouts, parts });
  connectAuth({ clearQueryCache, removePushRegistration });
  startWorkers(root);
});

afterAll(async () => {
  while (unanswered) await delay(10); // otherwise it fails, and is reported when no test listens any more
  service.closeAllConnections();
  service.close();
});

/** Opens a screen or a modal. What comes back is what the service holds: change it before, with `prepare`, or look at it after. */
export async function openAs(
  memberId: string,
  layout: () => ComponentLayout | StackLayout,
  prepare?: (team: Team) => unknown,
): Promise<{ world: World; team: Team }> {
  cleanup();
  // What the last screen still asks for must not end up in the store of this one.
  do await delay(100);
  while (unanswered);
  clearQueryCache();
  // As when somebody signs out: projects outlast the first of them, and so does what the last service has told.
  for (const type of ['RESET_STORE', 'TEAM_CHANGE']) store.dispatch({ type });
  setHasTeamAccess(true);

  const world = new World();
  addDemo(world, {});
  answer = createHandler({ world, dropSockets() {} });
  const team = world.teams.get('team_tidewater')!;
  const me = team.members.get(memberId)!;
  const account = world.accounts.get(me.user_id)!;
  world.send = (to, frame) => {
    if (to.includes(me.id)) act(() => void hub.emit(frame));
  };
  await prepare?.(team);

  const masterToken = world.accountToken(account);
  await saveAuth(
    { masterToken, teamToken: world.teamToken(account, team, me), teamUrl: team.record.url },
    true,
  );
  await Promise.all([fetchTeam(), fetchCurrentUser(), fetchRoles(), fetchUsers(), fetchProjects(false)]);
  const shown = layout();
  await host.setRoot({ root: 'stack' in shown ? shown : { stack: { children: [shown] } } });
  await act(async () => void render(<App />));
  return { world, team };
}
