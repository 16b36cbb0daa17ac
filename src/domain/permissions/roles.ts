import { weakMapMemoize } from 'reselect';
import { makeFindRecord } from '@/domain/list_selector';
import { compareNames } from '@/domain/sorting';
import type { Id, RoleRecord } from '@/store/records';

/** A built-in role as screens show it, or a custom one as the service keeps it. */
export interface Role extends RoleRecord {
  /** of a built-in role: the service's id, since `id` is its well-known name */
  real_id?: Id;
  /** of a built-in role: the smaller, the stronger */
  accessLevel?: number;
  /** keys of texts that describe the role */
  info?: string;
  richInfo?: string;
  transferNote?: string;
  disabled?: boolean;
}

const describe = (name: string) => ({
  name,
  info: `${name}_info`,
  richInfo: `${name}_rich_info`,
  default: true,
});

export const STATIC_ROLES: readonly Role[] = [
  { id: 'regular', accessLevel: 3, ...describe('Team Member'), transferNote: 'Team Member_transfer_note' },
  { id: 'manager', accessLevel: 2, ...describe('Admin') },
  { id: 'owner', accessLevel: 0, ...describe('Owner'), disabled: true },
  { id: 'client', accessLevel: 4, ...describe('Guest') },
];

const BUILT_IN_IDS = ['owner', 'manager', 'regular', 'client'];
export const isBuiltInId = (id: string | null | undefined): id is string => !!id && BUILT_IN_IDS.includes(id);

/** A team may give its own role the name of a built-in one. */
export const isBuiltIn = (role: RoleRecord) => !!role.default && isBuiltInId(role.name);

const getRank = (role: RoleRecord) =>
  isBuiltIn(role) ? BUILT_IN_IDS.indexOf(role.name!) : BUILT_IN_IDS.length;

const getRoles = weakMapMemoize((roles: readonly RoleRecord[]): readonly RoleRecord[] =>
  roles
    .filter(({ removed }) => !removed)
    .sort((a, b) => getRank(a) - getRank(b) || (isBuiltIn(a) ? 0 : compareNames(a, b))),
);
/** The built-in roles from the owner's down, then the custom ones by name. */
export const makeGetRoles = () => getRoles;

const findRole = makeFindRecord<RoleRecord>((role, id) => role.id === id);
export const makeGetRole = () => findRole;

export function toRole(record: RoleRecord): Role {
  const known = isBuiltIn(record) && STATIC_ROLES.find(({ id }) => id === record.name);
  return known ? { ...record, ...known, real_id: record.id } : record;
}
