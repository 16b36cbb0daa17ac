import { createHmac } from 'node:crypto';

import { everyone } from '../access';
import { blank, initialsOf, profileOf } from '../blank';
import { done, page, pictureIn, take, type AccountCall, type Call, type Calls, type TeamCall } from '../call';
import { addSelfChat, addTeam } from '../new_team';
import { showTeam } from '../show';
import { browserPage, linksToApp } from '../browser_page';
import { newId, Refusal, type Provider, type Row, type Team, type World } from '../world';

/** A refusal that comes as a success, as some sign-in calls have it. */
const refused = (message: string) => ({ error: { details: { message } } });

const teamTokens = (world: World, account: Row) =>
  world.membershipsOf(account).map(({ team, me }) => ({
    token: world.teamToken(account, team, me),
    team: showTeam(team),
  }));

const signedIn = (world: World, account: Row, provider?: Provider) => ({
  master_token: world.accountToken(account, provider),
  team_tokens: teamTokens(world, account),
});

const separator = process.env.EXPO_PUBLIC_SIGNATURE_SEPARATOR ?? '::';

/** The app signs its request for a code a moment before it sends it, so the time in it may be a little older. */
function checkSignature({ headers, body }: Call): void {
  const { 'app-version': version, 'device-id': device = '', 'x-timestamp': time } = headers;
  const signatures = [0, 1, 2, 3, 4, 5].map((age) =>
    createHmac('sha256', device)
      .update([version, 'POST', '/verify', String(Number(time) - age), device].join(separator))
      .digest('hex'),
  );
  if (!signatures.includes(body.device_code)) throw new Refusal(403, 'This device could not be verified');
}

function sendCode({ world, body }: Call) {
  const code = String(Math.floor(1000 + Math.random() * 9000));
  world.mail({ to: body.email, subject: 'Your confirmation code', code });
  return done;
}

function checkCode(world: World, email: string, code: unknown): void {
  const mail = world.mails.findLast((one) => one.to === email && one.code);
  if (!mail || mail.code !== String(code)) throw new Refusal(400, 'This code is not right');
}

/** The page of an outside identity service: choose an account, then go back to the app by its log-in link. */
function signInPage(provider: Provider) {
  return ({ world, query, address }: Call) => {
    const account = world.findAccount(query.email);
    if (!account) {
      const link = (email: string) => `?${new URLSearchParams({ email, team: query.team ?? '' })}`;
      return browserPage(
        'Sign in',
        [...world.accounts.values()]
          .slice(0, 5)
          .map(({ email, name }) => `<a href="${link(email)}">Continue as ${name}</a>`)
          .join(''),
      );
    }
    const token = world.accountToken(account, provider, query.team || null);
    return browserPage('Sign in', linksToApp(world.appAddress ?? address, token));
  };
}

