import { convertToFormData } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import type { Id, LinkedAccount, TeamAccessAnswer, TeamRecord } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily } from './requests/families';
import { type Page, segment } from './requests/fields';
import type { Invitee } from './projects';
import { addReader } from './requests/refused_changes';
import { toMessage } from './requests/request_worker';

/** The account's teams. Some answers hold the list one level deeper: the result has `items` either way. */
export const fetchTeams = restCall(({ limit, offset }: Page, token?: string) =>
  get<{ items: TeamRecord[]; hasMore?: boolean }>(
    'teams',
    { limit, offset },
    { account: true, token, read: (body) => ({ ...body, items: body.items ?? body.teams?.items }) },
  ),
);

/** The other accounts that the user linked, each with its token and teams. */
export const fetchLinkedTeams = restCall(({ limit, offset }: Page, token?: string) =>
  get<LinkedAccount[]>('teams/linked_teams', { limit, offset }, { account: true, token }),
);

interface NewTeam {
  url?: string;
  name?: string;
  logo?: LocalFile | null;
  chat_disabled?: boolean;
  client_chat_disabled?: boolean;
  signup?: boolean;
  user_theme?: string;
}

export const createTeam = restCall((team: NewTeam) =>
  post<TeamRecord & { token: string }>(
    'teams',
    convertToFormData({
      url: team.url,
      name: team.name,
      logo: team.logo,
      chatDisabled: team.chat_disabled,
      client_chat_disabled: team.client_chat_disabled,
      signup: team.signup,
      user_theme: team.user_theme,
    }),
    { account: true, quiet: true },
  ),
);

/** The team of the token. */
export const fetchTeam = restCall((token?: string) => get<TeamRecord>('teams', { current: true }, { token }));

export const fetchTeamByToken = restCall((token?: string) => get('api/team', undefined, { token }));

/** Where the team's own sign-on page is; without an address it has none. */
export const getSAMLUrl = restCall((teamUrl: string) =>
  get<{ saml_login_url?: string }>('api/team/saml_url', { team_url: teamUrl }, { quiet: true }),
);

export const fetchTeamDetails = restCall(() => get('teams/details'));

interface TeamProps extends Omit<Partial<TeamRecord>, 'logo'> {
  logo?: LocalFile | null;
  cname?: string | null;
  valid_ip_range?: unknown;
  saml_login_url?: string | null;
  saml_logout_url?: string | null;
  saml_sso_cert?: string | null;
  allowed_domains?: unknown;
  clients_default_language?: string;
  members_default_language?: string;
}

/** Single sign-on is switched alone, without the other changes. */
export const updateTeam = restCall((props: TeamProps) => {
  if (props.saml_enabled !== undefined) return put('teams/saml/toggle', { enable: props.saml_enabled });
  const body = {
    url: props.url,
    cname: props.cname,
    name: props.name,
    logo: props.logo,
    chatDisabled: props.chat_disabled,
    client_chat_disabled: props.client_chat_disabled,
    ignore_weekends: props.ignore_weekends,
    login_policy: props.login_policy,
    time_tracking_provider: props.time_tracking_provider,
    valid_ip_range: props.valid_ip_range,
    saml_login_url: props.saml_login_url,
    saml_logout_url: props.saml_logout_url,
    saml_sso_cert: props.saml_sso_cert,
    allowed_domains: props.allowed_domains,
    clients_default_language: props.clients_default_language,
    members_default_language: props.members_default_language,
    team_opening_hours: props.team_opening_hours,
    team_closing_hours: props.team_closing_hours,
    team_timezone: props.team_timezone,
    edit_others_messages_enabled: props.edit_others_messages_enabled,
  };
  return put('teams', props.logo ? convertToFormData(body) : body);
});

export const getAllowedTeams = restCall((token?: string) =>
  get('api/team/available-teams', undefined, { account: true, token }),
);

/** `withUser`: the user's account goes too. */
export const removeTeam = restCall((withUser?: boolean) => del('teams', { user: withUser }));

export const inviteTeamUsers = restCall((people: Invitee[]) =>
  post<{ invited: Id[] }>('teams/invite', {
    invitees: people.map(({ email, role, name }) => ({ email, role, name })),
  }),
);

export const leaveTeam = restCall(() => post('teams/leave', undefined, { quiet: true }));

/** `role` is what the old owner becomes. */
export const transferTeam = restCall((memberId: Id, role: string) =>
  post('teams/transfer', { member_id: memberId, role }, { quiet: true }),
);

/** Whether the token's owner may enter a team, and how. */
export const getTeamAccess = restCall((teamUrl: string, token?: string) =>
  get<TeamAccessAnswer>(`teams/access/${segment(teamUrl)}`, undefined, { token, quiet: true }),
);

export const checkIpWhitelist = restCall((ipAddress: string) =>
  post('teams/check/iprange', { ipAddress }, { quiet: true }),
);

export const joinTeams = restCall((teamIds: Id[]) =>
  post('teams/join', { team_ids: teamIds }, { account: true }),
);

addReader('currentTeam', { type: 'TEAM_FETCH', name: 'team', fetch: () => fetchTeam.quietly() });

export const teamsWorkers = [
  listFamily('TEAMS_FETCH', fetchTeams, 'items'),
  family('LINKED_TEAMS_FETCH', fetchLinkedTeams, ['payload'], {
    successPayload: (items) => ({ items }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), ...payload }),
  }),
  createFamily('TEAM_CREATE', createTeam, ['team'], (team) => ({ teamUrl: team.url, team })),
  family('TEAM_FETCH', fetchTeam, [], 'team'),
  family('TEAM_DETAILS_FETCH', fetchTeamDetails, [], 'teamDetails'),
  family('TEAM_UPDATE', updateTeam, ['teamProps'], 'team', () => ({ currentTeam: 'open' })),
  family('TEAM_REMOVE', removeTeam, ['withUser']),
  family('TEAM_INVITE_USERS', inviteTeamUsers, ['users'], {
    successPayload: ({ invited }) => ({ users: invited }),
  }),
  family('TEAM_TRANSFER', transferTeam, ['userId', 'role'], 'team'),
];
