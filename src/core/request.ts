import { config } from '@/core/config';
import { logError } from '@/core/crash_reports';
import { setServerTime } from '@/core/dates';
import { getDeviceId, getTimestampValue, getVersion } from '@/core/device';
import { cleanObject, fillLists } from '@/core/utils';
import { backgroundTimer } from '@/platform/background_timer';

export interface RequestConfig {
  method: string;
  /** relative to the service's address, or a whole address */
  url: string;
  /** flat values; null goes out as an empty one */
  params?: object;
  /** a record, sent as JSON, or form data */
  data?: unknown;
  headers?: Record<string, string>;
  onUploadProgress?: (event: { loaded: number; total: number }) => void;
}

type SentRequest = Pick<RequestConfig, 'method' | 'url'>;

/** A request that failed. */
export class RequestError extends Error {
  /** the HTTP status; 0 when no answer came */
  status?: number;
  statusText?: string;
  /** the service's error body */
  response?: any;
  /** what was sent; never its headers, which hold the token */
  config?: SentRequest;
  /** set when the user needn't hear of it */
  silent?: boolean;

  constructor(message: string, facts: Omit<Partial<RequestError>, keyof Error>) {
    super(message);
    Object.assign(this, facts);
  }
}

/** It took too long, or too many have asked. */
const BUSY = [408, 429];

/** The status in the error's body, or that of the answer when the body has none or a word for it; 0 without an answer. */
export function getStatus(error: unknown): number {
  const { status, response } = (error ?? {}) as Partial<RequestError>;
  return Number(response?.status) || status || 0;
}

/**
 * Whether the service itself has said no. After any other failure it may have done what it was asked for, or will do it
 * next time: without a network, or while it is restarted, nobody can say.
 */
export function isRefusal(error: unknown): boolean {
  const code = getStatus(error);
  return code >= 400 && code < 500 && !BUSY.includes(code);
}

type Token = string | null | undefined | false;

/** What the request client asks of the session; handed in at start, since signing out sends requests itself. */
export interface Session {
  /** the account's token */
  getMasterToken(): Token;
  getTeamToken(): Token;
  getTeamUrl(): string | null | undefined;
  logout(): unknown;
}

let session: Session | undefined;

export function connectSession(newSession: Session): void {
  session = newSession;
}

/** Lets a request that has to wait go out as who is signed in now, also when another team is open by then. */
export function holdSession(): <Result>(send: () => Result) => Result {
  const [masterToken, teamToken, teamUrl] = [
    getSessionToken(true),
    getSessionToken(false),
    session?.getTeamUrl(),
  ];
  return (send) => {
    const current = session;
    session = current && {
      ...current,
      getMasterToken: () => masterToken,
      getTeamToken: () => teamToken,
      getTeamUrl: () => teamUrl,
    };
    try {
      return send();
    } finally {
      session = current;
    }
  };
}

export function createRequestUrl(path: string): string {
  return `${config.HOST}/${path}`;
}

/**
 * Sends one request, with the team's token unless `useMasterToken` asks for the account's or `token` brings
 * another, or an empty one none. Rejects with a `RequestError`, or with a plain error when a success can't be read.
 */
export async function AjaxService<Data = any>(
  request: RequestConfig,
  useMasterToken = false,
  token?: string | null,
): Promise<{ data: Data }> {
  const usedToken = token ?? getSessionToken(useMasterToken);
  try {
    return { data: await send(request, usedToken) };
  } catch (error) {
    handleFailure(request, error as Partial<RequestError>, usedToken);
    throw error;
  }
}

function getSessionToken(useMasterToken: boolean): Token {
  return useMasterToken ? session?.getMasterToken() : session?.getTeamToken();
}

async function send(request: RequestConfig, token: Token): Promise<any> {
  const sent = { method: request.method, url: getAddress(request) };
  const sentMs = Date.now();
  const answer = await runInBackground(() => exchange(request, sent, token));
  setServerTime(new Date(answer.getResponseHeader('Date') ?? 0), sentMs);
  const { status, statusText, responseText } = answer;
  if (status < 200 || status > 299) {
    const response = parseOrNothing(responseText);
    const facts = { status, statusText, config: sent, ...(response !== undefined && { response }) };
    throw new RequestError(`Request failed with status code ${status}`, facts);
  }
  const data = fillLists(JSON.parse(responseText));
  if (!data) {
    throw new RequestError('No data', { config: sent, response: { status: 'no data' }, silent: true });
  }
  return data;
}

