import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import type { Order } from '@/domain/order';
import { compareTexts } from '@/domain/sorting';
import type { DiscussionRecord, DocRecord, Id, ProjectRecord, TeamRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

type Slice = RootState['users'];
type Users = readonly UserRecord[];
type Ids = readonly Id[];
type MaybeId = Id | null | undefined;
type Test = (user: UserRecord) => boolean;
type Team = Pick<TeamRecord, 'owner' | 'members'> | null | undefined;
type Project = Pick<ProjectRecord, 'owner' | 'members'> | null | undefined;

const isAnybody: Test = () => true;
const isGuest: Test = ({ role }) => role === 'client';
/** Until the role is known, somebody is neither guest nor member. */
const isMember: Test = ({ role }) => !!role && role !== 'client';
const isActive: Test = ({ pending, loading, removed }) => !pending && !loading && !removed;
const isActiveMember: Test = (user) => isMember(user) && isActive(user);
const isActiveGuest: Test = (user) => isGuest(user) && isActive(user);
const isActiveAdmin: Test = (user) => (user.role === 'owner' || user.role === 'manager') && isActive(user);

// One user, users by id

const findUser = makeFindRecord<UserRecord>((user, id) => user.id === id || user.user_id === id);
/** By the id of the member or of the account. */
export const makeGetUser = () => findUser;

const findMember = makeFindRecord<UserRecord>((user, id) => user.id === id);
const getCurrentUser = (slice?: Slice): UserRecord | null =>
  (slice && findMember(slice.items, slice.currentUserId)) ?? null;
export const makeGetCurrentUser = () => getCurrentUser;
export const makeGetCurrentUserId = () => (slice: Slice) => slice.currentUserId;
/** The id of the account, which is the same in all teams. */
export const makeGetCurrentMasterUserId = () => (slice: Slice) => getCurrentUser(slice)?.user_id;

const getUsers = makeListSelector((ids: Ids) => {
  const wanted = new Set<MaybeId>(ids);
  return ({ id, user_id }: UserRecord) => wanted.has(id) || wanted.has(user_id);
});
/** By ids of members or accounts, in the order of the store. */
export const makeGetUsers = () => getUsers;

const getUsersByRoles = makeListSelector(
  (roles: readonly string[]) =>
    ({ role }: UserRecord) =>
      !!role && roles.includes(role),
);
export const makeGetUsersByRoles = () => getUsersByRoles;

// The people of a team, project or doc. Whom the store doesn't hold is left out, and a change to anybody else
// leaves a list as it is.

const among = (ids: Ids, passes: Test) => {
  const wanted = new Set(ids);
  return (user: UserRecord) => wanted.has(user.id) && passes(user);
};
const getSortKey = ({ name, email }: UserRecord) => (name || email || '').toLowerCase();
const byName: Order<UserRecord> = {
  compare: (a, b) => compareTexts(getSortKey(a), getSortKey(b)),
};

const getAmong = makeListSelector(among);
const getAmongByName = makeListSelector(among, byName);

const arrangeByIds = weakMapMemoize((users: Users, ids: Ids): Users => {
  const usersById = new Map(users.map((user) => [user.id, user]));
  return ids.flatMap((id) => usersById.get(id) ?? []);
});
const resolve = (users: Users, ids: Ids, passes = isAnybody): Users => {
  const found = getAmong(users, ids, passes);
  return found.length ? arrangeByIds(found, ids) : NO_ITEMS;
};

const putFirst = weakMapMemoize((users: Users, pinnedId: MaybeId): Users => {
  const pinned = findMember(users, pinnedId);
  return pinned ? [pinned, ...users.filter((user) => user !== pinned)] : users;
});
const resolveByName = (users: Users, ids: Ids, passes: Test, pinnedId?: MaybeId): Users =>
  putFirst(getAmongByName(users, ids, passes), pinnedId);

const toIds = weakMapMemoize((users: Users): Ids => users.map(({ id }) => id));

/** The owner first. Some records list the owner among the members too. */
const joinIds = weakMapMemoize((owner: MaybeId, members: Ids, excluded: Ids): Ids => {
  const ids = [...new Set([owner, ...members])].filter((id): id is Id => !!id && !excluded.includes(id));
  return ids.length ? ids : NO_ITEMS;
});
const getTeamIds = (team: Team, excluded: Ids = NO_ITEMS): Ids =>
  team?.members ? joinIds(team.owner, team.members, excluded) : NO_ITEMS;
const getProjectIds = (project: Project, excluded: Ids = NO_ITEMS): Ids =>
  project ? joinIds(project.owner, project.members ?? NO_ITEMS, excluded) : NO_ITEMS;

/** In the order of the ids. */
export const makeGetResolvedUsers = () => (ids: Ids, users: Users) => resolve(users, ids);

export const makeGetOwner = () => (team: Team) => team?.owner;
export const makeGetResolvedOwner = () => (team: Team, users: Users) => findMember(users, team?.owner);

/** Ids: the team's owner, then its members. */
export const makeGetTeamUsers = () => getTeamIds;
export const makeGetNonGuestTeamUsers = () => (team: Team, users: Users, excluded?: Ids) =>
  toIds(resolve(users, getTeamIds(team, excluded), isMember));
export const makeGetGuestTeamUsers = () => (team: Team, users: Users, excluded?: Ids) =>
  toIds(resolve(users, getTeamIds(team, excluded), isGuest));

/** By name, after the pinned user. */
export const makeGetResolvedTeamUsers = () => (team: Team, users: Users, pinnedId?: MaybeId) =>
  resolveByName(users, getTeamIds(team), isAnybody, pinnedId);
export const makeGetResolvedNonGuestTeamUsers =
  () => (team: Team, users: Users, excluded?: Ids, pinnedId?: MaybeId) =>
    resolveByName(users, getTeamIds(team, excluded), isMember, pinnedId);
export const makeGetResolvedGuestTeamUsers =
  () => (team: Team, users: Users, excluded?: Ids, pinnedId?: MaybeId) =>
    resolveByName(users, getTeamIds(team, excluded), isGuest, pinnedId);

// Active: joined, loaded and still in the team

/** The owner first, then in the team's order. */
export const makeGetResolvedActiveNonGuestTeamUsers = () => (team: Team, users: Users) =>
  resolve(users, getTeamIds(team), isActiveMember);
export const makeGetSortedResolvedAndActiveNonGuestTeamUsers = () => (team: Team, users: Users) =>
  resolveByName(users, getTeamIds(team), isActiveMember);
export const makeGetSortedResolvedAndActiveGuestTeamUsers = () => (team: Team, users: Users) =>
  resolveByName(users, getTeamIds(team), isActiveGuest);
export const makeGetSortedResolvedAndActiveManagersAndOwner = () => (team: Team, users: Users) =>
  resolveByName(users, getTeamIds(team), isActiveAdmin);

const toList = weakMapMemoize((id: MaybeId): Ids => (id ? [id] : NO_ITEMS));
export const makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe =
  () => (team: Team, users: Users, myId: MaybeId) =>
    resolveByName(users, getTeamIds(team, toList(myId)), isActiveMember);

const isInTeam: Test = ({ pending, removed }) => !pending && !removed;
const isMemberInTeam: Test = (user) => isMember(user) && isInTeam(user);
const withoutDirectChats = weakMapMemoize((users: Users, chats: readonly DiscussionRecord[]): Users => {
  // A chat that is being made has no id, and is in no list: until then its partner stays there.
  const partners = new Set(
    chats.flatMap(({ id, type, members = [] }) =>
      id && type === 'direct' ? members.map((member) => member.id) : [],
    ),
  );
  return users.filter(({ id }) => !partners.has(id));
});
/** With whom a direct chat can still be started, by name. */
export const makeGetSortedAndFilteredUsersWithoutConversations =
  () => (team: Team, users: Users, chats: readonly DiscussionRecord[], includeGuests?: boolean) =>
    withoutDirectChats(
      resolveByName(users, getTeamIds(team), includeGuests ? isInTeam : isMemberInTeam),
      chats,
    );

// Of a project: the owner first, then the members

/** Ids. */
export const makeGetProjectUsers = () => getProjectIds;
export const makeGetResolvedProjectUsers = () => (project: Project, users: Users, excluded?: Ids) =>
  resolve(users, getProjectIds(project, excluded));
export const makeGetResolvedNonGuestProjectUsers = () => (project: Project, users: Users) =>
  resolve(users, getProjectIds(project), isMember);
export const makeGetResolvedGuestProjectUsers = () => (project: Project, users: Users) =>
  resolve(users, getProjectIds(project), isGuest);
/** By name, after the pinned user. */
export const makeGetResolvedSortedProjectUsers =
  () => (project: Project, users: Users, pinnedId?: MaybeId, excluded?: Ids) =>
    resolveByName(users, getProjectIds(project, excluded), isAnybody, pinnedId);

// Of a doc

const getMemberIds = weakMapMemoize((members: NonNullable<DocRecord['members']>): Ids =>
  members.map(({ id }) => id),
);
export const makeGetResolvedDocUsers =
  () => (doc: Pick<DocRecord, 'members'> | null | undefined, users: Users) =>
    doc?.members ? resolve(users, getMemberIds(doc.members)) : NO_ITEMS;
