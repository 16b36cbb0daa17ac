import { existsSync, readFileSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import path from 'node:path';

import { localise, Page, type Upload } from './call';
import { answerAsOther } from './other_services';
import { answer, findRoute, type Request } from './router';
import { Refusal, type World } from './world';

const contentTypes: Record<string, string> = {
  html: 'text/html; charset=utf-8',
  js: 'text/javascript; charset=utf-8',
  json: 'application/json',
  map: 'application/json',
  css: 'text/css; charset=utf-8',
  svg: 'image/svg+xml',
  png: 'image/png',
  jpg: 'image/jpeg',
  gif: 'image/gif',
  ico: 'image/x-icon',
  ttf: 'font/ttf',
  woff2: 'font/woff2',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
};

/** The app sets its clock by the service's. */
const getHeaders = () => ({ ...corsHeaders, Date: new Date().toUTCString() });

const corsHeaders = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers':
    'Accept, Authorization, Content-Type, Device-Id, APP-Version, x-timestamp, url',
  'Access-Control-Expose-Headers': 'Date',
  'Access-Control-Max-Age': '86400',
};

/** A page or a picture that somebody has uploaded must not run as a part of the web app, which has the same address. */
const uploadHeaders = { 'Content-Security-Policy': 'sandbox', 'X-Content-Type-Options': 'nosniff' };

/** Fields in which a user may write "true", "null" or "[1]" and mean the text. */
const textFields = new Set(['text', 'name', 'description', 'password', 'email', 'code', 'url', 'nice_id']);

