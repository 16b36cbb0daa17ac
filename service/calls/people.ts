import { everyone } from '../access';
import { initialsOf, profileOf } from '../blank';
import { done, page, pictureIn, take, type AccountCall, type Calls, type TeamCall } from '../call';
import { invite, mailInvitation } from '../invite';
import { kinds } from '../kinds';
import { add, edit, idList, target } from '../resource';
import { demand } from '../rights';
import { showTeam } from '../show';
import { find, Refusal, type Row, type Team, type World } from '../world';
import { stopTimersOf } from './lists';
import { leaveProjects } from './projects';

const profileFields =
  'tz tz_offset tz_iana theme name email date_format time_format week_start language notificationSettings';

/** Changes the account and repeats it in every team: people see each other only through their team. */
function editAccount({ world, account }: AccountCall, changes: Record<string, any>): void {
  Object.assign(account, changes);
  const { password: _password, ...profile } = changes;
  for (const { team, me } of world.membershipsOf(account)) {
    Object.assign(me, profile);
    world.tell(team, everyone(team), 'user_updated', me);
  }
}

/** The app sends an emptied field as it is. */
function checkName(name: unknown, problem: string): void {
  if (typeof name === 'string' && !name.trim()) throw new Refusal(400, problem);
}

function checkPassword(account: Row, password: unknown): void {
  if (account.password !== password) throw new Refusal(403, 'Wrong password');
}

export function removeMember(call: TeamCall, member: Row): void {
  const { team, world } = call;
  stopTimersOf(call, member.id);
  leaveProjects(call, member.id);
  const event = member.pending ? 'invite_cancel' : 'member_removed';
  world.tell(team, everyone(team), event, { member_id: member.id });
  team.members.delete(member.id);
  for (const subteam of team.subteams.values()) {
    subteam.members = subteam.members.filter((id: string) => id !== member.id);
  }
  for (const doc of team.docs.values()) doc.members = doc.members.filter(({ id }: Row) => id !== member.id);
  for (const [token, session] of world.sessions) if (session.me === member) world.sessions.delete(token);
}

function forgetDevice({ world, account, body }: AccountCall) {
  world.pushDevices = world.pushDevices.filter(
    ({ account: id, token }) => id !== account.id || token !== body.firebase_token,
  );
  return done;
}

const setting = (isOn: boolean) => (call: TeamCall) => {
  const { me, world, team, body } = call;
  const { type, action, transport = 'mobile' } = body;
  const others = (me.notificationSettings[transport] ?? []).filter(
    (one: any) => one.type !== type || one.action !== action,
  );
  const settings = isOn ? [...others, { type, action, transport }] : others;
  me.notificationSettings = { ...me.notificationSettings, [transport]: settings };
  world.tell(team, [me.id], 'notification_settings_change', { type, action, transport, enabled: isOn });
  return done;
};

function setStatus(call: TeamCall, body = call.body) {
  const given = take(body, kinds['user-statuses'].fields);
  return add(call, kinds['user-statuses'], { ...given, user_id: call.account.id });
}

/** A record of the member's own that keeps whatever the app puts into it. */
function ownRecord(team: Team, table: 'states' | 'follows' | 'calendars', me: Row): Row {
  const record = team[table].get(me.id) ?? { id: me.id };
  team[table].set(me.id, record);
  return record;
}

const follow = (isOn: boolean) => (call: TeamCall) => {
  const record = ownRecord(call.team, 'follows', call.me);
  const id = call.params.id!;
  record.ids = (record.ids ?? []).filter((one: string) => one !== id);
  if (isOn) record.ids.push(id);
  const event = isOn ? 'user_subscribed' : 'user_unsubscribed';
  call.world.tell(call.team, [call.me.id], event, { association_id: id });
  return { data: { id } };
};

const saveState = (change: (state: Row, call: TeamCall) => void) => (call: TeamCall) => {
  change(ownRecord(call.team, 'states', call.me), call);
  return done;
};

const rolesOf = ({ roles }: Team) => [...roles.values()];

