import { createServer, type IncomingHttpHeaders, type Server } from 'http';
import type { AddressInfo } from 'net';
import { config } from '@/core/config';
import { startCrashReports, type CrashReport } from '@/core/crash_reports';
import { AjaxService, connectSession, holdSession, isRefusal, validateResponse } from '@/core/request';
import { convertToFormData } from '@/core/utils';
import { backgroundTimer } from '@/platform/background_timer';

interface Received {
  method?: string;
  url?: string;
  headers: IncomingHttpHeaders;
  body: string;
}

let server: Server;
let received: Received[];
let answer: { status: number; body: string; delayMs?: number };
let reports: CrashReport[];
const session = { team: 't34m', logout: jest.fn() };

beforeAll(async () => {
  server = createServer((request, response) => {
    const allowed = {
      'Access-Control-Allow-Origin': '*',
      'Access-Control-Allow-Headers': '*, Authorization',
    };
    if (request.method === 'OPTIONS') {
      const headers = request.headers['access-control-request-headers'] ?? '';
      const methods = { 'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE' };
      response.writeHead(204, { ...allowed, ...methods, 'Access-Control-Allow-Headers': headers }).end();
      return;
    }
    let body = '';
    request.on('data', (chunk) => (body += chunk));
    request.on('end', () => {
      const { method, url, headers } = request;
      received.push({ method, url, headers, body });
      const { status, body: text, delayMs = 0 } = answer;
      setTimeout(() => response.writeHead(status, allowed).end(text), delayMs);
    });
  });
  await new Promise<void>((resolve) => server.listen(0, resolve));
  Object.assign(config, { HOST: `http://localhost:${(server.address() as AddressInfo).port}` });
  connectSession({
    getMasterToken: () => 'm4ster',
    getTeamToken: () => session.team,
    getTeamUrl: () => 'acme',
    logout: session.logout,
  });
  startCrashReports({
    start() {},
    setUser() {},
    leaveBreadcrumb() {},
    send: (report) => void reports.push(report),
  });
});

afterAll(() => server.close());

beforeEach(() => {
  received = [];
  reports = [];
  session.team = 't34m';
  session.logout.mockReset();
  answer = { status: 200, body: '{"id":"t1"}' };
});

it('sends a signed JSON request', async () => {
  const headers = { 'X-Own': 'yes' };
  const data = { name: 'Plan', due_date: null, order: undefined };
  const params = { q: "a b&'c'", project: undefined, team: null, done: false };
  await expect(AjaxService({ method: 'delete', url: 'tasks/t1', params, data, headers })).resolves.toEqual({
    data: { id: 't1' },
  });
  expect(received[0]).toMatchObject({
    method: 'DELETE',
    url: '/tasks/t1?q=a%20b%26%27c%27&team=&done=false',
    body: '{"name":"Plan","due_date":null}',
    headers: {
      authorization: 'Bearer t34m',
      url: 'acme',
      'content-type': 'application/json',
      'x-timestamp': expect.stringMatching(/^\d{10}$/),
      'device-id': expect.stringMatching(/^[\da-f-]{36}$/),
      'x-own': 'yes',
    },
  });
  expect(headers).toEqual({ 'X-Own': 'yes' });
});

it('takes the token that the caller asks for', async () => {
  await AjaxService({ method: 'get', url: 'teams' }, true);
  await AjaxService({ method: 'get', url: 'teams' }, true, 'other');
  await AjaxService({ method: 'get', url: 'teams' }, true, '');
  session.team = '';
  await AjaxService({ method: 'get', url: 'teams' });
  expect(received.map(({ headers }) => headers.authorization)).toEqual([
    'Bearer m4ster',
    'Bearer other',
    undefined,
    undefined,
  ]);
});

it('sends what had to wait as a member of the team that it was made in', async () => {
  const asSender = holdSession();
  session.team = 'next';
  await asSender(() => AjaxService({ method: 'get', url: 'teams' }));
  await AjaxService({ method: 'get', url: 'teams' });
  expect(received.map(({ headers }) => headers.authorization)).toEqual(['Bearer t34m', 'Bearer next']);
});

it('signs out of a team that is closed by now, with its own token and address', async () => {
  const signOut = { method: 'post', url: 'auth/logout', headers: { url: 'former' } } as const;
  await AjaxService(signOut, false, 'its');
  expect(received[0]!.headers).toMatchObject({ authorization: 'Bearer its', url: 'former' });
});

it('hands no token to another host', async () => {
  const elsewhere = config.HOST.replace('localhost', '127.0.0.1');
  await AjaxService({ method: 'get', url: `${elsewhere}/list` }, false, 'given');
  await AjaxService({ method: 'get', url: `${config.HOST}/list` });
  expect(received.map(({ headers }) => headers.authorization)).toEqual([undefined, 'Bearer t34m']);
});

