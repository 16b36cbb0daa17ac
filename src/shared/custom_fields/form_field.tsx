import { View } from 'react-native';
import type { CustomFieldType } from '@/core/enums';
import { useFindablePeople, useResolvedProjectUsers } from '@/domain/projects/hooks';
import type { CustomFieldRecord, Id } from '@/store/records';
import { UserAvatar } from '../people/avatars';
import { Field, FormField, type FieldType } from '@/ui/form';
import { CustomFieldIcon } from './icon';

interface CustomFormFieldProps {
  field: CustomFieldRecord;
  /** of the field in the form */
  name: string;
  projectId: Id;
}

const INPUTS: Partial<Record<CustomFieldType, FieldType>> = {
  text: 'multiline',
  number: 'number',
  currency: 'number',
  budget: 'number',
  email: 'email',
  phone: 'text',
  url: 'text',
  location: 'text',
  date: 'datetime',
};

/** One of the team's own fields, in a form that makes a record. */
export function CustomFormField({ field, name, projectId }: CustomFormFieldProps) {
  const { id, type, name: label = '' } = field;
  if (type === 'checkbox') return <Field type="checkbox" name={name} content={label} />;
  if (type === 'user') return <UsersFormField label={label} name={name} projectId={projectId} />;
  if (type === 'dropdown') {
    const options = (field.options ?? []).map(({ value }) => ({ value, label: value }));
    return (
      <FormField label={label}>
        <Field type="select" name={name} options={options} />
      </FormField>
    );
  }
  const input = type && INPUTS[type];
  if (!input) return null;
  return (
    <FormField label={label}>
      <Field
        type={input}
        name={name}
        addon={
          <View style={{ minWidth: 20, alignItems: 'center' }}>
            <CustomFieldIcon id={id} useCurrencySymbol={type !== 'date'} />
          </View>
        }
      />
    </FormField>
  );
}

function UsersFormField({ label, name, projectId }: { label: string; name: string; projectId: Id }) {
  const users = useFindablePeople(useResolvedProjectUsers(projectId));
  // A select without options lets go of what has been chosen.
  if (!users.length) return null;
  const options = users.map((user) => ({
    value: user.id,
    label: user.name || user.email || '',
    icon: <UserAvatar id={user.id} size={24} />,
  }));
  return (
    <FormField label={label}>
      <Field type="select" multiple name={name} options={options} />
    </FormField>
  );
}
