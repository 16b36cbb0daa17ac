import type { CustomFieldAssociation } from '@/core/enums';
import { copyToClipboard } from '@/core/utils';
import type { CustomFieldRecord, CustomFieldValue, Id, UserRecord } from '@/store/records';
import type { ReactNode } from 'react';
import { ActionItem } from '@/ui/action_item';
import { CustomFieldIcon } from './icon';

/** What the row of a field gets, whatever its type. */
export interface FieldRowProps {
  field: CustomFieldRecord;
  value: unknown;
  /** without it the value can only be read */
  onChange?: (value: unknown) => unknown;
  association: CustomFieldAssociation;
  /** the record that the value belongs to */
  associationId?: Id;
  /** all values of that record */
  values: readonly CustomFieldValue[];
  allFields: readonly CustomFieldRecord[];
  /** milliseconds */
  trackedTime?: number;
  projectUsers: readonly UserRecord[];
}

interface FieldFrameProps extends Pick<FieldRowProps, 'field'> {
  /** what a long press copies; not for a row with a text box, which has a long press of its own */
  copiedValue?: string;
  onPress?: (() => void) | false;
  accessory?: ReactNode;
  children?: ReactNode;
}

/** The field's icon and name, and its value beside them. */
export function FieldFrame({ field, copiedValue, ...row }: FieldFrameProps) {
  return (
    <ActionItem
      icon={<CustomFieldIcon type={field.type} />}
      title={field.name}
      onLongPress={copiedValue ? () => copyToClipboard(copiedValue) : undefined}
      {...row}
    />
  );
}
