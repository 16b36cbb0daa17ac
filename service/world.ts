import { randomBytes } from 'node:crypto';

/** A record as it goes over the wire. The service stores records without judging them, so its fields are open. */
export interface Row {
  id: string;
  [field: string]: any;
}
export type Table = Map<string, Row>;

const tableNames = [
  'annotations',
  'apps',
  'automations',
  'chats',
  'checklists',
  'docs',
  'embeds',
  'external_accounts',
  'favorite_folders',
  'favorites',
  'fields',
  'files',
  'folders',
  'forms',
  'goal_groups',
  'goals',
  'labels',
  'members',
  'messages',
  'milestones',
  'notifications',
  'project_templates',
  'projects',
  'roles',
  'rules',
  'statuses',
  'subteams',
  'task_groups',
  'tasks',
  'tasks_layouts',
  'templates',
  'time',
  // One record for each member, under the member's id.
  'follows',
  'states',
  'calendars',
] as const;
export type TableName = (typeof tableNames)[number];
export type Team = { id: string; record: Row } & Record<TableName, Table>;

// How an account signed in, when not by its password alone. Tokens carry the place in this list.
const providers = ['google', 'microsoft', 'code', 'saml'] as const;
export type Provider = (typeof providers)[number];

export interface Session {
  account: Row;
  provider?: Provider;
  team?: Team;
  me?: Row;
}

export interface Frame {
  type: string;
  payload?: unknown;
  team_id?: string;
}

export interface Mail {
  to: string;
  subject: string;
  code?: string;
  link?: string;
}

/** Thrown by a call that is not allowed or makes no sense; the caller gets the status and the message. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

export const newId = () => randomBytes(5).toString('hex');
export const isoNow = () => new Date().toISOString();

export function find(table: Table, id: unknown): Row {
  const row = table.get(String(id));
  if (!row) throw new Refusal(404, 'Not found');
  return row;
}

/** The third part only makes the token unguessable: the app reads tokens and checks no signature. */
function makeToken(claims: object): string {
  const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
  return [part({ alg: 'none', typ: 'JWT' }), part(claims), randomBytes(12).toString('hex')].join('.');
}

const keptFrames = 5000;
const tokenSeconds = 30 * 24 * 3600;

/** Everything that one running service knows: accounts, teams, tokens, mails and what it told whom. */
export class World {
  readonly accounts: Table = new Map();
  /** Calendars of outside services, under provider and id, each with its events. */
  readonly calendars: Table = new Map();
  readonly teams = new Map<string, Team>();
  readonly sessions = new Map<string, Session>();
  readonly mails: Mail[] = [];
  /** The devices that want push messages, with the accounts they want them for. Nothing is ever sent to them. */
  pushDevices: { account: string; token: string }[] = [];
  /** Where the web app is served, when not by this service. */
  appAddress?: string;
  readonly uploads = new Map<string, { type: string; bytes: Buffer }>();
  private readonly frames: { at: number; to: Set<string>; frame: Frame }[] = [];

  /** Set by the socket: hands a frame to the open sockets of members and accounts, or of those in a doc. */
  send: (to: string[], frame: Frame) => void = () => {};

  /** Set by whoever shows the mails: none ever leaves the service. */
  onMail: (mail: Mail) => void = () => {};

  mail(mail: Mail): void {
    this.mails.push(mail);
    this.onMail(mail);
  }

  newTeam(record: Row): Team {
    const tables = Object.fromEntries(tableNames.map((name) => [name, new Map()])) as Record<
      TableName,
      Table
    >;
    const team = { id: record.id, record, ...tables };
    this.teams.set(team.id, team);
    return team;
  }

  findTeam(url: string): Team | undefined {
    return [...this.teams.values()].find((team) => team.record.url === url);
  }

  findAccount(email: unknown): Row | undefined {
    const wanted = String(email ?? '').toLowerCase();
    return [...this.accounts.values()].find((account) => account.email.toLowerCase() === wanted);
  }

  /** The teams that an account has joined, with its member record in each. */
  membershipsOf(account: Row): { team: Team; me: Row }[] {
    return [...this.teams.values()].flatMap((team) => {
      const me = [...team.members.values()].find((member) => member.user_id === account.id);
      return me && !me.pending ? [{ team, me }] : [];
    });
  }

  /** `samlTeam`: the team whose own sign-in page the user came from. */
  accountToken(account: Row, provider?: Provider, samlTeam: string | null = null): string {
    const exp = Math.floor(Date.now() / 1000) + tokenSeconds;
    const sso_provider = provider && provider !== 'saml' ? providers.indexOf(provider) : null;
    const token = makeToken({ email: account.email, sso_provider, saml_relay_state: samlTeam, exp });
    this.sessions.set(token, { account, provider });
    return token;
  }

  teamToken(account: Row, team: Team, me: Row): string {
    const exp = Math.floor(Date.now() / 1000) + tokenSeconds;
    const token = makeToken({ team_id: team.id, member_id: me.id, exp });
    this.sessions.set(token, { account, team, me });
    return token;
  }

  /** Sends an event of a team to some of its members, and keeps it for those who are away. */
  tell(team: Team, members: Iterable<string>, type: string, payload: unknown): void {
    this.deliver(members, { type, payload, team_id: team.id });
  }

  /** Sends an event that concerns the user whichever team is open; the app drops frames of other teams. */
  tellAccounts(accounts: Iterable<string>, type: string, payload: unknown): void {
    this.deliver(accounts, { type, payload });
  }

  /** Sends an event that is worth nothing later: to the sockets that have a doc open, or to people at once. */
  tellNow(team: Team, to: string[], type: string, payload: unknown): void {
    this.send(to, { type, payload, team_id: team.id });
  }

  private deliver(receivers: Iterable<string>, frame: Frame): void {
    const to = new Set(receivers);
    // A copy: records go on changing while the frame waits for those who missed it.
    const copy = JSON.parse(JSON.stringify(frame)) as Frame;
    this.frames.push({ at: Date.now(), to, frame: copy });
    if (this.frames.length > 2 * keptFrames) this.frames.splice(0, keptFrames);
    this.send([...to], copy);
  }

  missedFrames(receivers: string[], since: number): Frame[] {
    return this.frames
      .filter(({ at, to }) => at >= since && receivers.some((id) => to.has(id)))
      .map(({ frame }) => frame);
  }
}