export const openCalls: Calls<Call> = {
  'POST auth/signin': ({ world, body }) => {
    const account = world.findAccount(body.email);
    if (!account || !account.password || account.password !== body.password) {
      return refused('The email or the password is not right.');
    }
    if (account.code) return { master_token: '', team_tokens: [], additionalAuth: true };
    return signedIn(world, account);
  },
  'POST auth/signin/2fa_token': ({ world, body }) => {
    const account = world.findAccount(body.email);
    if (!account || account.password !== body.password || account.code !== String(body.token)) {
      throw new Refusal(400, 'This code is not right');
    }
    return signedIn(world, account, 'code');
  },
  'POST auth/apple': ({ world, body }) => {
    if (!body.idToken) return refused('The sign-in was not completed.');
    const email = body.email ?? 'apple@zidorizu.test';
    const known = world.findAccount(email);
    const account = known ?? blank.account({ email, name: body.name ?? 'Apple User' });
    world.accounts.set(account.id, account);
    return { token: world.accountToken(account), signup: !known };
  },
  'POST auth/check_email': ({ world, body }) => ({ used: !!world.findAccount(body.email) }),
  'POST auth/logout': ({ world, body }) => {
    for (const token of body?.expire_tokens ?? []) world.sessions.delete(token);
    return done;
  },

  'POST verify': (call) => {
    checkSignature(call);
    checkIsFree(call.world, call.body.email);
    return sendCode(call);
  },
  'POST verify/invited': sendCode,
  'POST verify/check': ({ world, body }) => {
    checkCode(world, body.email, body.code);
    return { data: { email: body.email } };
  },
  'POST auth/signup': (call) => {
    const { world, body } = call;
    checkCode(world, body.email, body.code);
    checkIsFree(world, body.email);
    const given = {
      ...take(body, 'email name password language time_format theme'),
      ...pictureIn(call, 'avatar'),
    };
    const invited = world.findAccount(body.email);
    const account = blank.account({ ...given, ...(invited && { id: invited.id }) });
    world.accounts.set(account.id, account);
    return { id: account.id, master_token: world.accountToken(account) };
  },

  'POST auth/password/forgot': ({ world, body, address }) => {
    const account = world.findAccount(body.email);
    if (account) {
      account.reset_token = newId();
      const query = new URLSearchParams({ token: account.reset_token, email: account.email });
      const link = `${address}/auth/reset?${query}`;
      world.mail({ to: account.email, subject: 'Reset your password', link });
    }
    return done;
  },
  'POST auth/password/reset': ({ world, body }) => {
    const account = world.findAccount(body.email);
    if (!account?.reset_token || account.reset_token !== body.token)
      throw new Refusal(400, 'This link has expired');
    Object.assign(account, { password: body.password, reset_token: undefined });
    return done;
  },

  'POST auth/invite/check': ({ world, body }) => {
    invitedBy(world, body.token);
    return done;
  },
  'POST auth/invite/accept': ({ world, body }) => {
    const { team, member } = invitedBy(world, body.token);
    const account = world.accounts.get(member.user_id)!;
    Object.assign(account, take(body, 'name password theme language time_format'));
    account.initials = initialsOf(account.name);
    accept(world, team, member, profileOf(account));
    return done;
  },

  'GET auth/google': signInPage('google'),
  'GET auth/microsoft': signInPage('microsoft'),
  'GET auth/microsoft/callback': signInPage('microsoft'),
  'GET common/oauth2/v2.0/authorize': signInPage('microsoft'),
  'GET auth/saml': signInPage('saml'),
  'GET api/team/saml_url': ({ world, query, address }) => {
    const team = world.findTeam(query.team_url ?? '');
    return team?.record.saml_relay_state
      ? { saml_login_url: `${address}/auth/saml?team=${team.record.saml_relay_state}` }
      : done;
  },
  'GET users/sso_providers/{email}': () => ({ sso_providers: [] }),
  'GET api/use_backup_domain': () => ({ use_backup_domain: false }),
  'POST log': () => done,
};

/** Whoever was invited has an account before they have ever signed in. */
function checkIsFree(world: World, email: unknown): void {
  const account = world.findAccount(email);
  if (account && (account.password || world.membershipsOf(account).length))
    throw new Refusal(409, 'This email is already in use');
}

export function invitedBy(world: World, token: unknown): { team: Team; member: Row } {
  for (const team of world.teams.values()) {
    const member = [...team.members.values()].find((one) => one.pending && one.invite_token === token);
    if (member && token) return { team, member };
  }
  throw new Refusal(400, 'This invitation has expired');
}

function accept(world: World, team: Team, member: Row, profile = {}): void {
  Object.assign(member, { ...profile, id: member.id, pending: false });
  addSelfChat(team, member);
  for (const { user_in_question } of team.notifications.values()) {
    if (user_in_question?.id === member.id) user_in_question.name = member.name;
  }
  world.tell(team, everyone(team), 'user_updated', member);
  world.tell(team, everyone(team), 'invite_accept', member);
}

