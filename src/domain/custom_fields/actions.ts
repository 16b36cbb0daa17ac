import type { CustomFieldAssociation } from '@/core/enums';
import { dispatchPromise, fetchResources } from '@/store';
import type { CustomFieldRecord, CustomFieldValue, Id } from '@/store/records';

export const fetchCustomFields = (projectId?: Id, fetchAll?: boolean): Promise<any> =>
  fetchResources('CUSTOM_FIELDS_FETCH_REQUESTED', { projectId }, fetchAll);

export const fetchCustomField = (customFieldId: Id): Promise<CustomFieldRecord> =>
  dispatchPromise({ type: 'CUSTOM_FIELD_FETCH_REQUESTED', payload: { customFieldId } });

/** All values of one task, milestone or project. */
export const fetchCustomFieldsValues = (
  association: CustomFieldAssociation,
  associationId: Id,
): Promise<CustomFieldValue[]> =>
  dispatchPromise({ type: 'CUSTOM_FIELDS_VALUES_FETCH_REQUESTED', payload: { association, associationId } });

export const setCustomFieldValue = (
  association: CustomFieldAssociation,
  associationId: Id,
  fieldId: Id,
  value: unknown,
): Promise<any> =>
  dispatchPromise({
    type: 'CUSTOM_FIELD_VALUE_SET_REQUESTED',
    payload: { association, associationId, fieldId, value },
  });
