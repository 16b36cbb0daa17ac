import { useSelector } from 'react-redux';
import type { CustomFieldAssociation } from '@/core/enums';
import { makeGetCustomFields } from '@/domain/custom_fields/selectors';
import { useCurrentUser } from '@/domain/users/hooks';
import type { CustomFieldValue, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ActionItem, RowText } from '../action_item';

export interface CustomFieldsProps {
  association: CustomFieldAssociation;
  associationId?: Id;
  /** whose fields are shown */
  projectId?: Id | null;
  /** null: not fetched yet */
  values?: readonly CustomFieldValue[] | null;
  /** milliseconds, for tasks */
  trackedTime?: number;
  onChange?: (fieldId: Id, value: unknown) => void;
}

const getFields = makeGetCustomFields();

/** TODO: their editors. The team's own fields of a task, milestone or project. */
export function CustomFields({ association, projectId, values }: CustomFieldsProps) {
  const role = useCurrentUser()?.role;
  const fields = useSelector((state: RootState) =>
    getFields(state.customFields.items, role, association, projectId),
  );
  return fields.map(({ id, name }) => (
    <ActionItem key={id} title={name}>
      <RowText>{String(values?.find((value) => value.id === id)?.value ?? '')}</RowText>
    </ActionItem>
  ));
}