export const accountCalls: Calls<AccountCall> = {
  'GET auth/tokens': ({ world, account }) => ({ team_tokens: teamTokens(world, account) }),
  'POST auth/slack': () => done,
  'GET api/team/available-teams': () => done,

  'POST teams': (call) => {
    const { world, account, body } = call;
    if (!/^[a-z0-9-]+$/i.test(body.url ?? ''))
      throw new Refusal(400, 'The URL may hold letters, digits and "-"');
    if (world.findTeam(body.url)) throw new Refusal(409, 'This URL is already taken');
    const fields = 'url name client_chat_disabled chatDisabled:chat_disabled';
    const team = addTeam(world, account, { ...take(body, fields), ...pictureIn(call, 'logo') });
    return { ...showTeam(team), token: world.teamToken(account, team, [...team.members.values()][0]!) };
  },
  'POST teams/join': ({ world, account, body }) => {
    for (const id of body.team_ids ?? []) {
      const team = world.teams.get(id);
      const member = [...(team?.members.values() ?? [])].find(({ user_id }) => user_id === account.id);
      if (team && member?.pending) accept(world, team, member);
    }
    return done;
  },
  'GET teams/linked_teams': ({ world, account }) =>
    linkedTo(world, account).map((linked) => ({
      master_token: world.accountToken(linked),
      teams: world.membershipsOf(linked).map(({ team }) => showTeam(team)),
    })),
  'GET teams/access/{url}': ({ world, account, provider, params }) => {
    const no = (reason: string, more = {}) => ({ has_access: false, reason, ...more });
    const team = world.findTeam(params.url!);
    if (!team) return no('NotFound');
    const membership = world.membershipsOf(account).find((one) => one.team === team);
    if (!membership) return no('NotJoined');
    const { login_policy, saml_enabled } = team.record;
    const accepted: Record<string, string[]> = { any_sso: ['google', 'microsoft'], tfa: ['code'] };
    if (login_policy && !(accepted[login_policy] ?? [login_policy]).includes(provider ?? '')) {
      return login_policy === 'tfa' ? no('TFA') : no('SSO', { additional_info: login_policy });
    }
    if (saml_enabled && provider !== 'saml') return no('SAML');
    return { has_access: true, token: world.teamToken(account, team, membership.me) };
  },

  // Other accounts of the same person, whose teams the app offers beside the user's own.
  'GET users/me/linked_accounts': ({ world, account }) => ({
    linked_accounts: linkedTo(world, account).map(linkedRecord),
  }),
  'POST users/me/linked_accounts': ({ world, account, body }) => {
    const other = world.findAccount(body.account_email);
    if (account.password !== body.password || !other || other.password !== body.account_password) {
      throw new Refusal(403, 'The email or the password is not right');
    }
    account.linked = [...new Set([...(account.linked ?? []), other.id])];
    return linkedRecord(other);
  },
  'DELETE users/me/linked_accounts': ({ world, account, body }) => {
    const other = world.findAccount(body.account_email);
    account.linked = (account.linked ?? []).filter((id: string) => id !== other?.id);
    return done;
  },
};

const linkedTo = (world: World, account: Row): Row[] =>
  (account.linked ?? []).flatMap((id: string) => world.accounts.get(id) ?? []);
const linkedRecord = ({ id, name, email }: Row) => ({
  account_id: id,
  account_name: name,
  account_email: email,
});

export const anyCalls: Calls<AccountCall & Partial<TeamCall>> = {
  'GET teams': (call) => {
    if (call.query.current === 'true') {
      if (!call.team) throw new Refusal(401, 'This call needs a team');
      return showTeam(call.team);
    }
    const teams = call.world.membershipsOf(call.account).map(({ team }) => showTeam(team));
    const answer = page(call, 'items', teams);
    return { ...answer, teams: { items: answer.items } };
  },
  'GET api/team': () => done,
  'GET api/members/basicinfo': () => done,
};
