import {
  CUSTOM_ROLE_DEFAULT_PERMISSIONS,
  DEFAULT_PERMISSIONS,
  type Permission,
} from '../src/domain/permissions/matrix';
import type { TeamCall } from './call';
import { kinds } from './kinds';
import { target, type Kind } from './resource';
import { Refusal, type Row, type Team } from './world';

/** The calls that the app offers only to those whose role allows them, by what it asks for. */
const guarded: Partial<Record<Permission, string[]>> = {
  editTeamRootProps: ['PUT teams', 'PUT teams/saml/toggle'],
  inviteToTeam: ['POST teams/invite', 'POST members/{id}'],
  editRole: [
    'PUT members/{id}',
    'POST roles',
    'PUT roles/{id}',
    'DELETE roles/{id}',
    'PUT roles/permission/{id}',
    'DELETE roles/permission/{id}/{permission}',
  ],
  createSubteam: ['POST subteams'],
  editSubteam: [
    'PUT subteams/{id}',
    'PUT subteams/{id}/members',
    'DELETE subteams/{id}/members',
    'POST subteams/{id}/transfer',
  ],
  removeSubteam: ['DELETE subteams/{id}'],
  createProject: ['POST projects'],
  editProject: [
    'PUT projects/{id}',
    'PUT projects/{id}/modules',
    'DELETE projects/{id}/modules',
    'PUT projects/{id}/fields/{field_id}',
  ],
  transferProject: ['PUT projects/{id}/transfer'],
  removeProject: ['DELETE projects/{id}'],
  inviteToProject: ['POST projects/{id}/invite', 'POST projects/{id}/invite_existing'],
  createMilestone: ['POST milestones'],
  editMilestone: [
    'PUT milestones/{id}',
    'DELETE milestones/{id}',
    'POST milestones/{id}/archive',
    'POST milestones/{id}/hide',
    'POST milestones/{id}/reveal',
    'PUT milestones/{id}/fields/{field_id}',
  ],
  createTaskGroup: ['POST task_groups'],
  editTaskGroup: [
    'PUT task_groups/{id}',
    'DELETE task_groups/{id}',
    'PUT task_groups/{id}/assignees',
    'DELETE task_groups/{id}/assignees',
    'POST task_groups/{id}/hide',
    'POST task_groups/{id}/reveal',
  ],
  hideTask: ['POST tasks/{id}/hide', 'POST tasks/{id}/reveal'],
  removeTask: ['DELETE tasks/{id}'],
  assignToTask: ['PUT tasks/{id}/assignees', 'DELETE tasks/{id}/assignees'],
  createLabel: ['POST labels'],
  editLabel: ['PUT labels/{id}', 'DELETE labels/{id}'],
  removeFile: ['DELETE files/{id}'],
  startStopTimer: ['POST time/start'],
};
const permissions = new Map(
  Object.entries(guarded).flatMap(([permission, names]) =>
    names.map((name) => [name, permission as Permission] as const),
  ),
);

function hasPermission(team: Team, { role, role_id }: Row, permission: Permission): boolean {
  if (role !== 'custom') return (DEFAULT_PERMISSIONS[permission] as readonly string[]).includes(role);
  const own = team.roles.get(role_id)?.permissions ?? [];
  return [...own, ...CUSTOM_ROLE_DEFAULT_PERMISSIONS].includes(permission);
}

/** `owner`: to whom the record belongs, who may do some things to it whatever their role. */
export function demand({ team, me }: TeamCall, permission: Permission, owner?: string): void {
  const isForOwners = (DEFAULT_PERMISSIONS[permission] as readonly string[]).includes('custom');
  if (!hasPermission(team, me, permission) && !(isForOwners && owner === me.id))
    throw new Refusal(403, 'Your role does not allow this');
}

export function checkRights(call: TeamCall, name: string): void {
  const permission = permissions.get(name);
  if (!permission) return;
  const kind = kinds[name.split(/[ /]/)[1] as keyof typeof kinds] as Kind | undefined;
  // Who may not see a record doesn't learn that it exists.
  const record = kind && call.team[kind.table].has(call.params.id ?? '') ? target(call, kind) : undefined;
  demand(call, permission, record?.owner ?? record?.uploader ?? record?.created_by);
}
