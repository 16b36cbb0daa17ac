/*
 * Keeps the definitions of the team's custom fields, filled by fetches and adjusted by socket
 * events. Add and remove events each have two meanings, told apart by the payload: they concern
 * either the field itself or only where it is used.
 */
import {
  createSlice,
  listFetch,
  onItems,
  removal,
  singleFetch,
  toRemoved,
  toTombstone,
  update,
} from '@/store/entity_slice';
import {
  addMissing,
  changeRecord,
  changeRecords,
  withFields,
  withIds,
  withoutIds,
} from '@/store/record_list';
import type { CustomFieldRecord } from '@/store/records';
import type { EntitySlice, FetchState } from '@/store/shapes';

/** What the team's custom fields are; their values stand on the tasks, projects and milestones. */
export type CustomFieldsState = EntitySlice<CustomFieldRecord, { team: FetchState }>;

const initialState: CustomFieldsState = { items: [], fetchInfo: { team: {} } };

const onFields = onItems<CustomFieldRecord>;

const removeField = removal('customField', toTombstone);

export const customFields = createSlice(initialState, {
  ...listFetch('CUSTOM_FIELDS_FETCH', 'customFields', {
    buckets: () => [['team']],
    listMayMiss: true,
    lists: () => true,
  }),
  ...singleFetch('CUSTOM_FIELD_FETCH', 'customField'),

  CUSTOM_FIELD_ADD_SOCKET: onFields((fields, { customField }) => {
    const { fieldId, association, associations = [], projects } = customField;
    // Without `fieldId` the payload is a new field. With it, say "f1" with projects ["p2"], the
    // stored "f1" used in "p1" then serves both projects, and no field is added.
    if (!fieldId) return addMissing(fields, customField);
    // A field that is there already now also serves other projects or kinds of records.
    return changeRecord(fields, fieldId, (field) =>
      withFields(field, {
        association: association ?? associations[0] ?? field.association,
        associations: withIds(field.associations, associations),
        projects: withIds(field.projects, projects),
      }),
    );
  }),
  CUSTOM_FIELD_UPDATE_SOCKET: update('customField'),
  // A project in the payload means that the field only leaves that project; otherwise the whole
  // field goes. `removeFromProject` is read when the event is handled, which is why it can be
  // declared further down.
  CUSTOM_FIELD_REMOVE_SOCKET: (state, payload) =>
    payload.projectId ? removeFromProject(state, payload) : removeField(state, payload),

  CUSTOM_FIELDS_MERGE_SOCKET: onFields((fields, { masterFieldId, mergeFields, updatedProps }) =>
    changeRecords(fields, (field) => {
      // Merged fields are marked as removed, and just the master takes the updated props.
      if (mergeFields.includes(field.id)) return toRemoved(field);
      return field.id === masterFieldId ? withFields(field, updatedProps ?? {}) : field;
    }),
  ),
});

/**
 * The field stays listed even if this was its last project.
 */
const removeFromProject = onFields((fields, { customFieldId, projectId }) =>
  changeRecord(fields, customFieldId, (field) =>
    withFields(field, { projects: withoutIds(field.projects, [projectId]) }),
  ),
);
