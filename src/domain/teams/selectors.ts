import { weakMapMemoize } from 'reselect';
import { isSameAccount } from '@/domain/session/origin';
import { compareNames } from '@/domain/sorting';
import type { Id, LinkedAccount } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

type Slice = RootState['teams'];
type Team = Slice['items'][number];
type Teams = readonly Team[];

const getTeam = (teams: Teams, teamId: Id | null | undefined) => teams.find(({ id }) => id === teamId);
const getTeamByUrl = ({ items }: Slice, teamUrl: string | null | undefined) =>
  items.find(({ url }) => url === teamUrl);
const getCurrentTeam = (slice?: Slice) => slice?.items.find(({ is_current }) => is_current);
const getCurrentTeamUrl = (slice?: Slice) => getCurrentTeam(slice)?.url;
const getCurrentTeamId = (slice?: Slice) => getCurrentTeam(slice)?.id;

export const makeGetTeam = () => getTeam;
export const makeGetTeamByUrl = () => getTeamByUrl;
/** The team that the user works in. */
export const makeGetCurrentTeam = () => getCurrentTeam;
export const makeGetCurrentTeamUrl = () => getCurrentTeamUrl;
export const makeGetCurrentTeamId = () => getCurrentTeamId;

/** The current team, then the others by name; those without a name come last. */
const compareTeams = (a: Team, b: Team) =>
  Number(!!b.is_current) - Number(!!a.is_current) ||
  Number(!!b.name) - Number(!!a.name) ||
  compareNames(a, b);

const isActive = ({ archived }: Team) => !archived;
const getSortedActiveTeams = weakMapMemoize((teams: Teams): Teams =>
  teams.filter(isActive).sort(compareTeams),
);
const getSortedTeams = weakMapMemoize((teams: Teams): Teams => [...teams].sort(compareTeams));

export const makeGetSortedActiveTeams = () => getSortedActiveTeams;
/** Archived ones too. */
export const makeGetSortedTeams = () => getSortedTeams;

/** The accounts that the user can change to, with their teams. */
export const getLinkedAccounts = weakMapMemoize(({ linkedTeams, origin }: Slice): readonly LinkedAccount[] =>
  !origin || linkedTeams.some(({ master_token }) => isSameAccount(master_token, origin.master_token))
    ? linkedTeams
    : [...linkedTeams, origin],
);

/** How many teams the user can enter, with this account or a linked one. */
export const makeGetActiveTeamsAndLinkedTeamsCount =
  () =>
  (teams: Teams, linkedTeams: readonly LinkedAccount[] = []): number =>
    linkedTeams.reduce((count, account) => count + account.teams.length, teams.filter(isActive).length);
