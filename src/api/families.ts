import type { Action } from '@/store/shapes';

import { createRequestWorker, toMessage, type RequestWorkerConfig } from './request_worker';

type Fn = RequestWorkerConfig['fn'];
type Payloads = Omit<RequestWorkerConfig, 'type' | 'fn' | 'args'>;

// The call's arguments by the names of the payload's fields; "payload" is the whole.
const pick =
  (names: string[]) =>
  ({ payload }: Action) =>
    names.map((name) => (name === 'payload' ? payload : payload?.[name]));

/** One row of a request table. A text in place of the payloads names the result in the success payload. */
export const family = (type: string, fn: Fn, args: string[], payloads: string | Payloads = {}) =>
  createRequestWorker({
    type,
    fn,
    args: pick(args),
    ...(typeof payloads === 'string'
      ? { successPayload: (result: unknown) => ({ [payloads]: result }) }
      : payloads),
  });

/** The success payload repeats fields of the request: the answer doesn't say which record it is about. */
export const fromRequest = (...names: string[]): Payloads => ({
  successPayload: (_answer, { payload }) => Object.fromEntries(names.map((name) => [name, payload[name]])),
});

/** Fetches a page of a list, which stands in the answer under `from`. The query comes back with every ending. */
export const listFamily = (type: string, fn: Fn, name: string, from = 'items', args = ['payload']) =>
  family(type, fn, args, {
    successPayload: (result, { payload }) => ({
      [name]: result?.[from],
      hasMore: result?.hasMore,
      ...payload,
    }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), ...payload }),
  });

/** Fetches one record; a failure names it, so that the store knows which one. */
export const recordFamily = (type: string, fn: Fn, idName: string, name: string, args = [idName]) =>
  family(type, fn, args, {
    successPayload: (result) => ({ [name]: result }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), [idName]: payload[idName] }),
  });

/**
 * Creates a record that the store already shows. Both endings hand that very object back as `fragment`; it is the
 * last of the arguments.
 */
export const createFamily = (type: string, fn: Fn, args: string[], success: (answer: any) => object) => {
  const fragmentOf = ({ payload }: Action) => ({ fragment: payload[args[args.length - 1]!] });
  return family(type, fn, args, {
    successPayload: (answer, action) => ({ ...success(answer), ...fragmentOf(action) }),
    errorPayload: (error, action) => ({ ...toMessage(error), ...fragmentOf(action) }),
  });
};
