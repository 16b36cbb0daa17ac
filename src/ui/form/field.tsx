import type { ReactNode } from 'react';
import { type Control, type RegisterOptions, useController, useFormContext } from 'react-hook-form';
import { TextField } from '../text_field';

export type FieldType =
  | 'text'
  | 'number'
  | 'email'
  | 'multiline'
  | 'rich-text'
  | 'select'
  | 'date'
  | 'datetime'
  | 'checkbox'
  | 'radio'
  | 'hidden';

export interface FieldOption {
  value: any;
  label: string;
  icon?: ReactNode;
}

export interface FieldProps {
  type?: FieldType;
  name: string;
  rules?: Omit<RegisterOptions, 'valueAsNumber' | 'valueAsDate' | 'setValueAs'>;
  /** without it the field belongs to the `SmartForm` around it */
  control?: Control<any>;
  /** the label of a checkbox or radio button */
  content?: ReactNode;
  size?: string;
  placeholder?: string;
  min?: any;
  max?: any;
  defaultValue?: any;
  value?: any;
  checked?: boolean;
  options?: readonly (FieldOption | { label: string; options: readonly FieldOption[] })[];
  status?: string;
  disabled?: boolean;
  readOnly?: boolean;
  autoFocus?: boolean;
  multiple?: boolean;
  /** takes the first option as long as none is chosen */
  autoselect?: boolean;
  /** seconds after midnight, for a date without a value */
  defaultTime?: number;
  addon?: ReactNode;
  onChange?: (value: any) => void;
  onDebouncedChange?: (value: any) => void;
  onFocus?: () => void;
  onBlur?: () => void;
}

/** TODO: fields other than text, and those outside of a form. One field of a form, of any type. */
export function Field({
  name,
  rules,
  control,
  placeholder,
  type,
  disabled,
  autoFocus,
  onChange,
}: FieldProps) {
  const form = useFormContext();
  const { field } = useController({ name, rules, control: control ?? form.control });
  return (
    <TextField
      value={field.value ?? ''}
      multiline={type === 'multiline' || type === 'rich-text'}
      placeholder={placeholder}
      disabled={disabled}
      autoFocus={autoFocus}
      onBlur={field.onBlur}
      onChangeText={(text) => {
        onChange?.(text);
        field.onChange(text);
      }}
    />
  );
}
