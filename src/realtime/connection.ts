import { io, type Socket } from 'socket.io-client';

import { getDeviceId, getTokenParam } from '@/core/device';
import { alreadyTold } from '@/core/errors';
import { logError } from '@/core/log';
import { remoteLog } from '@/core/service_calls';
import { fillLists } from '@/core/utils';
import { setSocketErrorState } from '@/domain/app/actions';
import { fetchProjects } from '@/domain/projects/actions';
import { fetchRoles } from '@/domain/roles/actions';
import { fetchSubteams } from '@/domain/subteams/actions';
import { fetchTasksViews } from '@/domain/tasks_views/actions';
import { fetchSubscriptions, fetchUsers } from '@/domain/users/actions';
import { getEntryMs, store } from '@/store';
import { getCurrentTeam, getCurrentUserId } from '@/store/accessors';
import type { Id, SocketEventFrame } from '@/store/records';

import { queryClient } from '@/cache/client';
import { createFrameOrder, OVERLAP_MS } from './events/frame_order';
import { createHub } from './events/hub';
import { socketListeners } from './events/listeners';
import { restoreMissedEvents } from './missed_events';

const TICK_MS = 30_000;
const TICK_MARGIN_MS = 2000;
const ANSWER_MS = 10_000;
/** Screens that close with the connection still tell that they leave their room. */
const FAREWELL_MS = 200;

export interface SocketTarget {
  host: string;
  teamToken: string;
}

/** What everybody needs at any time, whatever is on screen. */
const FIRST_LISTS: (() => Promise<unknown>)[] = [
  () => fetchProjects(false),
  () => fetchProjects(true),
  () => fetchSubteams(),
  () => fetchUsers(),
  () => fetchRoles(),
  () => fetchTasksViews(),
  () => fetchSubscriptions(),
];

/** What is on screen is read again now, and all else when it is next shown. */
export function refetchAll() {
  store.dispatch({ type: 'MARK_ALL_FOR_REFETCH' });
  queryClient.resetQueries();
  for (const fetch of FIRST_LISTS) fetch().catch(alreadyTold);
}

/** Until then nobody can tell which events are the team's, nor which of them concern the user. */
const whenTeamIsKnown = () =>
  new Promise<void>((resolve) => {
    const isKnown = () => !!getCurrentTeam() && !!getCurrentUserId();
    if (isKnown()) return resolve();
    const stop = store.subscribe(() => {
      if (!isKnown()) return;
      stop();
      resolve();
    });
  });

/**
 * The one connection of a signed-in user to the service's events. It comes back by itself, and then catches up on
 * what was missed.
 */
