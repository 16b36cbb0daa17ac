import { type ReactNode, useState } from 'react';
import { useController } from 'react-hook-form';
import { View } from 'react-native';
import type { CustomFieldType } from '@/core/enums';
import { useFindablePeople, useResolvedProjectUsers } from '@/domain/projects/hooks';
import type { CustomFieldRecord, Id } from '@/store/records';
import { UserAvatar } from '../people/avatars';
import { Field, FormField, type FieldType } from '@/ui/form';
import { TextField } from '@/ui/text_field';
import { toText } from '@/ui/use_typed_value';
import { CustomFieldIcon } from './icon';
import { TEXT_KINDS, type TextKind } from './text_rows';

interface CustomFormFieldProps {
  field: CustomFieldRecord;
  /** of the field in the form */
  name: string;
  projectId: Id;
}

const INPUTS: Partial<Record<CustomFieldType, FieldType>> = {
  text: 'multiline',
  location: 'text',
  date: 'datetime',
};
/** These keep the rules of the record's own rows. Of a budget the hours are typed. */
const RULED: Partial<Record<CustomFieldType, TextKind>> = {
  number: TEXT_KINDS.number,
  currency: TEXT_KINDS.currency,
  budget: TEXT_KINDS.number,
  email: TEXT_KINDS.email,
  phone: TEXT_KINDS.phone,
  url: TEXT_KINDS.url,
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
  const kind = type && RULED[type];
  if (!input && !kind) return null;
  const addon = (
    <View style={{ minWidth: 20, alignItems: 'center' }}>
      <CustomFieldIcon id={id} useCurrencySymbol={type !== 'date'} />
    </View>
  );
  return (
    <FormField label={label}>
      {kind ? (
        <RuledInput label={label} name={name} kind={kind} addon={addon} />
      ) : (
        <Field type={input} name={name} addon={addon} />
      )}
    </FormField>
  );
}

interface RuledInputProps {
  label: string;
  name: string;
  kind: TextKind;
  addon: ReactNode;
}

const keep = (text: string) => text;

/** The form never holds what breaks the rules. It stands in the box alone, until that is left. */
function RuledInput({ label, name, kind, addon }: RuledInputProps) {
  const { inputMode, clean = keep, isValid } = kind;
  const { field } = useController({ name });
  const [typed, setTyped] = useState<string | null>(null);
  const type = (text: string) => {
    const next = clean(text);
    setTyped(next);
    field.onChange(!isValid || isValid(next) ? next : '');
  };
  return (
    <TextField
      aria-label={label}
      inputMode={inputMode}
      autoCapitalize="none"
      value={typed ?? toText(field.value)}
      onChangeText={type}
      onBlur={() => setTyped(null)}
      accessoryRight={addon}
    />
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
