import { holdSession } from '@/core/request';
import { convertToFormData } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import type { Id, ProjectModuleEntry, ProjectRecord } from '@/store/records';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import { optionalDate, type Page } from './requests/fields';

/** A member record or the entry of an e-mail address; `isNew` for people outside the team. */
export interface Invitee {
  email?: string;
  role?: string;
  name?: string;
  isNew?: boolean;
}

interface ProjectProps extends Omit<Partial<ProjectRecord>, 'logo'> {
  logo?: LocalFile | null;
  access_type?: string;
  default_tasks_view?: string;
  disabled_widgets?: string[];
  hidden_taskboard_fields?: string[];
  hidden_list_columns?: string[];
  list_columns_order?: string[];
  milestones_rollup?: unknown;
  query_all_files?: boolean;
}

interface NewProject extends ProjectProps {
  milestones?: unknown;
  task_groups?: unknown;
  template_id?: Id;
  offset_date?: Date | string | number | null;
  project_type?: string;
}

type ModuleName = NonNullable<ProjectRecord['disabled_modules']>[number];

interface CreatedProject extends Omit<ProjectRecord, 'id'> {
  /** missing while the service still builds the project */
  project_id?: Id;
  email?: string;
  child_resources_state?: unknown;
}

export const fetchProjects = restCall(({ archived, limit, offset }: Page & { archived?: boolean }) =>
  get('projects', { archived, limit, offset }),
);

export const fetchRemovedProjects = restCall(({ offset, limit }: Page) =>
  get('projects/trash', { offset, limit }),
);

export const createProject = restCall((project: NewProject) =>
  post<CreatedProject>(
    'projects',
    convertToFormData({
      name: project.name,
      milestones: project.milestones,
      task_groups: project.task_groups,
      logo: project.logo,
      template_id: project.template_id,
      offset_date: optionalDate(project.offset_date),
      subteam_id: project.subteam,
      access_type: project.access_type,
      disabled: project.disabled_modules,
      default_tasks_view: project.default_tasks_view,
      project_type: project.project_type,
    }),
  ),
);

export const fetchProject = restCall((id: Id) =>
  get<ProjectRecord>(`projects/${id}`, undefined, { quiet: true }),
);

// A stored record may hold the list as the text that the service takes.
const asJson = (list?: Id[] | string) => (Array.isArray(list) ? JSON.stringify(list) : list);

/** An order of custom fields goes out alone, without the other changes. */
export const updateProject = restCall((id: Id, props: ProjectProps) => {
  const { custom_fields_order, task_custom_fields_order, milestone_custom_fields_order } = props;
  if (custom_fields_order ?? task_custom_fields_order ?? milestone_custom_fields_order) {
    return put(`projects/${id}/custom_field_order`, {
      custom_fields_order: asJson(custom_fields_order),
      task_custom_fields_order: asJson(task_custom_fields_order),
      milestone_custom_fields_order: asJson(milestone_custom_fields_order),
    });
  }
  return put(
    `projects/${id}`,
    convertToFormData({
      name: props.name,
      nice_id: props.nice_id,
      description: props.description,
      logo: props.logo,
      color: props.color,
      archived: props.archived,
      subteam_id: props.subteam,
      access_type: props.access_type,
      default_tasks_view: props.default_tasks_view,
      disabled_widgets: props.disabled_widgets,
      hidden_taskboard_fields: props.hidden_taskboard_fields,
      hidden_list_columns: props.hidden_list_columns,
      list_columns_order: props.list_columns_order,
      auto_milestones: props.auto_milestones,
      milestones_rollup: props.milestones_rollup,
      query_all_files: props.query_all_files,
      hide_users_from_guests: props.hide_users_from_guests,
    }),
  );
});

export const removeProject = restCall((id: Id) => del(`projects/${id}`));

/** `options` say what the copy takes along, its name, and who is invited. */
export const duplicateProject = restCall((id: Id, options: Record<string, unknown>) =>
  post<ProjectRecord>(`projects/${id}/clone`, options, { read: (body) => body.project }),
);

const asInvitees = (people: Invitee[]) => ({
  invitees: people.map(({ email, role, name }) => ({ email, role, name })),
});

interface InviteAnswer {
  invited: Id[];
}

export const inviteExistingProjectUsers = restCall((id: Id, people: Invitee[]) =>
  post<InviteAnswer>(`projects/${id}/invite_existing`, asInvitees(people)),
);

const inviteNewProjectUsers = restCall((id: Id, people: Invitee[]) =>
  post<InviteAnswer>(`projects/${id}/invite`, asInvitees(people)),
);

