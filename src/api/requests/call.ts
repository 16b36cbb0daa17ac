import { handleServerError } from '@/core/errors';
import { AjaxService, validateResponse } from '@/core/request';
import { batch } from '@/core/service_calls';
import { countDepartures } from '@/store';

/** One REST call as data. Unset fields of `params` and `data` stay behind; null goes out and clears a field. */
export interface Call<Result = unknown> extends CallOptions<Result> {
  method: 'get' | 'post' | 'put' | 'delete';
  /** relative to the service's address */
  url: string;
  data?: unknown;
}

interface CallOptions<Result> {
  params?: object;
  headers?: Record<string, string>;
  onUploadProgress?: (event: { loaded: number; total: number }) => void;
  /** goes out with the account's token in place of the team's */
  account?: boolean;
  /** goes out with this token */
  token?: string;
  /** the field without which an answer counts as refused */
  requires?: string;
  /** takes the result out of the answer's body; without it the body is the result */
  read?: (body: any) => Result;
  /** a failure shows no alert */
  quiet?: boolean;
}

export const get = <Result>(url: string, params?: object, options?: CallOptions<Result>): Call<Result> => ({
  method: 'get',
  url,
  params,
  ...options,
});

const withBody =
  (method: 'post' | 'put' | 'delete') =>
  <Result>(url: string, data?: unknown, options?: CallOptions<Result>): Call<Result> => ({
    method,
    url,
    data,
    ...options,
  });

export const post = withBody('post');
export const put = withBody('put');
export const del = withBody('delete');

/**
 * Makes a function that sends what `describe` says. Its failures show an alert, unless the call is quiet, and
 * reject. `request` gives the same call unsent, for a batch; `quietly` sends it without an alert.
 */
export function restCall<Args extends any[], Result>(describe: (...args: Args) => Call<Result>) {
  const sendCall = async (call: Call<Result>): Promise<Result> => {
    const { account, token, requires, read, quiet, ...request } = call;
    const start = countDepartures();
    try {
      const answer = await AjaxService(request, account, token);
      if (requires) validateResponse(answer, requires);
      return read ? read(answer.data) : answer.data;
    } catch (error) {
      // Whoever has left the team misses nothing that it would have shown, only what was not saved.
      const isMissed = call.method !== 'get' || countDepartures() === start;
      if (!quiet && isMissed) handleServerError(error, {}, false);
      throw error;
    }
  };
  const send = async (...args: Args) => sendCall(describe(...args));
  const quietly = async (...args: Args) => sendCall({ ...describe(...args), quiet: true });
  return Object.assign(send, { request: describe, quietly });
}

/** Sends many calls as one; each runs at the service as if it came alone. */
export const sendBatch = (calls: Call[]) =>
  batch(calls.map(({ method, url, data }) => ({ method, url, body: data }))).catch(handleServerError);
