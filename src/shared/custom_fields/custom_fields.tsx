import { useEffect, useEffectEvent, type ComponentType } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useSelector } from 'react-redux';
import type { CustomFieldAssociation, CustomFieldType } from '@/core/enums';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { fetchCustomFields, fetchCustomFieldsValues } from '@/domain/custom_fields/actions';
import { makeGetCustomFields } from '@/domain/custom_fields/selectors';
import { useFetchedList } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCurrentUserRoleId } from '@/domain/permissions/provider';
import { useResolvedProjectUsers } from '@/domain/projects/hooks';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { CustomFieldValue, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Failed } from '@/ui/failed';
import { useStyled } from '@/ui/use_styled';
import { CheckboxRow, DateRow, DropdownRow, UsersRow } from './choice_rows';
import { BudgetRow, DatesDifferenceRow, FormulaRow } from './computed_rows';
import type { FieldRowProps } from './field_row';
import { TextRow } from './text_rows';

export interface CustomFieldsProps {
  association: CustomFieldAssociation;
  associationId?: Id;
  /** whose fields are shown */
  projectId?: Id | null;
  /** null: not fetched yet */
  values?: readonly CustomFieldValue[] | null;
  /** milliseconds, for tasks */
  trackedTime?: number;
  /** without it the values can only be read; its promise tells whether the value has been saved */
  onChange?: (fieldId: Id, value: unknown) => Promise<unknown>;
}

/** Reminders have no row. */
const ROWS: Partial<Record<CustomFieldType, ComponentType<FieldRowProps>>> = {
  text: TextRow,
  number: TextRow,
  currency: TextRow,
  phone: TextRow,
  email: TextRow,
  url: TextRow,
  location: TextRow,
  dropdown: DropdownRow,
  checkbox: CheckboxRow,
  date: DateRow,
  user: UsersRow,
  budget: BudgetRow,
  calc: FormulaRow,
  datesdiff: DatesDifferenceRow,
};

const getFields = makeGetCustomFields();

/** The team's own fields of a task, milestone or project, with their values to change in place. */
export function CustomFields({
  association,
  associationId,
  projectId,
  values,
  trackedTime,
  onChange,
}: CustomFieldsProps) {
  const styles = useStyled(makeStyles);
  const isSignedIn = !!useCurrentUserId();
  const roleId = useCurrentUserRoleId();
  const fields = useSelector((state: RootState) =>
    isSignedIn ? getFields(state.customFields.items, roleId, association, projectId) : NO_ITEMS,
  );
  const list = useFetchedList(
    ({ customFields }) => customFields.fetchInfo.team,
    () => fetchCustomFields(),
  );
  const projectUsers = useResolvedProjectUsers(projectId);
  const fetchValues = useEffectEvent(() => {
    if (values === null && associationId)
      fetchCustomFieldsValues(association, associationId).catch(() => undefined); // the alert has told
  });
  useEffect(() => fetchValues(), []);

  const shown = fields.filter(({ type }) => type && ROWS[type]);
  if (!shown.length) {
    if (list.status === 'loading') return null;
    if (list.status === 'failed') return <Failed tryAgain={list.tryAgain} />;
    return <Text style={styles.note}>Custom fields can only be created on web at this time.</Text>;
  }
  const owner = { association, associationId, trackedTime, projectUsers, allFields: fields };
  const save = (fieldId: Id, value: unknown) => {
    const saved = onChange!(fieldId, value);
    saved.catch(alreadyTold);
    return saved;
  };
  return shown.map((field) => {
    const Row = ROWS[field.type!]!;
    return (
      <Row
        key={`${associationId} ${field.id}`}
        {...owner}
        field={field}
        value={values?.find(({ id }) => id === field.id)?.value}
        values={values ?? NO_ITEMS}
        onChange={onChange && ((value) => save(field.id, value))}
      />
    );
  });
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    note: { paddingHorizontal: 16, paddingVertical: 12, fontSize: 13, color: theme['text-hint-color'] },
  });