function readText(field: string, text: string): unknown {
  if (textFields.has(field) || !/^(true|false|null|[[{].*)$/s.test(text)) return text;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** The parts of a multipart body. Its first line is what stands between them. */
function* readParts(bytes: Buffer) {
  const border = bytes.subarray(0, bytes.indexOf('\r\n'));
  let start = border.length + 2;
  for (let end; (end = bytes.indexOf(border, start)) > 0; start = end + border.length + 2) {
    const headEnd = bytes.indexOf('\r\n\r\n', start);
    const head = bytes.toString('utf8', start, headEnd);
    const find = (pattern: RegExp) => pattern.exec(head)?.[1]?.replaceAll('%22', '"');
    yield {
      field: find(/[; ]name="(.*?)"/i)!,
      name: find(/filename="(.*?)"/i),
      type: find(/^content-type: *(.*)$/im) ?? 'application/octet-stream',
      content: bytes.subarray(headEnd + 4, end - 2),
    };
  }
}

async function readBody(request: IncomingMessage): Promise<{ body: any; uploads: Upload[] }> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part as Buffer);
  const bytes = Buffer.concat(parts);
  const type = request.headers['content-type'];
  if (type?.startsWith('application/x-www-form-urlencoded')) {
    return { body: Object.fromEntries(new URLSearchParams(bytes.toString())), uploads: [] };
  }
  if (!type?.startsWith('multipart/')) {
    return { body: bytes.length ? JSON.parse(bytes.toString()) : undefined, uploads: [] };
  }
  const body: Record<string, any> = {};
  const uploads: Upload[] = [];
  for (const { field, name, type, content } of readParts(bytes)) {
    if (name !== undefined) {
      uploads.push({ field, name, type, bytes: content });
      continue;
    }
    const read = readText(field, content.toString());
    body[field] = field in body ? [body[field], read].flat() : read;
  }
  return { body, uploads };
}

/** What a test asked for: the next calls of this kind come late, or are refused. */
interface Disturbance {
  method?: string;
  path: string;
  status?: number;
  message?: string;
  delay?: number;
  times?: number;
}

export interface Options {
  world: World;
  webRoot?: string;
  dropSockets: () => void;
}

export function createHandler({ world, webRoot, dropSockets }: Options) {
  const root = webRoot && path.resolve(webRoot) + path.sep;
  const disturbances: Disturbance[] = [];

  async function disturb(method: string, pathname: string): Promise<void> {
    const name = findRoute(method, pathname)?.route.name.split(' ')[1];
    const index = disturbances.findIndex(
      (one) => (!one.method || one.method.toUpperCase() === method) && [pathname, name].includes(one.path),
    );
    const found = disturbances[index];
    if (!found) return;
    found.times = (found.times ?? 1) - 1;
    if (found.times <= 0) disturbances.splice(index, 1);
    if (found.delay) await new Promise((resolve) => setTimeout(resolve, found.delay));
    if (found.status) throw new Refusal(found.status, found.message ?? 'Refused by a test');
  }

  /** For tests: what a user would otherwise find in the post, and troubles on demand. */
  const testCalls: Record<string, (body: any) => unknown> = {
    'GET test/mails': () => ({ mails: world.mails }),
    'POST test/drop-sockets': () => (dropSockets(), {}),
    'POST test/disturb': (body: Disturbance) => (disturbances.push(body), {}),
  };

  function fileAt(pathname: string): Page | null {
    const upload = world.uploads.get(pathname.replace(/^uploads\//, ''));
    if (upload) return new Page(upload.bytes, upload.type);
    if (pathname === 'doc-mobile') return new Page(readFileSync(path.join(__dirname, 'doc_editor.html')));
    if (/^locales\/en\/[\w-]+\.json$/.test(pathname)) return new Page('{}', contentTypes.json);
    const file = root && path.join(root, decodeURIComponent(pathname));
    if (!file || !file.startsWith(root) || !existsSync(file) || !statSync(file).isFile()) return null;
    return new Page(
      readFileSync(file),
      contentTypes[path.extname(file).slice(1)] ?? 'application/octet-stream',
    );
  }

  /** The web app answers to every address that a browser opens, except the pages of the sign-in. */
  function pageAt(request: IncomingMessage, pathname: string): Page | null {
    const file = fileAt(pathname);
    if (file || !root) return file;
    const isPageLoad = request.headers.accept?.includes('text/html') && !/^(auth|common)\//.test(pathname);
    return isPageLoad || !findRoute('GET', pathname) ? fileAt('index.html') : null;
  }

  async function respond(request: IncomingMessage, address: string): Promise<unknown> {
    const { method = 'GET', url = '/' } = request;
    const pathname = new URL(url, address).pathname.slice(1);
    const other = answerAsOther(world, url, address);
    if (other) {
      await disturb(method, pathname);
      return other;
    }
    const page = method === 'GET' && !pathname.startsWith('test/') && pageAt(request, pathname);
    if (page) return page;
    const { body, uploads } = await readBody(request);
    const test = testCalls[`${method} ${pathname}`];
    if (test) return test(body);
    await disturb(method, pathname);
    const headers = request.headers as Record<string, string>;
    const whole: Request = { world, method, url, address, headers, body, uploads };
    return answer(whole);
  }

  return async (request: IncomingMessage, response: ServerResponse): Promise<void> => {
    const address = `http://${request.headers.host}`;
    if (request.method === 'OPTIONS') {
      response.writeHead(204, corsHeaders).end();
      return;
    }
    try {
      const result = await respond(request, address);
      if (result instanceof Page) {
        const isUpload = request.url?.startsWith('/uploads/');
        response.writeHead(200, {
          ...getHeaders(),
          ...(isUpload && uploadHeaders),
          'Content-Type': result.type,
        });
        response.end(result.body);
        return;
      }
      response.writeHead(200, { ...getHeaders(), 'Content-Type': 'application/json' });
      response.end(localise(JSON.stringify(result), address));
    } catch (error) {
      const { message } = error as Error;
      const status = error instanceof Refusal ? error.status : 500;
      if (!(error instanceof Refusal)) console.error(`${request.method} ${request.url}`, error);
      response.writeHead(status, { ...getHeaders(), 'Content-Type': 'application/json' });
      response.end(JSON.stringify({ status, message, data: { message } }));
    }
  };
}