/** Newcomers are invited even when the invitation of the others fails. */
export async function inviteProjectUsers(id: Id, people: Invitee[]): Promise<InviteAnswer> {
  const asSender = holdSession(); // the second call goes out later, maybe with another team open
  const newcomers = people.filter((person) => person.isNew);
  const members = people.filter((person) => !person.isNew);
  let invited: Id[] = [];
  if (members.length) {
    try {
      const answer = await inviteExistingProjectUsers(id, members);
      if (!newcomers.length) return answer;
      invited = answer.invited ?? [];
    } catch (error) {
      if (!newcomers.length) throw error;
    }
  }
  if (!newcomers.length) return { invited };
  const answer = await asSender(() => inviteNewProjectUsers(id, newcomers));
  return { ...answer, invited: [...(answer.invited ?? []), ...invited] };
}

export const joinProject = restCall((id: Id) => post(`projects/${id}/join`));

export const startProject = restCall((id: Id) => post(`projects/${id}/start`));

export const leaveProject = restCall((id: Id) => post(`projects/${id}/leave`));

export const enableProjectModule = restCall((id: Id, module: ModuleName) =>
  put(`projects/${id}/modules`, { module }),
);

export const disableProjectModule = restCall((id: Id, module: ModuleName) =>
  del(`projects/${id}/modules`, { module }),
);

export const addProjectRollup = restCall((id: Id, rollup: unknown) =>
  put(`projects/${id}/rollup`, { rollups: [rollup] }),
);

export const removeProjectRollup = restCall((id: Id, rollup: unknown) =>
  del(`projects/${id}/rollup`, { rollup }),
);

interface Integration {
  provider: string;
  type?: string;
  labelId?: Id;
}

export const addIntegration = restCall(
  (
    id: Id,
    {
      provider,
      externalProjectId,
      type,
      labelId,
      url,
    }: Integration & { externalProjectId?: string; url?: string },
  ) => post(`projects/${id}/integration`, { provider, externalProjectId, type, labelId, url }),
);

export const updateIntegration = restCall(
  (
    id: Id,
    {
      provider,
      externalId,
      type,
      labelId,
      disabled,
    }: Integration & { externalId?: string; disabled?: boolean },
  ) => put(`projects/${id}/integration`, { provider, externalId, type, labelId, disabled }),
);

export const removeIntegration = restCall((id: Id, provider: string) =>
  del(`projects/${id}/integration`, { provider }),
);

export const transferOwnership = restCall((id: Id, memberId: Id) =>
  put(`projects/${id}/transfer`, { member_id: memberId }),
);

/** `id` is that of the project's entry for the module. */
export const updateProjectModule = restCall(
  (id: Id, { order, name, hidden_for, disabled }: Partial<ProjectModuleEntry>) =>
    put(`project-resource/${id}`, { order, name, hidden_for, disabled }),
);

export const recoverRemovedProjects = restCall((items: unknown[]) => put('projects/recover', { items }));

const created = (answer: CreatedProject) => ({
  projectId: answer.project_id,
  project: {
    id: answer.project_id,
    nice_id: answer.nice_id,
    color: answer.color,
    secondary_color: answer.secondary_color,
    members: answer.members,
    subteam: answer.subteam,
    description: answer.description,
    general_discussion: answer.general_discussion,
    file_root_folder: answer.file_root_folder,
    doc_root_folder: answer.doc_root_folder,
    project_modules: answer.project_modules,
    email: answer.email,
    child_resources_state: answer.child_resources_state,
  },
});

export const projectsWorkers = [
  listFamily('PROJECTS_FETCH', fetchProjects, 'projects', 'projects'),
  createFamily(
    'PROJECT_CREATE',
    createOnce(createProject, byEvent('projects', 'project_added'), (project) => ({
      ...project,
      project_id: project.id,
    })),
    ['project'],
    created,
  ),
  recordFamily('PROJECT_FETCH', fetchProject, 'projectId', 'project'),
  family('PROJECT_UPDATE', updateProject, ['projectId', 'projectProps'], 'project'),
  family('PROJECT_REMOVE', removeProject, ['projectId']),
  family('PROJECT_DUPLICATE', duplicateProject, ['projectId', 'duplicateOptions'], {
    successPayload: () => ({ projectId: null }),
  }),
  family('PROJECT_INVITE_USERS', inviteProjectUsers, ['projectId', 'users'], {
    successPayload: ({ invited }, { payload }) => ({ projectId: payload.projectId, users: invited }),
  }),
  family('PROJECT_JOIN', joinProject, ['projectId']),
  family('PROJECT_START', startProject, ['projectId']),
  family('PROJECT_LEAVE', leaveProject, ['projectId']),
  family('PROJECT_OWNERSHIP_TRANSFER', transferOwnership, ['projectId', 'userId']),
  family('PROJECT_MODULE_UPDATE', updateProjectModule, ['moduleId', 'moduleProps']),
];
