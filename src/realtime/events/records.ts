import { store } from '@/store';
import { getCurrentUser } from '@/store/accessors';
import type { Listener, Listeners, SocketEvent } from './hub';

/** The events of a new, a changed and a removed record, then how the store's actions name the kind. */
const families: readonly string[][] = [
  ['rule_created', 'rule_edited', 'rule_removed', 'RECURSION_RULE', 'rule'],
  ['folder_added', 'folder_edited', 'folder_removed', 'FOLDER', 'folder'],
  ['embed_added', 'embed_edited', 'embed_removed', 'EMBED', 'embed'],
  ['role_created', 'role_updated', 'role_removed', 'ROLE', 'role'],
  ['automation_created', 'automation_edited', 'automation_removed', 'AUTOMATION', 'automation'],
  ['annotation_created', 'annotation_edited', 'annotation_removed', 'ANNOTATION', 'annotation'],
  ['tasks_layout_added', 'tasks_layout_edited', 'tasks_layout_removed', 'TASKS_VIEW', 'tasksView'],
  ['form_created', 'form_edited', 'form_removed', 'FORM', 'form'],
  ['template_created', 'template_edited', 'template_removed', 'TEMPLATE', 'template'],
  ['goal_created', 'goal_updated', 'goal_removed', 'GOAL', 'goal'],
  ['goal_group_created', 'goal_group_updated', 'goal_group_removed', 'GOAL_GROUP', 'goalGroup', 'groupId'],
  ['checklist_created', 'checklist_edited', 'checklist_removed', 'CHECKLIST', 'checklist'],
];

const toListeners = ([created, edited, removed, type, kind, idField = `${kind}Id`]: string[]): Listeners => ({
  [created!]: (event) => ({ type: `${type}_ADD_SOCKET`, payload: { [kind!]: event } }),
  [edited!]: (event) => ({ type: `${type}_UPDATE_SOCKET`, payload: { [idField]: event.id, [kind!]: event } }),
  [removed!]: ({ id }) => ({ type: `${type}_REMOVE_SOCKET`, payload: { [idField]: id } }),
});

/** Older fields serve one kind of records, newer ones a list of them. */
const withAssociation = (field: SocketEvent = {}) => {
  const association = field.association || field.associations?.[0];
  return association ? { ...field, association } : field;
};

const addSubteam: Listener = (subteam, { delayedApplyStoreAction }) =>
  delayedApplyStoreAction({ type: 'SUBTEAM_ADD_SOCKET', payload: { subteam } });

/** The progress of a job is worth showing at once. */
const showJob =
  (type: string): Listener =>
  (task) =>
    void store.dispatch({ type, payload: { task } });

export const recordListeners: Listeners = {
  ...Object.assign({}, ...families.map(toListeners)),

  role_permission_added: ({ id, permission }) => ({
    type: 'ROLE_ADD_PERMISSION_SOCKET',
    payload: { roleId: id, permission },
  }),
  role_permission_removed: ({ id, permission }) => ({
    type: 'ROLE_REMOVE_PERMISSION_SOCKET',
    payload: { roleId: id, permission },
  }),
  goals_updated: ({ items }) => ({ type: 'GOALS_UPDATE_SOCKET', payload: { goals: items } }),

  checklist_created: (checklist) => ({
    type: 'CHECKLIST_ADD_SOCKET',
    payload: { taskId: checklist.task_id, checklist },
  }),
  checklist_item_created: ({ items }) => ({
    type: 'CHECKLIST_ITEMS_ADD_SOCKET',
    payload: { checklistId: items[0]?.checklist_id, checklistItems: items },
  }),
  checklist_item_edited: (checklistItem) => ({
    type: 'CHECKLIST_ITEM_UPDATE_SOCKET',
    payload: { checklistId: checklistItem.checklist_id, checklistItemId: checklistItem.id, checklistItem },
  }),
  checklist_item_removed: ({ id, checklist_id }) => ({
    type: 'CHECKLIST_ITEM_REMOVE_SOCKET',
    payload: { checklistId: checklist_id, checklistItemId: id },
  }),

  custom_field_added: (event, { delayedApplyStoreAction }) =>
    delayedApplyStoreAction({
      type: 'CUSTOM_FIELD_ADD_SOCKET',
      payload: { customField: withAssociation(event.data ?? event) },
    }),
  custom_field_edited: (customField) => ({
    type: 'CUSTOM_FIELD_UPDATE_SOCKET',
    payload: { customFieldId: customField.id, customField: withAssociation(customField) },
  }),
  custom_field_removed: ({ id, projectId }) => ({
    type: 'CUSTOM_FIELD_REMOVE_SOCKET',
    payload: { customFieldId: id, projectId },
  }),
  custom_fields_merged: ({ master_field_id, merge_fields, updated_props }) => ({
    type: 'CUSTOM_FIELDS_MERGE_SOCKET',
    payload: {
      masterFieldId: master_field_id,
      mergeFields: merge_fields,
      updatedProps: withAssociation(updated_props),
    },
  }),

  subteam_created: addSubteam,
  subteam_added: addSubteam,
  subteam_edited: (subteam) => ({
    type: 'SUBTEAM_UPDATE_SOCKET',
    payload: { subteamId: subteam.id, subteam },
  }),
  subteam_kicked: ({ id }, { currentUserId }) => ({
    type: 'SUBTEAM_KICK_SOCKET',
    payload: { subteamId: id, userId: currentUserId, isTeamOwner: getCurrentUser()?.role === 'owner' },
  }),
  subteam_removed: ({ id }) => ({ type: 'SUBTEAM_REMOVE_SOCKET', payload: { subteamId: id } }),

  project_template_added: (template, { delayedApplyStoreAction }) =>
    delayedApplyStoreAction({ type: 'PROJECT_TEMPLATE_CREATE_SOCKET', payload: { template } }),
  project_template_removed: ({ id }) => ({
    type: 'PROJECT_TEMPLATE_REMOVE_SOCKET',
    payload: { templateId: id },
  }),
  project_activity_added: (activity) => ({ type: 'PROJECT_ACTIVITY_ADD_SOCKET', payload: { activity } }),
  project_activity_removed: ({ id }) => ({ type: 'PROJECT_ACTIVITY_REMOVE_SOCKET', payload: { id } }),

  account_linked: (account) => ({ type: 'EXTERNAL_ACCOUNT_ADD_SOCKET', payload: { account } }),
  account_unlinked: ({ id }) => ({ type: 'EXTERNAL_ACCOUNT_REMOVE_SOCKET', payload: { accountId: id } }),
  connected_calendars_added: ({ calendars }) => ({
    type: 'CONNECTED_CALENDARS_ADD_SOCKET',
    payload: { calendars },
  }),
  connected_calendars_deleted: ({ calendars }) => ({
    type: 'CONNECTED_CALENDARS_REMOVE_SOCKET',
    payload: { calendars },
  }),

  background_task_start: showJob('BACKGROUND_TASK_START_SOCKET'),
  background_task_progress: showJob('BACKGROUND_TASK_PROGRESS_SOCKET'),
  background_task_finish: showJob('BACKGROUND_TASK_FINISH_SOCKET'),
  background_task_error: showJob('BACKGROUND_TASK_ERROR_SOCKET'),
};