export function createConnection() {
  const hub = createHub(socketListeners);
  const frames = createFrameOrder(hub.emit);
  /** with how many screens are in each: a doc can be open twice */
  const rooms = new Map<string, { type: string; id: Id; screens: number }>();
  let target: SocketTarget | undefined;
  let socket: Socket | undefined;
  let ticker: ReturnType<typeof setInterval> | undefined;
  let answerTimer: ReturnType<typeof setTimeout> | undefined;
  /** called with each event that the socket brings */
  let noteAnswer = () => {};
  let tickedMs = 0;
  /** At first the time at which the team was entered: some lists are read before the connection is there. */
  let lastEventMs = 0;
  /** since when changes are missing that no catch-up could bring */
  let missingSinceMs: number | undefined;
  /** set while the connection rests: changes from then on may be missing */
  let suspendedSinceMs: number | undefined;
  /** Whoever waits in between goes on only while no later step has begun. */
  let step = 0;

  function close() {
    clearInterval(ticker);
    clearTimeout(answerTimer);
    socket?.disconnect();
    socket = undefined;
  }

  function connectToSockets() {
    step += 1;
    close();
    if (!target || suspendedSinceMs !== undefined) return;
    const { host, teamToken } = target;
    const opened = io(host, {
      query: { team_token: teamToken, deviceId: getDeviceId() },
      transports: ['websocket'],
      forceNew: true,
      reconnectionDelay: 5000,
      reconnectionDelayMax: 30_000,
    });
    opened.on('connect', () => {
      setSocketErrorState(false);
      opened.emit('join_team', { token: teamToken });
      rooms.forEach(({ type, id }) => join(type, id));
      // The service may have been away while the device was online all the time.
      store.dispatch({ type: 'CONNECTION_RESTORED' });
      // Until the service has answered, what happens may not come over the socket: it is asked for after that.
      const answered = new Promise<void>((resolve) => (noteAnswer = resolve));
      ping();
      catchUp(lastEventMs - OVERLAP_MS, answered);
    });
    opened.on('event', (frame: SocketEventFrame) => {
      lastEventMs = Date.now();
      noteAnswer();
      if (frame.type === 'pong') clearTimeout(answerTimer);
      else frames.receive(fillLists(frame));
    });
    opened.on('connect_error', () => setSocketErrorState(true));
    opened.on('socket_error', ({ message }) => {
      setSocketErrorState(true);
      logError('socket', new Error(message));
    });
    socket = opened;
    tickedMs = Date.now();
    ticker = setInterval(tick, TICK_MS);
  }

  function tick() {
    const now = Date.now();
    const hasSlept = now > tickedMs + TICK_MS + TICK_MARGIN_MS;
    tickedMs = now;
    if (hasSlept) {
      catchUp(lastEventMs - OVERLAP_MS);
      lastEventMs = now;
    }
    // A broken connection is being restored already, unless the service itself has ended it.
    if (!socket || (socket.active && !socket.connected)) return;
    ping();
  }

  function ping() {
    emitEvent('ping', {});
    clearTimeout(answerTimer);
    answerTimer = setTimeout(() => {
      remoteLog('Socket pong not received');
      connectToSockets();
    }, ANSWER_MS);
  }

  async function catchUp(startMs: number, answered?: Promise<void>) {
    // Newer changes have come since: the records can't be relied on, even when the missing ones come now.
    const isLate = missingSinceMs !== undefined && missingSinceMs < startMs;
    const { fromMs, isRunning, bring, letPass, end } = frames.startCatchUp(
      isLate ? missingSinceMs! : startMs,
    );
    let isComplete = true;
    const onEvents = (events: SocketEventFrame[]) => {
      const amount = suspendedSinceMs === undefined ? events.length : `suspended (${events.length})`;
      remoteLog(`Apply from get events ${amount}`);
      bring(events);
    };
    try {
      await answered;
      await whenTeamIsKnown();
      await restoreMissedEvents({ fromMs, onEvents, isWanted: isRunning, onDelay: letPass });
    } catch {
      isComplete = false;
    }
    if (!isRunning()) return;
    missingSinceMs = isComplete ? undefined : fromMs;
    const isOvertaken = end();
    // Offline nothing can be read, and the next catch-up brings it all.
    if (isLate || ((isOvertaken || !isComplete) && socket?.connected)) refetchAll();
  }

  function suspend() {
    step += 1;
    const interruptedMs = frames.interrupt();
    suspendedSinceMs ??= interruptedMs ?? Date.now() - OVERLAP_MS;
    close();
  }

  /** For when the device says that a connection may work now: the pauses between tries have become long by then. */
  async function resume(keepSuspended = false) {
    const sinceMs = suspendedSinceMs;
    suspendedSinceMs = undefined;
    if (keepSuspended) {
      if (sinceMs === undefined) return;
      const ownStep = (step += 1);
      await catchUp(sinceMs);
      if (step === ownStep) suspend();
      return;
    }
    // The new connection catches up from the last event on.
    if (sinceMs !== undefined) lastEventMs = Math.min(lastEventMs, sinceMs + OVERLAP_MS);
    if (sinceMs !== undefined || !socket?.connected) connectToSockets();
  }

  /** What can't be sent now isn't kept: rooms are joined again, and an old typing signal means nothing. */
  function emitEvent(name: string, data: unknown) {
    if (socket?.connected) socket.emit(name, data);
  }

  const tellRoom = (change: 'join' | 'leave', type: string, id: Id) =>
    emitEvent(`${change}_${type}`, { id, member_id: getCurrentUserId() });

  /** What a room is told while nobody is in it never comes again: its screens hear of each join, and fetch it. */
  function join(type: string, id: Id) {
    if (!socket?.connected) return;
    tellRoom('join', type, id);
    hub.emit({ type: 'room_joined', payload: { type, id } });
  }

  return {
    socketEmitter: { on: hub.on, off: hub.off },
    emitEvent,
    connectToRoom(type: string, id: Id) {
      const key = `${type} ${id}`;
      const screens = rooms.get(key)?.screens ?? 0;
      rooms.set(key, { type, id, screens: screens + 1 });
      if (!screens) join(type, id);
    },
    disconnectFromRoom(type: string, id: Id) {
      const key = `${type} ${id}`;
      const room = rooms.get(key);
      if (room && (room.screens -= 1) > 0) return;
      rooms.delete(key);
      tellRoom('leave', type, id);
    },
    /** Moves the connection to another address or team; without a target it ends. */
    connect(newTarget?: SocketTarget) {
      const getTeam = (token?: string) => getTokenParam(token, 'team_id');
      if (!target || getTeam(target.teamToken) !== getTeam(newTarget?.teamToken)) lastEventMs = getEntryMs();
      target = newTarget;
      close();
      // In a task of its own: a team's first screen is drawn in this one.
      const ownStep = (step += 1);
      setTimeout(() => step === ownStep && connectToSockets());
    },
    suspend,
    resume,
    end() {
      const ownStep = (step += 1);
      target = undefined;
      frames.interrupt();
      socket?.off();
      setTimeout(() => step === ownStep && close(), FAREWELL_MS);
    },
  };
}
