import { takeEvery } from 'redux-saga/effects';

import { logError } from '@/core/log';
import { holdSession } from '@/core/request';
import { warnBeforeLeaving } from '@/platform/unsaved';
import { announceWorker, countDepartures, store, takeBackRequest } from '@/store';
import { expectAnswer, noteChange } from '@/store/late_answers';
import type { Id } from '@/store/records';
import type { Action } from '@/store/shapes';

import { toMessage } from './failure';
import { expectIds, withServiceIds } from './pending_ids';
import { startChange, type Subjects } from './refused_changes';
import { takeTurn } from './turns';

// What happens to a change between the tap and the service, and where to look:
//
// 1. The store shows it at once, and remembers what that has changed (`src/store/index.ts`).
// 2. Of a record that is still being made it waits for the service's id (`pending_ids.ts`).
// 3. It waits for earlier changes of the same record (`turns.ts`).
// 4. The call goes out (`call.ts`), as the user who made the change. For what an earlier try may have made already, it
//    looks first (`../lost_answers.ts`).
// 5. A list that was asked for before the change gets it once more, on top (`src/store/late_answers.ts`). So does a new
//    record whose answer is late.
// 6. Refused, it is taken out of the store (`src/store/take_back.ts`) and its record read again (`refused_changes.ts`).
//    What somebody else has changed meanwhile is read again, too.

export { toMessage };

/** A request as it goes out, with the service's ids. */
export interface SentAction extends Action {
  /** the payload as the store got it, when an id was still missing then */
  asked?: any;
}

export interface RequestWorkerConfig {
  /** the family's name: it answers `type`_REQUESTED with `type`_SUCCEEDED or `type`_FAILED */
  type: string;
  fn: (...args: any[]) => unknown;
  args?: (action: Action) => unknown[];
  successPayload?: (result: any, action: SentAction) => unknown;
  errorPayload?: (error: any, action: SentAction) => unknown;
  /**
   * The records that the request changes. When it fails, the store takes the change back and reads them again, so
   * no screen shows what the service doesn't hold. Without it what the request did to the store stays.
   */
  about?: (payload: any) => Subjects;
  /** What else has to go out in the order in which it was asked for, as new messages do. */
  inTurn?: (payload: any) => Subjects;
  /** ids of the app's own for records that the request makes, and what the service calls them */
  newIds?: (payload: any) => unknown[];
  realIds?: (result: any) => (Id | undefined)[];
  /** hands `fn` a progress callback after its arguments; its reports become `type`_PROGRESS */
  progress?: boolean;
  progressPayload?: (fraction: number, action: Action) => unknown;
}

/** Called once at the start: it begins to answer requests, or gives a saga that listens for other actions. */
export type Watcher = () => Generator | void;

/** Dispatches until the user leaves the team: late answers don't belong into the next team's store. */
export function dispatchWithinTeam() {
  const start = countDepartures();
  return (type: string, payload: () => unknown, answer?: Pick<Action, 'newer' | 'askedMs'>) => {
    if (countDepartures() === start) store.dispatch({ type, payload: payload(), ...answer });
  };
}

const works = new Map<string, (action: Action) => Promise<void>>();

/**
 * Runs `work` for every request of a family, each at once and on its own. `answersCaller`: it calls the action's
 * `onComplete` or `onError` in the end.
 */
export const watch =
  (type: string, work: (action: Action) => Promise<void>, answersCaller = true): Watcher =>
  () => {
    works.set(`${type}_REQUESTED`, work);
    if (answersCaller) announceWorker(`${type}_REQUESTED`);
  };

/** One listener for all families: hundreds of them would hold up the start, and each action after it. */
export function* answerRequests() {
  const isAnswered = ({ type }: Action) => works.has(type);
  yield takeEvery(isAnswered, async (action: Action) => {
    try {
      await works.get(action.type)!(action);
    } catch (error) {
      // A throw that got here would end the listener, and later requests would do nothing.
      logError('requestWorker', error, { type: action.type });
    }
  });
}

export const createRequestWorker = (config: RequestWorkerConfig) =>
  watch(config.type, (action) => requestWorker(config, action));

const WORDS = ['name', 'text', 'description', 'value'];
/** Whether the user has typed something for the change, rather than only tapped. */
const holdsWords = (payload: any) =>
  [payload, ...Object.values(payload ?? {})].some((props: any) =>
    WORDS.some((key) => typeof props?.[key] === 'string'),
  );

export async function requestWorker(config: RequestWorkerConfig, action: Action): Promise<void> {
  const { type, fn, args, successPayload, errorPayload = toMessage, progress, about } = config;
  if (action.preventSave) {
    action.onComplete?.();
    return;
  }
  const dispatch = dispatchWithinTeam();
  const start = countDepartures();
  const askedMs = Date.now();
  let sent: SentAction = action;
  let answerIds: ReturnType<typeof expectIds> | undefined;
  let endChange: ReturnType<typeof startChange> | undefined;
  let turn: ReturnType<typeof takeTurn> | undefined;
  const asSender = holdSession();
  const getNewer = /_(FETCH|CREATE)$/.test(type) ? expectAnswer() : undefined;
  const settleChange = about && noteChange(action);
  try {
    const waiting = withServiceIds(action.payload);
    if (config.newIds) answerIds = expectIds(config.newIds(action.payload ?? {}));
    if (waiting) sent = { ...action, payload: await waiting, asked: action.payload };
    if (about) endChange = startChange(about(sent.payload ?? {}));
    const getSubjects = config.inTurn ?? about;
    turn = getSubjects && takeTurn(getSubjects(sent.payload ?? {}));
    // What was typed stands nowhere else until the service has it, and what has to wait would never go out.
    const isAtRisk = progress || config.newIds || (about && (turn?.earlier || holdsWords(action.payload)));
    if (isAtRisk) warnBeforeLeaving(action, true);
    if (turn?.earlier) await turn.earlier;
    const given = args?.(sent) ?? [];
    const result = await asSender(() => fn(...given, ...(progress ? [handleProgress(config, sent)] : [])));
    answerIds?.(config.realIds?.(result));
    const isInDoubt = settleChange?.() ?? false;
    const payload = () => (successPayload ? successPayload(result, sent) : result);
    dispatch(`${type}_SUCCEEDED`, payload, { newer: getNewer?.(), askedMs });
    endChange?.(isInDoubt);
    action.onComplete?.(result);
  } catch (error) {
    answerIds?.();
    getNewer?.();
    settleChange?.(true);
    if (about && countDepartures() === start) takeBackRequest(action);
    dispatch(`${type}_FAILED`, () => errorPayload(error, sent));
    endChange?.(true);
    // Payloads may hold passwords and tokens: only the type is logged.
    logError('requestWorker', error, { type: action.type });
    action.onError?.(error);
  } finally {
    turn?.end();
    warnBeforeLeaving(action, false);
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
