import { cleanObject } from '@/core/utils/records';
import type { ProjectModuleEntry, ProjectRecord } from '@/store/records';
import {
  addition,
  createSlice,
  creation,
  listFetch,
  on,
  onItems,
  type Reaction,
  removal,
  singleFetch,
  update,
  withNewPicture,
} from '@/store/entity_slice';
import {
  addMissing,
  changeRecord,
  changeRecords,
  dropRecords,
  putFirst,
  storedFirst,
  withFields,
  withIds,
  withoutIds,
} from '@/store/record_list';
import type { EntitySlice, FetchState } from '@/store/shapes';
import { customFieldRemoval, customFieldValues, memberUpkeep } from '@/store/upkeep';

/** Active and archived projects; the fetch state is that of the active ones. */
export type ProjectsState = EntitySlice<ProjectRecord, FetchState>;

const initialState: ProjectsState = {
  items: [],
  fetchInfo: { loading: false, fetched: false, error: false },
};

const getOwnId = ({ id }: ProjectRecord) => id;

/** A project that only serves as a template is never listed. */
const addProject = (items: ProjectRecord[], project: ProjectRecord) =>
  project.customTemplate ? items : putFirst(items, project);

const updateProject: Reaction<ProjectsState> = (
  state,
  { projectId, projectProps, project, updateAfterSuccess },
) =>
  updateAfterSuccess
    ? state
    : update('project', { clearsUnset: true })(state, {
        projectId,
        projectProps: withNewPicture(projectProps ?? project ?? {}, 'logo'),
      });

const changeModules = (
  project: ProjectRecord,
  change: (modules: ProjectModuleEntry[]) => ProjectModuleEntry[],
): ProjectRecord =>
  project.project_modules
    ? withFields(project, { project_modules: change(project.project_modules) })
    : project;

/** The user has silenced a project's chat on another device, or lets it be heard again. */
const mute = (general_discussion_muted: boolean) =>
  onItems<ProjectRecord>((items, { discussionId }) =>
    changeRecords(items, (project) =>
      discussionId && project.general_discussion === discussionId
        ? withFields(project, { general_discussion_muted })
        : project,
    ),
  );

export const projects = createSlice(
  initialState,
  {
    ...listFetch('PROJECTS_FETCH', 'projects', {
      buckets: ({ archived }) => (archived ? [] : [[]]),
      merge: storedFirst,
      startsAnew: () => true,
      lists: (project, { archived }) => !!project.archived === !!archived,
    }),
    ...singleFetch('PROJECT_FETCH', 'project'),

    ...creation('PROJECT_CREATE', 'project', addProject, {
      taken: ({ project, projectId }) => ({ ...cleanObject(project), id: projectId }),
    }),
    PROJECT_ADD_SOCKET: addition('project', addProject),
    ...on(['PROJECT_UPDATE_REQUESTED', 'PROJECT_UPDATE_SOCKET'], updateProject),
    ...on(['PROJECT_REMOVE_REQUESTED', 'PROJECT_REMOVE_SOCKET', 'PROJECT_KICK_SOCKET'], removal('project')),
    // Whoever leaves a portfolio stays in their own projects.
    SUBTEAM_KICK_SOCKET: onItems<ProjectRecord>((items, { subteamId, userId, isTeamOwner }) => {
      const isIn = ({ owner, members }: ProjectRecord) =>
        isTeamOwner || owner === userId || members?.includes(userId);
      return subteamId
        ? dropRecords(items, (project) => project.subteam === subteamId && !isIn(project))
        : items;
    }),

    PROJECT_INVITE_USERS_SUCCEEDED: onItems<ProjectRecord>((items, { projectId, users }) =>
      changeRecord(items, projectId, (project) =>
        withFields(project, { members: withIds(project.members, users) }),
      ),
    ),
    ...memberUpkeep('members', getOwnId),
    // The owner may leave a project as well.
    PROJECT_USER_REMOVE_SOCKET: onItems<ProjectRecord>((items, { projectId, userId }) =>
      changeRecord(items, projectId, (project) =>
        withFields(project, {
          members: withoutIds(project.members, [userId]),
          owner: project.owner === userId ? null : project.owner,
        }),
      ),
    ),

    // A project shows the calls and the pinned message of its chat.
    DISCUSSION_UPDATE_SOCKET: onItems<ProjectRecord>((items, { discussionId, discussion }) =>
      discussionId && discussion
        ? changeRecords(items, (project) =>
            project.general_discussion === discussionId
              ? withFields(project, {
                  webex_join_url: discussion.webex_join_url,
                  zoom_join_url: discussion.zoom_join_url,
                  pinned_message: discussion.pinned_message,
                  pinned_by: discussion.pinned_by,
                })
              : project,
          )
        : items,
    ),

    DISCUSSION_MUTE_SOCKET: mute(true),
    DISCUSSION_UNMUTE_SOCKET: mute(false),

    ...customFieldValues('project'),
    CUSTOM_FIELD_REMOVE_SOCKET: customFieldRemoval(getOwnId),

    // The project itself may have brought the module before its event arrives.
    PROJECT_MODULE_ADD_SOCKET: onItems<ProjectRecord>((items, { projectId, projectModule }) =>
      changeRecord(items, projectId, (project) =>
        withFields(project, { project_modules: addMissing(project.project_modules ?? [], projectModule) }),
      ),
    ),
    PROJECT_MODULE_UPDATE_SOCKET: onItems<ProjectRecord>((items, { projectId, moduleId, moduleProps }) =>
      changeRecord(items, projectId, (project) =>
        changeModules(project, (modules) =>
          changeRecord(modules, moduleId, (module) => withFields(module, moduleProps)),
        ),
      ),
    ),
    PROJECT_MODULE_REMOVE_SOCKET: onItems<ProjectRecord>((items, { moduleId }) =>
      changeRecords(items, (project) =>
        changeModules(project, (modules) => dropRecords(modules, ({ id }) => id === moduleId)),
      ),
    ),
  },
  ['TEAM_CHANGE'],
);
