// Reactions that several kinds of records share: to changes of what they name (people, labels, roles), and to
// changes of other records that name them.

import type { CustomFieldValue, Id } from '@/store/records';
import { on, onItems, type Reaction, type Reactions } from '@/store/entity_slice';
import {
  changeRecord,
  changeRecords,
  dropRecords,
  withFields,
  withIds,
  withoutIds,
} from '@/store/record_list';

type ProjectOf = (record: any) => Id | null | undefined;
const getProject: ProjectOf = ({ project }) => project;

const LEAVING = ['USER_REMOVE_REQUESTED', 'TEAM_USER_REMOVE_SOCKET', 'USER_INVITE_CANCEL_SOCKET'];

/** For what belongs to the team as a whole: whoever only leaves projects stays there. */
export const onLeavingTeam = (reaction: Reaction): Reactions =>
  on(LEAVING, (state, payload) =>
    payload.projectId || payload.projectsOnly ? state : reaction(state, payload),
  );

/** Who leaves the team, or one project, leaves the list in `field` of its records too. */
export const memberUpkeep = (field: string, projectOf = getProject): Reactions =>
  on([...LEAVING, 'PROJECT_USER_REMOVE_SOCKET'], memberRemoval(field, projectOf));

/** The user leaves the list in `field`, of ids or of entries with an `id`; with a project only in its records. */
export const memberRemoval = (field: string, projectOf = getProject): Reaction =>
  onItems((items: any[], { userId, projectId }) =>
    changeRecords(items, (record) =>
      record[field] && (!projectId || projectOf(record) === projectId)
        ? withFields(record, {
            [field]: dropRecords(record[field], (member: any) => (member.id ?? member) === userId),
          })
        : record,
    ),
  );

/** The project's records leave the list. */
export const projectRemoval: Reaction = onItems((items: any[], { projectId }) =>
  projectId ? dropRecords(items, ({ project }) => project === projectId) : items,
);

export const labelAddition = (kind: string): Reaction =>
  onItems((items: any[], { [`${kind}Id`]: id, labels }) =>
    changeRecord(items, id, (record) => withFields(record, { labels: withIds(record.labels, labels) })),
  );

export const labelRemoval = (kind: string): Reaction =>
  onItems((items: any[], { [`${kind}Id`]: id, labels }) =>
    changeRecord(items, id, (record) => withFields(record, { labels: withoutIds(record.labels, labels) })),
  );

export const labelUpkeep: Reactions = {
  LABELS_MERGE_SOCKET: onItems((items: any[], { mergeLabels, masterLabelId }) =>
    changeRecords(items, (record) => {
      const kept = withoutIds(record.labels, mergeLabels);
      return kept === record.labels ? record : { ...record, labels: withIds(kept, [masterLabelId]) };
    }),
  ),
  LABEL_REMOVE_SOCKET: onItems((items: any[], { id }) =>
    changeRecords(items, (record) => withFields(record, { labels: withoutIds(record.labels, [id]) })),
  ),
};

export const assignment = (kind: string): Reaction =>
  onItems((items: any[], { [`${kind}Id`]: id, assignees }) =>
    changeRecord(items, id, (record) =>
      withFields(record, { assignees: withIds(record.assignees, assignees) }),
    ),
  );

export const unassignment = (kind: string): Reaction =>
  onItems((items: any[], { [`${kind}Id`]: id, assignees }) =>
    changeRecord(items, id, (record) =>
      withFields(record, { assignees: withoutIds(record.assignees, assignees) }),
    ),
  );

/** The service tells that a record was archived, or brought back. */
export function archiveUpkeep(family: string, kind: string): Reactions {
  const set = (archived: boolean) =>
    onItems((items: any[], { [`${kind}Id`]: id }) =>
      changeRecord(items, id, (record) => withFields(record, { archived })),
    );
  return { [`${family}_ARCHIVE_SOCKET`]: set(true), [`${family}_UNARCHIVE_SOCKET`]: set(false) };
}

/** Records take the positions that the payload gives them under `list`. */
export const reorder = (list: string): Reaction =>
  onItems((items: any[], { [list]: moved }) => {
    const orders = new Map(moved.map(({ id, order }: any) => [id, order]));
    return changeRecords(items, (record) =>
      orders.has(record.id) ? withFields(record, { order: orders.get(record.id) }) : record,
    );
  });

/** Hides a record from roles, or shows it to them again. */
export const setHidden = (kind: string): Reaction =>
  onItems((items: any[], { [`${kind}Id`]: id, visible, roles }) =>
    changeRecord(items, id, (record) =>
      withFields(record, {
        hidden: visible ? withoutIds(record.hidden, roles) : withIds(record.hidden, roles),
      }),
    ),
  );

