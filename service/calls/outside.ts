import { everyone } from '../access';
import { blank } from '../blank';
import { done, take, type AccountCall, type Calls, type TeamCall } from '../call';
import { find, newId, Refusal, type Row } from '../world';

// Accounts and calendars of outside services.

type AnyCall = AccountCall & Partial<TeamCall>;

/** The user's own outside accounts, or those that one member linked for the whole team. */
function linkedAccounts({ account, team }: AnyCall, ofTeam: boolean): Row[] {
  if (ofTeam && !team) throw new Refusal(401, 'This call needs a team');
  return ofTeam ? [...team!.external_accounts.values()] : (account.outside ?? []);
}

function linkAccount(call: AnyCall) {
  const { account, team, world, body } = call;
  const linked = blank.external_account({ provider: body.provider, team: !!body.team });
  if (linked.team) {
    if (!team) throw new Refusal(401, 'This call needs a team');
    team.external_accounts.set(linked.id, linked);
    world.tell(team, everyone(team), 'account_linked', linked);
  } else {
    account.outside = [...(account.outside ?? []), linked];
    world.tellAccounts([account.id], 'account_linked', linked);
  }
  return { id: linked.id };
}

function unlinkAccount({ account, team, world, params }: AnyCall) {
  const id = params.id!;
  if (team?.external_accounts.delete(id)) world.tell(team, everyone(team), 'account_unlinked', { id });
  else {
    account.outside = (account.outside ?? []).filter((one: Row) => one.id !== id);
    world.tellAccounts([account.id], 'account_unlinked', { id });
  }
  return done;
}

export const anyOutsideCalls: Calls<AnyCall> = {
  'GET accounts': (call) => ({ accounts: linkedAccounts(call, call.query.team === 'true') }),
  'POST accounts': linkAccount,
  'DELETE accounts/{id}': unlinkAccount,
  'GET accounts/{id}/token': () => done,
  'GET sso_accounts': () => ({ accounts: [] }),
  'DELETE sso_accounts/{id}': unlinkAccount,
};

const isSame = (one: any, other: any) =>
  one.provider === other.provider && one.calendarId === other.calendarId && one.type === other.type;

const connect = (isOn: boolean) => (call: TeamCall) => {
  const { team, me, world, body } = call;
  const own = team.calendars.get(me.id) ?? { id: me.id, calendars: [] };
  const others = own.calendars.filter((one: any) => !body.calendars.some((given: any) => isSame(one, given)));
  team.calendars.set(me.id, { ...own, calendars: isOn ? [...others, ...body.calendars] : others });
  const event = isOn ? 'connected_calendars_added' : 'connected_calendars_deleted';
  world.tell(team, [me.id], event, { calendars: body.calendars });
  return done;
};

const calendarOf = ({ world, params }: TeamCall): Row =>
  find(world.calendars, `${params.provider}/${params.id}`);

/** Each provider has its own names for the same things. */
const inWordsOf = (provider: string, { id, summary, ...rest }: Row) =>
  provider === 'google' ? { id, summary, ...rest } : { id, name: summary, subject: summary, ...rest };

export const outsideCalls: Calls<TeamCall> = {
  'GET users/me/calendars': ({ team, me }) => ({
    calendars: team.calendars.get(me.id)?.calendars ?? [],
    hasMore: false,
  }),
  'POST users/me/calendars': connect(true),
  'DELETE users/me/calendars': connect(false),

  'GET {provider}/calendars': ({ world, params }) => {
    const provider = params.provider!;
    const own = [...world.calendars.values()].filter((calendar) => calendar.provider === provider);
    const rows = own.map(({ calendarId, summary }) => inWordsOf(provider, { id: calendarId, summary }));
    return provider === 'google' ? { items: rows } : { value: rows };
  },
  'POST {provider}/calendars': ({ world, params, body }) => {
    const calendarId = newId();
    const id = `${params.provider}/${calendarId}`;
    world.calendars.set(id, { id, calendarId, provider: params.provider, summary: body.summary, events: [] });
    return { id: calendarId };
  },
  'GET {provider}/calendars/{id}': (call) => {
    const { calendarId, summary } = calendarOf(call);
    return inWordsOf(call.params.provider!, { id: calendarId, summary });
  },
  'GET {provider}/calendars/{id}/events': (call) => {
    const provider = call.params.provider!;
    const events = calendarOf(call).events.map((event: Row) => inWordsOf(provider, event));
    if (provider !== 'google') return { value: events };
    const start = Number(call.query.pageToken ?? 0);
    // Also the demo's short calendars take several pages, and long ones not many more.
    const next = start + Math.max(5, Math.ceil(events.length / 4));
    return {
      items: events.slice(start, next),
      ...(next < events.length && { nextPageToken: String(next) }),
    };
  },
  'POST {provider}/calendars/{id}/events': (call) => {
    const event = { id: newId(), ...take(call.body, 'start end summary description') };
    calendarOf(call).events.push(event);
    return { id: event.id };
  },
  'PUT {provider}/calendars/{id}/events/{event_id}': (call) => {
    const event = calendarOf(call).events.find(({ id }: Row) => id === call.params.event_id);
    Object.assign(event ?? {}, take(call.body, 'start end summary description'));
    return done;
  },
  'DELETE {provider}/calendars/{id}/events/{event_id}': (call) => {
    const calendar = calendarOf(call);
    calendar.events = calendar.events.filter(({ id }: Row) => id !== call.params.event_id);
    return done;
  },
  'DELETE {provider}/calendars/{id}/sync_events': () => done,
  'POST {provider}/calendars/{id}/watch': () => done,
  'DELETE {provider}/calendars/{id}/watch': () => done,

  // Short links
  'GET api/shorten': ({ world, query, address }) => ({
    link: `${world.appAddress ?? address}/${Buffer.from(query.url ?? '').toString('base64url')}`,
  }),
  'GET api/unshorten/{code}': ({ params }) => ({ url: Buffer.from(params.code!, 'base64url').toString() }),
};
