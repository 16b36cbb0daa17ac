import { type ReactNode, useEffect, useRef } from 'react';
import type { BindingProps } from './binding';
import {
  CustomCheckbox,
  CustomDatepicker,
  CustomRadio,
  CustomSelect,
  type FieldOptions,
  HiddenInput,
  WrappedInput,
} from './inputs';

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

export interface FieldProps extends BindingProps {
  type?: FieldType;
  name: string;
  /** the label of a checkbox or radio button */
  content?: ReactNode;
  size?: string;
  placeholder?: string;
  min?: any;
  max?: any;
  defaultValue?: any;
  value?: any;
  checked?: boolean;
  options?: FieldOptions;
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
  /** of a line of text: called when the typing pauses */
  onDebouncedChange?: (value: any) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  /** the return key, in a line of text */
  onSubmitEditing?: () => void;
}

const toDate = (value: any) => (value ? new Date(value) : undefined);

/** One field of a form, of any type. */
export function Field(props: FieldProps) {
  const {
    type = 'text',
    name,
    value,
    disabled,
    readOnly,
    control,
    rules,
    placeholder,
    defaultValue,
    addon,
  } = props;
  const { size, status = 'default', autoFocus, checked, content, options, multiple, autoselect } = props;
  const { onChange, onDebouncedChange, onFocus, onBlur, onSubmitEditing } = props;
  const debounced = useDebounced(onDebouncedChange);

  const common = { name, value, disabled };
  const text = {
    ...common,
    readOnly,
    type,
    size,
    placeholder,
    defaultValue,
    status,
    autoFocus,
    rules,
    addon,
  };
  switch (type) {
    case 'checkbox':
    case 'radio': {
      const Toggle = type === 'radio' ? CustomRadio : CustomCheckbox;
      return (
        <Toggle {...common} checked={checked} onChange={onChange}>
          {content}
        </Toggle>
      );
    }
    case 'text':
    case 'number':
    case 'email':
      return (
        <WrappedInput
          {...text}
          control={control}
          onChange={(typed) => {
            onChange?.(typed);
            debounced(typed);
          }}
          onFocus={onFocus}
          onBlur={onBlur}
          onSubmitEditing={onSubmitEditing}
        />
      );
    case 'multiline':
    case 'rich-text':
      return <WrappedInput {...text} control={control} />;
    case 'select':
      return options ? (
        <CustomSelect
          {...common}
          disabled={disabled || readOnly}
          options={options}
          multiple={multiple}
          autoselect={autoselect}
          rules={rules}
          placeholder={placeholder}
          defaultValue={defaultValue === undefined ? undefined : String(defaultValue)}
        />
      ) : null;
    case 'date':
    case 'datetime':
      return (
        <CustomDatepicker
          {...common}
          disabled={disabled || readOnly}
          showTimeSelect
          control={control}
          rules={rules}
          defaultValue={defaultValue}
          defaultTime={props.defaultTime}
          placeholder={placeholder}
          min={toDate(props.min)}
          max={toDate(props.max)}
          addon={addon}
        />
      );
    case 'hidden':
      return <HiddenInput name={name} value={value} control={control} rules={rules} />;
    default:
      return null;
  }
}

const PAUSE_MS = 500;

/** A function that hands on the last of the values that it gets, once no more come. */
function useDebounced(onPause: ((value: string) => void) | undefined) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const tell = useRef(onPause);
  useEffect(() => {
    tell.current = onPause;
  });
  useEffect(() => () => clearTimeout(timer.current), []);
  return (value: string) => {
    if (!onPause) return;
    clearTimeout(timer.current);
    timer.current = setTimeout(() => tell.current?.(value), PAUSE_MS);
  };
}
