import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector, useStore } from 'react-redux';
import type { CustomFieldAssociation, CustomFieldType } from '@/core/enums';
import { isUnasked, useFetchedRecord } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { useMilestone } from '@/domain/milestones/hooks';
import { useCurrentUserRoleId } from '@/domain/permissions/provider';
import { useProject } from '@/domain/projects/hooks';
import { type QueryLikeResult, useReadyPromise } from '@/domain/query_like';
import { useTask } from '@/domain/tasks/hooks';
import { useUsers } from '@/domain/users/hooks';
import type { CustomFieldRecord, Id, ProjectRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { fetchCustomField, fetchCustomFields } from './actions';
import { getOrderKey } from './catalogue';
import { type AssociationDates, getAsssociationDates } from './compute';
import { makeGetCustomField, makeGetCustomFields, makeGetCustomFieldsByType } from './selectors';

type MaybeId = Id | null | undefined;

const getFields = makeGetCustomFields();
const getFieldsByType = makeGetCustomFieldsByType();
const getField = makeGetCustomField();
const findField = ({ customFields }: RootState, id: Id) => getField(customFields.items, id);

/** The project's fields that the user sees, by name; with types all fields of those types. */
export function useCustomFields(
  projectId: MaybeId,
  types?: readonly CustomFieldType[] | null,
  association?: CustomFieldAssociation,
): QueryLikeResult<CustomFieldRecord> {
  const store = useStore<RootState>();
  const roleId = useCurrentUserRoleId();
  const data = useSelector(({ customFields: { items } }: RootState) =>
    types
      ? getFieldsByType(items, types, association, projectId)
      : getFields(items, roleId, association, projectId),
  );
  const isMissing = useSelector(({ customFields }: RootState) => isUnasked(customFields.fetchInfo.team));
  const isLoading = useSelector(({ customFields }: RootState) => !!customFields.fetchInfo.team.loading);
  const { promise, resolve } = useReadyPromise();
  useEffect(() => {
    // Asked of the store itself: another component may have begun to fetch since this one was drawn.
    if (projectId && isMissing && isUnasked(store.getState().customFields.fetchInfo.team))
      fetchCustomFields().then(resolve, () => undefined); // a failure counts as fetched
    else resolve();
  }, [projectId, isMissing, resolve, store]);
  return { data, error: undefined, promise, isLoading };
}

/** The field with that id; fetched when it is missing. Null without an id. */
export function useCustomField(fieldId: MaybeId): CustomFieldRecord | null | undefined {
  const field = useFetchedRecord(fieldId, findField, fetchCustomField);
  return fieldId ? field : null;
}

/** The dates that a task, milestone or project has by itself. */
export function useAssociationDatesForCustomField(
  association: CustomFieldAssociation | undefined,
  ownerId: MaybeId,
): AssociationDates {
  const task = useTask(association === 'task' ? ownerId : null, true);
  const milestone = useMilestone(association === 'milestone' ? ownerId : null, true);
  const project = useProject(association === 'project' ? ownerId : null);
  const owner = task ?? milestone ?? project;
  return useMemo(() => getAsssociationDates(association, owner), [association, owner]);
}

/** The order in which the project shows its fields of a kind, as ids. */
export function useCustomFieldsOrder(
  project: ProjectRecord | null | undefined,
  association: CustomFieldAssociation,
  fields?: readonly CustomFieldRecord[] | null,
): readonly Id[] {
  const key = getOrderKey(association);
  const order = key ? project?.[key] : undefined;
  return useMemo(() => {
    if (!project || !key) return NO_ITEMS;
    return readOrder(order) ?? fields?.map(({ id }) => id) ?? NO_ITEMS;
  }, [project, key, order, fields]);
}

/** What isn't readable counts as no order. */
function readOrder(order: readonly Id[] | string | null | undefined): readonly Id[] | null {
  if (typeof order !== 'string') return order ?? null;
  try {
    const list: unknown = JSON.parse(order);
    return Array.isArray(list) ? list : null;
  } catch {
    return null;
  }
}

export interface FieldEditor {
  type: 'text' | 'number' | 'date' | 'select';
  options?: readonly { label: string; value: unknown }[];
}

const EDITORS: Partial<Record<CustomFieldType, FieldEditor['type']>> = {
  budget: 'number',
  number: 'number',
  currency: 'number',
  calc: 'number',
  datesdiff: 'number',
  reminder: 'date',
  date: 'date',
};

/** How a filter or a condition asks for a value of the field. */
export function useCompareFieldPropsByField(
  field: CustomFieldRecord | null | undefined,
  { useDropdownValueAsId = false }: { useDropdownValueAsId?: boolean } = {},
  extra?: { users?: readonly UserRecord[] },
): FieldEditor {
  const { t } = useTranslation('common');
  const { data: teamUsers } = useUsers();
  const users = extra?.users ?? teamUsers;
  return useMemo(() => {
    if (field?.type === 'dropdown') {
      const options = (field.options ?? []).map(({ id, value }) => ({
        label: value,
        value: useDropdownValueAsId ? value : id,
      }));
      return { type: 'select', options };
    }
    if (field?.type === 'checkbox') {
      const options = [
        { label: t('common:checked'), value: true },
        { label: t('common:unchecked'), value: false },
      ];
      return { type: 'select', options };
    }
    if (field?.type === 'user') {
      const options = users.map(({ id, name, email }) => ({ label: name || email || '', value: id }));
      return { type: 'select', options };
    }
    return { type: (field?.type && EDITORS[field.type]) ?? 'text' };
  }, [field, useDropdownValueAsId, users, t]);
}