/** The rule that repeats a record; `source` is the rule's own field for it. */
export const ruleUpkeep = (source: 'source_task' | 'source_milestone'): Reactions => ({
  RECURSION_RULE_ADD_SOCKET: onItems((items: any[], { rule }) =>
    changeRecord(items, rule[source], (record) => withFields(record, { rule: rule.id })),
  ),
  // Without waiting for that event: whoever sets the rule again meanwhile would make a second one.
  RECURSION_RULE_CREATE_SUCCEEDED: onItems((items: any[], { ruleId, fragment }) =>
    ruleId
      ? changeRecord(items, fragment?.[source], (record) => withFields(record, { rule: ruleId }))
      : items,
  ),
  ...on(
    ['RECURSION_RULE_REMOVE_REQUESTED', 'RECURSION_RULE_REMOVE_SOCKET'],
    onItems((items: any[], { ruleId }) =>
      changeRecords(items, (record) => (record.rule === ruleId ? { ...record, rule: null } : record)),
    ),
  ),
});

/**
 * Counts the comments on the record that a message names in `owner`; what the service writes itself is none.
 * `uncounted`: the record is read again instead.
 */
export function commentUpkeep(
  owner: 'task' | 'file' | 'document',
  isSystem: (message: any) => unknown,
): Reactions {
  const count = (by: number) =>
    onItems((items: any[], { message, uncounted }) =>
      !message || uncounted || isSystem(message)
        ? items
        : changeRecord(items, message[owner], (record) =>
            withFields(record, { comments: Math.max((record.comments ?? 0) + by, 0) }),
          ),
    );
  return { MESSAGE_ADD_SOCKET: count(1), MESSAGE_REMOVE_SOCKET: count(-1) };
}

/** The values of custom fields on records of one kind. */
export function customFieldValues(kind: 'task' | 'project' | 'milestone'): Reactions {
  const onOwner = (change: (fields: CustomFieldValue[] | undefined, payload: any) => CustomFieldValue[]) =>
    onItems((items: any[], payload) =>
      payload.association === kind
        ? changeRecord(items, payload.associationId, (record) =>
            withFields(record, { fields: change(record.fields, payload) }),
          )
        : items,
    );
  return {
    CUSTOM_FIELD_VALUE_SET_REQUESTED: onOwner((fields = [], { fieldId, value }) =>
      fields.some((field) => field.id === fieldId && Object.is(field.value, value))
        ? fields
        : [...fields.filter(({ id }) => id !== fieldId), { id: fieldId, value }],
    ),
    CUSTOM_FIELDS_VALUES_FETCH_REQUESTED: onOwner((fields = []) => fields),
    CUSTOM_FIELDS_VALUES_FETCH_SUCCEEDED: onOwner((fields = [], { values = fields }) => values),
    CUSTOM_FIELDS_MERGE_SOCKET: onItems((items: any[], { masterFieldId, mergeFields }) =>
      changeRecords(items, (record) =>
        withFields(record, { fields: mergeFieldValues(record.fields, masterFieldId, mergeFields) }),
      ),
    ),
  };
}

export const customFieldRemoval = (projectOf = getProject): Reaction =>
  onItems((items: any[], { customFieldId, projectId }) =>
    changeRecords(items, (record) =>
      record.fields && (!projectId || projectOf(record) === projectId)
        ? withFields(record, {
            fields: dropRecords<CustomFieldValue>(record.fields, ({ id }) => id === customFieldId),
          })
        : record,
    ),
  );

/** The master field takes the first value of the merged ones, unless it has its own. */
function mergeFieldValues(
  values: CustomFieldValue[] | undefined,
  masterId: Id,
  mergedIds: Id[],
): CustomFieldValue[] | undefined {
  if (!values) return values;
  const kept = dropRecords(values, ({ id }) => mergedIds.includes(id));
  if (kept === values) return values;
  const master = kept.find(({ id }) => id === masterId);
  const merged = values.find(({ id, value }) => mergedIds.includes(id) && !isEmpty(value));
  if (!merged || (master && !isEmpty(master.value))) return kept;
  return master
    ? kept.map((entry) => (entry === master ? { ...entry, value: merged.value } : entry))
    : [...kept, { id: masterId, value: merged.value }];
}

const isEmpty = (value: unknown): boolean =>
  value == null || value === '' || (Array.isArray(value) && !value.length);
