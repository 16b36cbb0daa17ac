import type { Action } from '@/store/shapes';

import { addReader, ALL, type Subjects } from './refused_changes';
import type { restCall } from './call';
import { createRequestWorker, toMessage, type RequestWorkerConfig, type SentAction } from './request_worker';

type Fn = RequestWorkerConfig['fn'];
type Payloads = Omit<RequestWorkerConfig, 'type' | 'fn' | 'args' | 'about'>;
/** Reads a record without an alert when it fails. */
const quietly = (fn: Fn) => (fn as Partial<ReturnType<typeof restCall>>).quietly ?? fn;

type About = (payload: any) => Subjects;

// The call's arguments by the names of the payload's fields; "payload" is the whole.
const pick =
  (names: string[]) =>
  ({ payload }: Action) =>
    names.map((name) => (name === 'payload' ? payload : payload?.[name]));

/** A change is about the record whose id comes first. */
function findSubject(type: string, args: string[]): About | undefined {
  const idName = args.find((name) => /Id$/.test(name));
  if (idName && !/_FETCH|^GET_/.test(type)) return (payload) => ({ [idName]: payload[idName] });
}

/**
 * One row of a request table. A text in place of the payloads names the result in the success payload. `about` names
 * the records that the request changes, for one whose arguments don't; null: a refusal leaves the store as it is.
 */
export const family = (
  type: string,
  fn: Fn,
  args: string[],
  payloads: string | Payloads = {},
  about: About | null = findSubject(type, args) ?? null,
) =>
  createRequestWorker({
    type,
    fn,
    args: pick(args),
    about: about ?? undefined,
    ...(typeof payloads === 'string'
      ? { successPayload: (result: unknown) => ({ [payloads]: result }) }
      : payloads),
  });

/** Changes many records at once; `idName` is what a change of one of them calls its id. */
export const bulkFamily = (type: string, fn: Fn, args: string[], idName: string) =>
  family(type, fn, args, {}, () => ({ [idName]: ALL }));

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

/** Fetches one record; both endings name it, so that the store knows which one. */
export const recordFamily = (type: string, fn: Fn, idName: string, name: string, args = [idName]) => {
  if (args.length === 1) addReader(idName, { type, name, fetch: quietly(fn) });
  return family(type, fn, args, {
    successPayload: (result, { payload }) => ({ [name]: result, [idName]: payload[idName] }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), [idName]: payload[idName] }),
  });
};

/**
 * Creates a record that the store already shows. Both endings hand that very object back as `fragment`; it is the
 * last of the arguments.
 */
export const createFamily = (type: string, fn: Fn, args: string[], success: (answer: any) => any) => {
  const kind = args.at(-1)!;
  const fragmentOf = ({ payload, asked = payload }: SentAction) => ({ fragment: asked[kind] });
  return family(
    type,
    fn,
    args,
    {
      successPayload: (answer, action) => ({ ...success(answer), ...fragmentOf(action) }),
      errorPayload: (error, action) => ({ ...toMessage(error), ...fragmentOf(action) }),
      // Whoever types one name after the other wants to find them in this order.
      inTurn: () => ({ [type]: ALL }),
      newIds: (payload) => [payload[kind]?.id],
      realIds: (answer) => {
        const made = success(answer);
        return [made[`${kind}Id`] ?? made[kind]?.id ?? answer?.id];
      },
    },
    null,
  );
};
