import {
  applyMiddleware,
  legacy_createStore as createStore,
  type Middleware,
  type StoreEnhancer,
} from 'redux';
import createSagaMiddleware, { type Saga } from 'redux-saga';

import { DEFAULT_LARGE_FETCH_LIMIT } from '@/core/constants';
import { getTokenParam } from '@/core/device';
import { logError } from '@/core/log';
import { delay, whenIdle } from '@/core/utils/async';
import { forgetChanges, getOwnEdits, noteChange } from '@/store/late_answers';
import { notifyInBursts, QUIET_MS } from '@/store/notify_in_bursts';
import { rootReducer, type RootState } from '@/store/root_reducer';
import type { Action } from '@/store/shapes';

const workerRuntime = createSagaMiddleware();

let departures = 0;

/** How often the user has left a team or the account: what was asked for before doesn't belong to what is open now. */
export const countDepartures = () => departures;

const watchDepartures: Middleware = () => (next) => (action) => {
  if (['TEAM_CHANGE', 'LOGOUT'].includes((action as Action).type)) {
    departures += 1;
    forgetChanges();
  }
  return next(action);
};

let entryMs = 0;

/** Since when the open team's token is there: whatever is held of the team was asked for later. */
export const getEntryMs = () => entryMs;

const watchEntries: Middleware =
  ({ getState }) =>
  (next) =>
  (action) => {
    const before = getState().auth.teamToken;
    const result = next(action);
    const { teamToken } = getState().auth;
    const getTeam = (token?: string) => getTokenParam(token, 'team_id');
    if (teamToken !== before && getTeam(teamToken) !== getTeam(before)) entryMs = Date.now();
    return result;
  };

const watchEvents: Middleware =
  ({ getState }) =>
  (next) =>
  (action) => {
    const event = action as Action;
    if (event.type.endsWith('_SOCKET')) noteChange(event)();
    if (!event.type.endsWith('_UPDATE_SOCKET')) return next(event);
    let state: RootState | undefined;
    const isNews = (edit: Action) => {
      const before = (state ??= rootReducer(getState(), event));
      state = rootReducer(before, edit);
      return state !== before;
    };
    return next({ ...event, newer: getOwnEdits(isNews) });
  };

const effects = new WeakMap<object, { before: RootState; after: RootState }>();

/** The last in the row: what a worker does at once with the action doesn't count. */
const rememberEffect: Middleware =
  ({ getState }) =>
  (next) =>
  (action) => {
    const before = getState();
    const result = next(action);
    if ((action as Action).type.endsWith('_REQUESTED')) {
      effects.set(action as Action, { before, after: getState() });
    }
    return result;
  };

const enhance: StoreEnhancer = (create) =>
  notifyInBursts(
    applyMiddleware(watchDepartures, watchEntries, watchEvents, workerRuntime, rememberEffect)(create),
  );

export const store = createStore(rootReducer, enhance);

/** Undoes what a request has done to the store. What has changed since stays. */
export function takeBackRequest(action: Action) {
  const effect = effects.get(action);
  if (effect && effect.before !== effect.after) store.dispatch({ type: 'REQUEST_REFUSED', payload: effect });
}

/** The workers are handed in from outside: they use the store themselves. */
export const startWorkers = (root: Saga) => workerRuntime.run(root);

const answeredTypes = new Set<string>();

/** A worker says which request it answers; the promise of any other action doesn't wait. */
export const announceWorker = (requestType: string) => answeredTypes.add(requestType);

/**
 * Sends an action. The promise settles with the service's raw answer or with its failure, after the store has
 * changed accordingly; it resolves at once when no worker answers the action.
 */
export function dispatchPromise<Result = any>({ type, payload, preventSave }: Action): Promise<Result> {
  return new Promise((resolve, reject) => {
    try {
      store.dispatch({ type, payload, preventSave, onComplete: resolve, onError: reject });
      if (!answeredTypes.has(type)) resolve(undefined as Result);
    } catch (error) {
      logError('action', error, { type, payload });
      reject(error);
    }
  });
}

/**
 * Fetches a list page by page, each after the other; screens show a page as soon as it is there. Resolves with the
 * last answer, whose list then holds the records of all pages.
 */
export async function fetchResources<Answer = any>(
  type: string,
  params: { offset?: number; limit?: number; [field: string]: unknown } = {},
  fetchAll: unknown = true,
): Promise<Answer> {
  const limit = params.limit || DEFAULT_LARGE_FETCH_LIMIT;
  const start = countDepartures();
  let earlier: unknown[] = [];
  for (let offset = params.offset || 0; ; offset += limit) {
    const answer = await dispatchPromise({ type, payload: { ...params, offset, limit } });
    const list = Object.keys(answer ?? {}).find((field) => Array.isArray(answer[field]));
    const records = list ? [...earlier, ...answer[list]] : earlier;
    const isLast = !answer?.hasMore || !fetchAll;
    // Without a pause each page would stop the drawing of the one before, and nothing would show until the last.
    if (!isLast) await delay(QUIET_MS).then(whenIdle);
    if (isLast || countDepartures() !== start) {
      return list && earlier.length ? { ...answer, [list]: records } : answer;
    }
    earlier = records;
  }
}
