import { takeEvery } from 'redux-saga/effects';

import { logError } from '@/core/log';
import { RequestError } from '@/core/request';
import { announceWorker, countDepartures, store } from '@/store';
import type { Action } from '@/store/shapes';

export interface RequestWorkerConfig {
  /** the family's name: it answers `type`_REQUESTED with `type`_SUCCEEDED or `type`_FAILED */
  type: string;
  fn: (...args: any[]) => unknown;
  args?: (action: Action) => unknown[];
  successPayload?: (result: any, action: Action) => unknown;
  errorPayload?: (error: any, action: Action) => unknown;
  /** hands `fn` a progress callback after its arguments; its reports become `type`_PROGRESS */
  progress?: boolean;
  progressPayload?: (fraction: number, action: Action) => unknown;
}

export type Watcher = () => Generator;

/** Dispatches until the user leaves the team: late answers don't belong into the next team's store. */
export function dispatchWithinTeam() {
  const start = countDepartures();
  return (type: string, payload: () => unknown) => {
    if (countDepartures() === start) store.dispatch({ type, payload: payload() });
  };
}

/**
 * Runs `work` for every request of a family, each at once and on its own. `answersCaller`: it calls the action's
 * `onComplete` or `onError` in the end.
 */
export const watch = (type: string, work: (action: Action) => Promise<void>, answersCaller = true): Watcher =>
  function* watcher() {
    if (answersCaller) announceWorker(`${type}_REQUESTED`);
    yield takeEvery(`${type}_REQUESTED`, async (action: Action) => {
      try {
        await work(action);
      } catch (error) {
        // A throw that got here would end the watcher, and later requests would do nothing.
        logError('requestWorker', error, { type: action.type });
      }
    });
  };

export const createRequestWorker = (config: RequestWorkerConfig) =>
  watch(config.type, (action) => requestWorker(config, action));

export async function requestWorker(config: RequestWorkerConfig, action: Action): Promise<void> {
  const { type, fn, args, successPayload, errorPayload = toMessage, progress } = config;
  if (action.preventSave) {
    action.onComplete?.();
    return;
  }
  const dispatch = dispatchWithinTeam();
  try {
    const given = args?.(action) ?? [];
    const result = await fn(...given, ...(progress ? [handleProgress(config, action)] : []));
    dispatch(`${type}_SUCCEEDED`, () => (successPayload ? successPayload(result, action) : result));
    action.onComplete?.(result);
  } catch (error) {
    dispatch(`${type}_FAILED`, () => errorPayload(error, action));
    // Payloads may hold passwords and tokens: only the type is logged.
    logError('requestWorker', error, { type: action.type });
    action.onError?.(error);
  }
}

export function handleProgress({ type, progressPayload }: RequestWorkerConfig, action: Action) {
  const dispatch = dispatchWithinTeam();
  return (sent: number, total: number) => {
    if (!total) return; // the platform doesn't always know the size
    const fraction = sent / total;
    dispatch(`${type}_PROGRESS`, () => (progressPayload ? progressPayload(fraction, action) : fraction));
  };
}

/** A failure of the service comes whole, with what the service said; any other by its text. */
export const toMessage = (error: any) => ({
  message: error instanceof RequestError ? error : error?.message || error,
  // The store tells by it whether a record is gone or only couldn't be fetched.
  status: error?.response?.status,
});