it('sends form data that the service can take apart', async () => {
  const onUploadProgress = jest.fn();
  const data = convertToFormData({ name: 'Plan' });
  await AjaxService({ method: 'post', url: 'projects', data, onUploadProgress });
  const boundary = /^multipart\/form-data; boundary=(.+)$/.exec(
    received[0]?.headers['content-type'] ?? '',
  )?.[1];
  expect(received[0]?.body.startsWith(`--${boundary}`)).toBe(true);
  expect(onUploadProgress).toHaveBeenCalled();
});

it.each([
  ['an ended session', 403, 441, 1, 0],
  ['maintenance', 503, 520, 0, 0],
  ['a needed update', 400, 440, 0, 0],
  ['a missing record', 404, 404, 0, 1],
  ['the same number as HTTP status only', 441, undefined, 0, 1],
])('answers %s', async (_case, status, bodyStatus, logouts, reported) => {
  answer = { status, body: JSON.stringify({ status: bodyStatus, message: 'no' }) };
  const failure = AjaxService({ method: 'get', url: 'tasks/t1', headers: { Authorization: 's3cret' } });
  await expect(failure).rejects.toMatchObject({
    status,
    response: { message: 'no' },
    config: { method: 'get', url: `${config.HOST}/tasks/t1` },
  });
  expect(session.logout).toHaveBeenCalledTimes(logouts);
  expect(reports).toHaveLength(reported);
  expect(JSON.stringify(reports)).not.toMatch(/s3cret|t34m/);
});

it('signs out once, however many requests hear that the session has ended', async () => {
  answer = { status: 401, body: '{"status":441}' };
  session.team = 'ended';
  const requests = ['tasks', 'projects'].map((url) => AjaxService({ method: 'get', url }));
  await Promise.allSettled(requests);
  expect(session.logout).toHaveBeenCalledTimes(1);
});

it('keeps a new session when the former one’s last answer arrives', async () => {
  answer = { status: 401, body: '{"status":441}' };
  const failure = AjaxService({ method: 'get', url: 'tasks' });
  session.team = 'next';
  await expect(failure).rejects.toMatchObject({ status: 401 });
  expect(session.logout).not.toHaveBeenCalled();
});

it('counts a success without content as a silent failure, and one that is no JSON as a failure', async () => {
  answer = { status: 200, body: 'null' };
  await expect(AjaxService({ method: 'get', url: 'tasks' })).rejects.toMatchObject({
    silent: true,
    response: { status: 'no data' },
  });
  answer = { status: 200, body: '<html>' };
  await expect(AjaxService({ method: 'get', url: 'tasks' })).rejects.toThrow(SyntaxError);
  expect(() => validateResponse({ data: { id: 0 } }, 'id')).toThrow('Invalid response');
});

it.each([
  [401, '{"status":401}', true],
  [401, '{"status":"error","message":"Unauthorized"}', true],
  [401, 'Unauthorized', true],
  [200, '{"status":404}', false],
  [429, '{"status":429}', false],
  [502, '<html>', false],
])('tells a refusal from a service that can’t answer: %i %s', async (status, body, isRefused) => {
  answer = { status, body };
  const outcome = AjaxService({ method: 'get', url: 'tasks' }).then(() => false, isRefusal);
  expect(await outcome).toBe(isRefused);
});

it('gives an empty list where the service writes null for one, and leaves every other null', async () => {
  const body = { items: [{ labels: null, fields: null, due_date: null, attachments: [{ labels: null }] }] };
  answer = { status: 200, body: JSON.stringify(body) };
  const { data } = await AjaxService({ method: 'get', url: 'tasks' });
  expect(data.items).toEqual([{ labels: [], fields: null, due_date: null, attachments: [{ labels: [] }] }]);
});

it('keeps running in the background until the last request has ended', async () => {
  const log: string[] = [];
  jest.spyOn(backgroundTimer, 'start').mockImplementation(() => void log.push('start'));
  jest.spyOn(backgroundTimer, 'stop').mockImplementation(() => void log.push('stop'));
  answer = { status: 200, body: '{"ok":true}', delayMs: 500 };
  const upload = AjaxService({ method: 'post', url: 'files' }).then(() => log.push('uploaded'));
  while (!received.length) await new Promise((resolve) => setTimeout(resolve, 5));
  answer = { status: 500, body: '' };
  await AjaxService({ method: 'get', url: 'tasks' }).catch(() => log.push('small one failed'));
  await upload;
  expect(log).toEqual(['start', 'small one failed', 'stop', 'uploaded']);
});