export const accountPeopleCalls: Calls<AccountCall> = {
  'PUT users/me': (call) => {
    const { tour_passed, help_skipped } = call.body;
    const given = { ...take(call.body, profileFields), ...pictureIn(call, 'avatar') } as Record<string, any>;
    checkName(given.name, 'You need a name');
    if (given.name) given.initials = initialsOf(given.name);
    if (given.tz_offset !== undefined) given.tz_offset = Number(given.tz_offset);
    if (tour_passed) given.passed_tours = [...new Set([...call.account.passed_tours, tour_passed])];
    if (help_skipped) given.skipped_help = [...new Set([...call.account.skipped_help, help_skipped])];
    editAccount(call, given);
    return done;
  },
  'PUT users/me/email': (call) => {
    checkPassword(call.account, call.body.password);
    if (call.world.findAccount(call.body.email)) throw new Refusal(409, 'This email is already in use');
    editAccount(call, { email: call.body.email });
    return done;
  },
  'PUT users/me/password': (call) => {
    checkPassword(call.account, call.body.old_password);
    editAccount(call, { password: call.body.new_password });
    return done;
  },
  'DELETE users/me': ({ world, account }) => {
    for (const { team, me } of world.membershipsOf(account)) {
      world.tell(team, everyone(team), 'member_left', { member_id: me.id });
      team.members.delete(me.id);
    }
    world.accounts.delete(account.id);
    for (const [token, session] of world.sessions)
      if (session.account === account) world.sessions.delete(token);
    return done;
  },
  'POST users/me/push-notifications': (call) => {
    forgetDevice(call);
    call.world.pushDevices.push({ account: call.account.id, token: call.body.firebase_token });
    return done;
  },
  'DELETE users/me/push-notifications': forgetDevice,
};

export const anyPeopleCalls: Calls<AccountCall & Partial<TeamCall>> = {
  'GET users/me': ({ account, me, query }) => (query.type === 'master' || !me ? profileOf(account) : me),
};