function getAddress({ url, params }: RequestConfig): string {
  const address = url.startsWith('http') ? url : createRequestUrl(url);
  if (!params) return address;
  const query = Object.entries(cleanObject(params)).map(
    ([name, value]) => `${encode(name)}=${encode(value)}`,
  );
  return `${address}?${query.join('&')}`;
}

/** Percent-encodes all that RFC 3986 reserves. */
function encode(value: unknown): string {
  const toHex = (char: string) => `%${char.charCodeAt(0).toString(16).toUpperCase()}`;
  return encodeURIComponent(value === null ? '' : String(value)).replace(/[!'()*]/g, toHex);
}

/** Resolves with every answer, whatever its status. */
function exchange(
  { data, headers, onUploadProgress }: RequestConfig,
  { method, url }: SentRequest,
  token: Token,
): Promise<XMLHttpRequest> {
  return new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    xhr.open(method.toUpperCase(), url);
    const allHeaders = { ...getHeaders(url, data instanceof FormData, token), ...headers };
    for (const [name, value] of Object.entries(allHeaders)) xhr.setRequestHeader(name, value);
    if (onUploadProgress) xhr.upload.onprogress = onUploadProgress;
    xhr.onload = () => resolve(xhr);
    xhr.onerror =
      xhr.onabort =
      xhr.ontimeout =
        () => {
          const { status, statusText } = xhr;
          reject(new RequestError('Network Error', { status, statusText, config: { method, url } }));
        };
    // Handing a request over takes a phone milliseconds. Reads leave them to the screen that has asked.
    if (method.toUpperCase() === 'GET') setTimeout(() => xhr.send());
    else xhr.send(toBody(data));
  });
}

function getHeaders(url: string, isForm: boolean, token: Token) {
  const headers: Record<string, string> = {
    'Device-Id': getDeviceId(),
    'APP-Version': getVersion(),
    'x-timestamp': getTimestampValue(),
    Accept: isForm ? 'multipart/form-data' : 'application/json',
  };
  // The platform itself names the type of form data, since only it knows the boundary between the parts.
  if (!isForm) headers['Content-Type'] = 'application/json';
  // Nobody but the service may see a token.
  if (token && url.startsWith(`${config.HOST}/`)) {
    headers.Authorization = `Bearer ${token}`;
    headers.url = session?.getTeamUrl() ?? '';
  }
  return headers;
}

function toBody(data: unknown): FormData | string | undefined {
  if (data == null || data instanceof FormData) return data ?? undefined;
  return JSON.stringify(Array.isArray(data) ? data : cleanObject(data as object));
}

function parseOrNothing(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

let running = 0;

/** The timer runs as long as any request does: a small one that ends must not cut off an upload. */
async function runInBackground<Result>(work: () => Promise<Result>): Promise<Result> {
  if (running === 0) backgroundTimer.start();
  running += 1;
  try {
    return await work();
  } finally {
    running -= 1;
    if (running === 0) backgroundTimer.stop();
  }
}

// These stand in the error body, not in the HTTP status.
const UPDATE_NEEDED = 440;
const SESSION_ENDED = 441;
const MIGRATING = 520;

let endedToken: Token;

function endSession(token: Token): void {
  // Neither a late answer to a former session nor a token that was only tried may end the present one.
  const isOfSession = [getSessionToken(true), getSessionToken(false)].includes(token);
  // Every request that was under way brings the same news.
  if (!isOfSession || token === endedToken) return;
  endedToken = token;
  session?.logout();
}

function handleFailure(request: RequestConfig, error: Partial<RequestError>, token: Token): void {
  const status = error.response?.status;
  if (status === UPDATE_NEEDED || status === MIGRATING) return;
  if (status === SESSION_ENDED) {
    endSession(token);
    return;
  }
  const { data: _data, ...requestConfig } = request;
  logError({
    error: new Error('xhr error'),
    customData: { requestConfig, response: error.response, rawError: error, alertShown: !!error.response },
  });
}

/** Gives the answer back if it has that field, and otherwise counts it as refused. */
export function validateResponse<Answer extends { data: any }>(answer: Answer, field: string): Answer {
  if (!answer.data?.[field]) throw new Error('Invalid response');
  return answer;
}
