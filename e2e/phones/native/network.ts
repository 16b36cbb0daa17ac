import WebSocket from 'ws';
import type { System } from './bundle';
import type { Files } from './native';

/** Where the bundles look for the service. */
const BUILT_FOR = 'localhost:3001';
const EDGE = 'between-the-parts';

export interface Request {
  method: string;
  url: string;
  headers?: Record<string, string>;
  body?: { string?: string; formData?: Part[] } | null;
}

interface Part {
  headers: Record<string, string> | [string, string][];
  string?: string;
  uri?: string;
}

export interface Answer {
  status: number;
  headers: Record<string, string>;
  content: Buffer;
}

type Tell = (event: string, data: unknown) => void;

/** A network that leads to the service and lets nobody through to other companies' servers, as some do. */
export class Network {
  private sockets = new Map<number, WebSocket>();
  private isUp = true;

  constructor(
    private readonly system: System,
    private readonly service: string,
    private readonly files: Files,
    private readonly tell: Tell,
  ) {}

  /** Android tries another company's server by itself, and tells what came of it. */
  describe = () => ({
    type: this.isUp ? 'wifi' : 'none',
    isConnected: this.isUp,
    details: this.isUp ? {} : null,
    ...(this.system === 'android' && { isInternetReachable: false }),
  });

  setUp(isUp: boolean) {
    this.isUp = isUp;
    if (!isUp) this.dropSockets();
    this.tell('netInfo.networkStatusDidChange', this.describe());
  }

  private find(url: string): string {
    const { host } = new URL(this.service);
    const address = url.replace(BUILT_FOR, host);
    if (!this.isUp || new URL(address).host !== host) throw new Error(`${url} can't be reached`);
    return address;
  }

  async send({ method, url, headers = {}, body }: Request): Promise<Answer> {
    const form = body?.formData && this.write(body.formData);
    const answer = await fetch(this.find(url), {
      method,
      headers: { ...headers, ...(form && { 'Content-Type': `multipart/form-data; boundary=${EDGE}` }) },
      body: ['GET', 'HEAD'].includes(method) ? undefined : (form ?? body?.string),
    });
    const content = Buffer.from(await answer.arrayBuffer());
    if (!this.isUp) throw new Error('The connection was lost');
    return { status: answer.status, headers: Object.fromEntries(answer.headers), content };
  }

  /** As both systems write a form: each part with the headers that the app gave it. */
  private write(parts: Part[]): Uint8Array<ArrayBuffer> {
    const pieces = parts.flatMap(({ headers, string = '', uri }) => {
      const lines = Array.isArray(headers) ? headers : Object.entries(headers);
      const head = lines.map(([name, value]) => `${name}: ${value}\r\n`).join('');
      return [`--${EDGE}\r\n${head}\r\n`, uri ? this.files.read(uri) : string, '\r\n'];
    });
    return new Uint8Array(Buffer.concat([...pieces, `--${EDGE}--\r\n`].map((piece) => Buffer.from(piece))));
  }

  openSocket(url: string, id: number) {
    const fail = (error: unknown) => this.tell('websocketFailed', { id, message: String(error) });
    let socket: WebSocket;
    try {
      socket = new WebSocket(this.find(url));
    } catch (error) {
      return void setTimeout(fail, 0, error);
    }
    this.sockets.set(id, socket);
    socket.on('open', () => this.tell('websocketOpen', { id, protocol: '' }));
    socket.on('message', (data) => this.tell('websocketMessage', { id, type: 'text', data: String(data) }));
    socket.on('close', (code) => this.tell('websocketClosed', { id, code, reason: '' }));
    socket.on('error', fail);
  }
  sendBySocket = (text: string, id: number) => this.sockets.get(id)?.send(text);
  closeSocket = (id: number) => this.sockets.get(id)?.close();

  dropSockets() {
    for (const socket of this.sockets.values()) socket.terminate();
    this.sockets.clear();
  }
}
