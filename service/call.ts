import { newId, type Provider, type Row, type Team, type World } from './world';

export interface Upload {
  field: string;
  name: string;
  type: string;
  bytes: Buffer;
}

/** One request, read and checked. */
export interface Call {
  world: World;
  /** Scheme, host and port under which the caller reached the service. */
  address: string;
  params: Record<string, string>;
  query: Record<string, string>;
  body: any;
  uploads: Upload[];
  headers: Record<string, string | undefined>;
}
export interface AccountCall extends Call {
  account: Row;
  provider?: Provider;
}
export interface TeamCall extends AccountCall {
  team: Team;
  me: Row;
}

/** Calls by method and path, such as "PUT labels/{id}"; what a call returns is its answer. */
export type Calls<C extends Call> = Record<string, (call: C) => unknown>;

/** An answer that is not JSON. */
export class Page {
  constructor(
    readonly body: string | Buffer,
    readonly type = 'text/html; charset=utf-8',
  ) {}
}

export const done = {};

/** The fields of a body that a call takes: "name", or "name in the body:name in the record". */
export function take(body: any, fields: string): Record<string, any> {
  const taken: Record<string, any> = {};
  for (const field of fields.split(' ')) {
    const [from, to] = field.split(':') as [string, string?];
    if (body?.[from] !== undefined) taken[to ?? from] = body[from];
  }
  return taken;
}

/** One page of a list under the key `name`, with what every list answer says besides. */
export function page(call: Call, name: string, rows: unknown[], defaultLimit = 1000) {
  const offset = Number(call.query.offset ?? 0);
  const limit = Number(call.query.limit ?? defaultLimit);
  return { [name]: rows.slice(offset, offset + limit), hasMore: rows.length > offset + limit };
}

export const idsIn = (text?: string) => (text ? text.split(',') : []);

/**
 * Stands for the service's own address inside records. Phones, browsers and tests reach it under different
 * names, so each gets its own when the record goes out.
 */
export const here = 'service:/';
export const localise = (json: string, address: string) => json.replaceAll(here, `${address}/`);

/** Keeps a file and returns its address, which ends in the file's extension. */
export function keepFileAt(world: World, name: string, type: string, bytes: Buffer): string {
  const path = `${newId()}/${encodeURIComponent(name)}`;
  world.uploads.set(path, { type, bytes });
  return `${here}uploads/${path}`;
}

export const dropFileAt = (world: World, address: string) =>
  world.uploads.delete(address.replace(`${here}uploads/`, ''));

/** The address of a picture sent along under a field such as "avatar". */
export function pictureIn(call: Call, field: string): Record<string, string> {
  const upload = call.uploads.find((file) => file.field === field);
  return upload ? { [field]: keepFileAt(call.world, upload.name, upload.type, upload.bytes) } : {};
}