export const peopleCalls: Calls<TeamCall> = {
  'GET members/story_points': () => done,
  'POST members/{id}': (call) => {
    const member = target(call, kinds.members);
    mailInvitation(call, member);
    return done;
  },
  'PUT members/{id}': (call) => {
    const member = target(call, kinds.members);
    const { role } = call.body;
    if (role) {
      const own = call.team.roles.get(role);
      const name = own?.default
        ? own.name
        : ['owner', 'manager', 'regular', 'client'].includes(role)
          ? role
          : 'custom';
      Object.assign(member, { role: name, role_id: name === 'custom' ? role : null });
      const payload = { member_id: member.id, new_role: name, role_id: member.role_id };
      call.world.tell(call.team, everyone(call.team), 'role_changed', payload);
      call.world.tell(call.team, everyone(call.team), 'user_updated', member);
    }
    edit(call, kinds.members, member, take(call.body, 'story_points_capacity'));
    return done;
  },
  'DELETE members/{id}': (call) => {
    const member = target(call, kinds.members);
    const { project_id, only_projects } = call.query;
    const isFromProject = !!project_id || only_projects === 'true';
    const fromTeam = member.pending ? 'inviteToTeam' : 'removeFromTeam';
    if (member !== call.me) {
      const project = call.team.projects.get(project_id ?? '');
      demand(call, isFromProject ? 'removeFromProject' : fromTeam, project?.owner);
    }
    if (isFromProject) leaveProjects(call, member.id, project_id);
    else removeMember(call, member);
    return done;
  },
  ...memberLabels(),

  'GET roles': ({ team }) => rolesOf(team),
  'PUT roles/permission/{id}': (call) => {
    const role = target(call, kinds.roles);
    const { permission } = call.body;
    role.permissions = [...new Set([...role.permissions, permission])];
    call.world.tell(call.team, everyone(call.team), 'role_permission_added', { id: role.id, permission });
    return done;
  },
  'DELETE roles/permission/{id}/{permission}': (call) => {
    const role = target(call, kinds.roles);
    const { permission } = call.params;
    role.permissions = role.permissions.filter((one: string) => one !== permission);
    call.world.tell(call.team, everyone(call.team), 'role_permission_removed', { id: role.id, permission });
    return done;
  },

  'PUT users/me/status': (call) => setStatus(call),
  'POST user-statuses': (call) => ({ resource: setStatus(call) }),
  'PUT users/me/settings': setting(true),
  'DELETE users/me/settings': setting(false),
  'GET users/me/subscriptions': ({ team, me }) => ownRecord(team, 'follows', me).ids ?? [],
  'POST {association}/{id}/subscribe': follow(true),
  'DELETE {association}/{id}/subscribe': follow(false),
  'GET users/me/events': (call) => {
    const frames = call.world.missedFrames([call.me.id, call.account.id], Date.parse(call.query.from ?? ''));
    return page(call, 'events', frames, 150);
  },
  'DELETE users/social': () => done,

  'GET state': ({ team, me }) => ownRecord(team, 'states', me),
  'POST state/chats': saveState((state, { body }) => (state.team_chats = { visible: body.ids })),
  'POST state/order': saveState((state, { body }) =>
    Object.assign(state, take(body, 'projects_order subteams_order')),
  ),
  'POST state/subteams': saveState((state, { body }) => (state.subteams = { collapsed: body.ids })),
  'POST state/subteams/{id}': saveState((state, { body, params }) => {
    const { [params.id!]: before, ...others } = state.subteams_config ?? {};
    state.subteams_config = { ...others, [params.id!]: { ...before, ...body } };
  }),
  'POST state/time_report': saveState((state, { body }) => (state.time_report = body)),

  // The team itself
  'PUT teams': (call) => {
    const { team, world, body } = call;
    const fields =
      'url name client_chat_disabled ignore_weekends login_policy time_tracking_provider ' +
      'team_opening_hours team_closing_hours team_timezone edit_others_messages_enabled chatDisabled:chat_disabled';
    const given = { ...take(body, fields), ...pictureIn(call, 'logo') } as Record<string, any>;
    const owner = world.findTeam(given.url);
    if (owner && owner !== team) throw new Refusal(409, 'This URL is already taken');
    checkName(given.name, 'A workspace needs a name');
    if (given.name) given.initials = initialsOf(given.name);
    Object.assign(team.record, given);
    world.tell(team, everyone(team), 'team_edited', { url: team.record.url, ...given });
    return done;
  },
  'PUT teams/saml/toggle': ({ team, world, body }) => {
    team.record.saml_enabled = !!body.enable;
    const { url, saml_enabled } = team.record;
    world.tell(team, everyone(team), 'team_edited', { url, saml_enabled });
    return done;
  },
  'DELETE teams': ({ team, world, me, account, body }) => {
    if (team.record.owner !== me.id) throw new Refusal(403, 'Only the owner can delete the workspace');
    const accounts = [...team.members.values()].map(({ user_id }) => user_id);
    world.teams.delete(team.id);
    if (body?.user) world.accounts.delete(account.id);
    for (const [token, session] of world.sessions) if (session.team === team) world.sessions.delete(token);
    world.tellAccounts(accounts, 'team_deleted', { url: team.record.url });
    return done;
  },
  'POST teams/invite': (call) => ({ invited: invite(call, call.body.invitees ?? []) }),
  'POST teams/leave': (call) => {
    const { team, world, me } = call;
    stopTimersOf(call, me.id);
    leaveProjects(call, me.id);
    world.tell(team, everyone(team), 'member_left', { member_id: me.id });
    team.members.delete(me.id);
    return done;
  },
  'POST teams/transfer': ({ team, world, me, body }) => {
    if (team.record.owner !== me.id) throw new Refusal(403, 'Only the owner can hand over the workspace');
    const next = find(team.members, body.member_id);
    Object.assign(me, { role: body.role ?? 'manager' });
    Object.assign(next, { role: 'owner', role_id: null });
    team.record.owner = next.id;
    for (const { id, role, role_id } of [me, next]) {
      world.tell(team, everyone(team), 'role_changed', { member_id: id, new_role: role, role_id });
    }
    const { url, owner } = team.record;
    world.tell(team, everyone(team), 'team_edited', { url, owner, members: showTeam(team).members });
    return done;
  },
  'GET teams/details': () => done,
  'POST teams/check/iprange': () => done,
};

function memberLabels(): Calls<TeamCall> {
  const lists = idList('members/{id}/labels', kinds.members, 'labels');
  const telling = (method: 'PUT' | 'DELETE', event: string) => (call: TeamCall) => {
    const payload = { member_id: call.params.id, labels: call.body.labels };
    call.world.tell(call.team, everyone(call.team), event, payload);
    return lists[`${method} members/{id}/labels`]!(call);
  };
  return {
    'PUT members/{id}/labels': telling('PUT', 'member_label_added'),
    'DELETE members/{id}/labels': telling('DELETE', 'member_label_removed'),
  };
}

/** Marks a member as there or away; the app shows a dot on the avatar. */
export function setOnline(world: World, team: Team, member: Row, online: boolean): void {
  if (member.online === online) return;
  member.online = online;
  world.tell(team, everyone(team), online ? 'user_online' : 'user_offline', { user_id: member.id });
}
