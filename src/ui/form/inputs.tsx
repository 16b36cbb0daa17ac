import { type ReactNode, useContext, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { getDateFromDefaultTime } from '@/core/dates';
import { useTheme, type Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { Checkbox } from '../checkbox';
import type { ControlStatus } from '../control_status';
import { DateTimePicker } from '../date_time_picker';
import { DateTimeText } from '../date_time_text';
import { RemoveIcon } from '../icon';
import { IconButton } from '../icon_button';
import { Select } from '../select';
import { TextField } from '../text_field';
import { useStyled } from '../use_styled';
import { Binding, type BindingProps, type BoundField } from './binding';
import { FieldLabelContext } from './label_context';

// Inside a form, an input shows and changes the form's field of its name. Outside of one, it shows what it is given.

const SIZES: Readonly<Record<string, 'small' | 'medium' | 'large'>> = {
  xxsmall: 'small',
  xsmall: 'small',
  small: 'small',
  large: 'large',
};
export const translateSize = (size?: string) => (size && SIZES[size]) || 'medium';

const STATUSES: Readonly<Record<string, ControlStatus>> = {
  primary: 'primary',
  alternative: 'info',
  danger: 'danger',
  attention: 'warning',
  transparent: 'control',
  'transparent-danger': 'danger',
};
export const translateStatus = (status?: string) => (status && STATUSES[status]) || 'basic';

interface InputProps extends BindingProps {
  value?: any;
  defaultValue?: any;
  placeholder?: string;
  disabled?: boolean;
  onChange?: (value: any) => void;
  onFocus?: () => void;
  onBlur?: () => void;
}

export interface WrappedInputProps extends InputProps {
  type?: string;
  size?: string;
  status?: string;
  readOnly?: boolean;
  autoFocus?: boolean;
  /** stands at the right end */
  addon?: ReactNode;
  /** the return key, in a field of one line */
  onSubmitEditing?: () => void;
}

const KEYBOARDS = { number: 'decimal-pad', email: 'email-address' } as const;

export function WrappedInput({
  type = 'text',
  name,
  rules,
  control,
  value,
  defaultValue,
  size,
  status,
  addon,
  onChange,
  onBlur,
  ...input
}: WrappedInputProps) {
  const label = useContext(FieldLabelContext);
  return (
    <Binding name={name} rules={rules} control={control}>
      {(field) => (
        <TextField
          {...input}
          aria-label={label ?? input.placeholder}
          value={field ? String(field.value ?? '') : value}
          defaultValue={field ? undefined : defaultValue}
          keyboardType={KEYBOARDS[type as 'number'] ?? 'default'}
          autoCapitalize={type === 'email' ? 'none' : undefined}
          multiline={type === 'multiline' || type === 'rich-text'}
          size={translateSize(size)}
          status={translateStatus(status)}
          accessoryRight={addon}
          onChangeText={(text) => {
            onChange?.(text);
            field?.onChange(text);
          }}
          onBlur={() => {
            onBlur?.();
            field?.onBlur();
          }}
        />
      )}
    </Binding>
  );
}

export interface ToggleProps extends Omit<InputProps, 'rules'> {
  checked?: boolean;
  status?: string;
  /** the label */
  children?: ReactNode;
}

const makeToggle = (Box: typeof Checkbox) =>
  function Toggle({ name, control, value, checked, disabled, onChange, children }: ToggleProps) {
    const styles = useStyled(makeStyles);
    const outerLabel = useContext(FieldLabelContext);
    return (
      <Binding name={name} control={control}>
        {(field) => {
          const isTicked = !!(field ? field.value : checked);
          const toggle = () => {
            const next = isTicked ? undefined : (value ?? true);
            onChange?.(next);
            field?.onChange(next ?? null); // for undefined the form would show its default value again
          };
          const label = typeof children === 'string' ? children : outerLabel;
          return (
            <View style={styles.toggle}>
              <Box checked={isTicked} disabled={disabled} label={label} onChange={toggle} />
              {typeof children === 'string' ? (
                // The box has the label for screen readers.
                <Text aria-hidden onPress={disabled ? undefined : toggle} style={styles.text}>
                  {children}
                </Text>
              ) : (
                children
              )}
            </View>
          );
        }}
      </Binding>
    );
  };

function RadioButton({ checked = false, disabled, label, onChange }: Parameters<typeof Checkbox>[0]) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="radio"
      aria-label={label}
      aria-checked={checked}
      disabled={disabled}
      hitSlop={12}
      onPress={() => onChange?.(!checked)}
      style={[styles.radio, disabled && styles.disabled]}
    >
      {checked && <View style={styles.dot} />}
    </Pressable>
  );
}

export const CustomCheckbox = makeToggle(Checkbox);
export const CustomRadio = makeToggle(RadioButton);

export interface FieldOption {
  value: any;
  label: string;
  icon?: ReactNode;
}
export type FieldOptions = readonly (FieldOption | { label: string; options: readonly FieldOption[] })[];

export interface CustomSelectProps extends InputProps {
  options?: FieldOptions;
  multiple?: boolean;
  /** takes the first option as long as none of them is chosen */
  autoselect?: boolean;
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === '';

export function CustomSelect({ name, rules, control, ...select }: CustomSelectProps) {
  return (
    <Binding name={name} rules={rules} control={control}>
      {(field) => <SelectInput {...select} field={field} />}
    </Binding>
  );
}

function SelectInput({
  field,
  value,
  defaultValue,
  placeholder,
  options: given = [],
  multiple,
  autoselect,
  disabled,
  onChange,
  onFocus,
  onBlur,
}: Omit<CustomSelectProps, keyof BindingProps> & { field: BoundField }) {
  const styles = useStyled(makeStyles);
  const label = useContext(FieldLabelContext);
  const options = useMemo(
    () => given.flatMap((option) => ('options' in option ? option.options : [option])),
    [given],
  );
  const current = field ? field.value : (value ?? defaultValue);
  const isChosen = (option: FieldOption) =>
    Array.isArray(current) ? current.includes(option.value) : !isEmpty(current) && current === option.value;

  const follow = useEffectEvent(() => {
    if (!field) return;
    if (!options.length) {
      if (!isEmpty(field.value)) field.onChange(null);
    } else if (autoselect && !options.some((option) => option.value === field.value)) {
      field.onChange(options[0]!.value);
    }
  });
  useEffect(() => follow(), [autoselect, options, field?.value]);

  const choose = (chosen: unknown) => {
    const former = Array.isArray(current) ? current : [];
    const others = former.filter((one) => one !== chosen);
    const next = !multiple ? chosen : others.length < former.length ? others : [...former, chosen];
    onChange?.(next);
    field?.onChange(next);
  };
  const entries = options.map(({ label: text, icon }, index) => ({ id: index, text, icon }));
  const chosen = entries.filter(({ id }) => isChosen(options[id]!));
  return (
    <Select
      label={label ?? placeholder}
      searchable
      options={entries}
      selected={chosen.map(({ id }) => id)}
      multiple={multiple}
      disabled={disabled}
      onSelect={({ id }) => choose(options[id]!.value)}
      onOpen={onFocus}
      onClose={() => {
        onBlur?.();
        field?.onBlur();
      }}
    >
      <View style={styles.chosen}>
        {chosen.map(({ id, text, icon }) => (
          <View key={id} style={[styles.choice, Array.isArray(current) && styles.chip]}>
            {icon}
            <Text style={styles.text}>{text}</Text>
          </View>
        ))}
        {!chosen.length && <Text style={styles.placeholder}>{placeholder || 'Select...'}</Text>}
      </View>
    </Select>
  );
}

export interface CustomDatepickerProps extends InputProps {
  /** the time of day too */
  showTimeSelect?: boolean;
  /** seconds after midnight, for a date without a value */
  defaultTime?: number;
  min?: Date;
  max?: Date;
  addon?: ReactNode;
}

const toDate = (value: any) => (isEmpty(value) ? undefined : new Date(value));

export function CustomDatepicker({
  name,
  rules,
  control,
  value,
  defaultValue,
  placeholder,
  showTimeSelect,
  defaultTime,
  disabled,
  min,
  max,
  addon,
  onChange,
}: CustomDatepickerProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const label = useContext(FieldLabelContext);
  const locale = useContext(LocaleContext);
  const format = showTimeSelect ? 'fullDateTime' : 'fullDate';
  const [isOpen, setOpen] = useState(false);
  const [start, setStart] = useState<Date>();
  const open = () => {
    if (defaultTime !== undefined) setStart(getDateFromDefaultTime(Date.now(), defaultTime));
    setOpen(true);
  };
  return (
    <Binding name={name} rules={rules} control={control}>
      {(field) => {
        const current = toDate(field ? field.value : (value ?? defaultValue));
        const name = label ?? placeholder;
        const change = (date: Date | null) => {
          onChange?.(date);
          field?.onChange(date);
        };
        return (
          <>
            <View style={[styles.date, disabled && styles.disabled]}>
              <Pressable
                role="button"
                aria-label={[name, current && locale?.formatDate(current, format)].filter(Boolean).join(': ')}
                disabled={disabled}
                onPress={open}
                style={styles.dateButton}
              >
                {current ? (
                  <DateTimeText format={format} style={styles.dateText}>
                    {current}
                  </DateTimeText>
                ) : (
                  <Text style={[styles.dateText, { color: theme['text-hint-color'] }]}>{placeholder}</Text>
                )}
              </Pressable>
              {current && !disabled && (
                <IconButton label={`Remove ${name?.toLowerCase() ?? 'date'}`} onPress={() => change(null)}>
                  <RemoveIcon size={16} color={theme['text-hint-color']} />
                </IconButton>
              )}
              {!!addon && <View style={styles.dateAddon}>{addon}</View>}
            </View>
            <DateTimePicker
              visible={isOpen}
              mode={showTimeSelect ? 'datetime' : 'date'}
              value={current ?? start}
              min={min}
              max={max}
              onCancel={() => setOpen(false)}
              onConfirm={(date) => {
                setOpen(false);
                change(date);
              }}
            />
          </>
        );
      }}
    </Binding>
  );
}

interface HiddenInputProps extends BindingProps {
  value?: any;
}

/** A value of the form that nobody sees. */
export function HiddenInput({ value, ...binding }: HiddenInputProps) {
  return <Binding {...binding}>{(field) => <Follow value={value} field={field} />}</Binding>;
}

function Follow({ value, field }: { value: unknown; field: BoundField }) {
  const store = useEffectEvent((): void => void field?.onChange(value));
  useEffect(() => store(), [value]);
  return null;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    toggle: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingHorizontal: 2 },
    text: { flexShrink: 1, minWidth: 0, fontSize: 16, color: theme['text-basic-color'] },
    radio: {
      width: 20,
      height: 20,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1.5,
      borderRadius: 10,
      borderColor: theme['border-control-color'],
    },
    dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: theme['background-primary-color'] },
    disabled: { opacity: 0.45 },
    chosen: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
    choice: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
    chip: {
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderWidth: 1,
      borderRadius: 6,
      borderColor: theme['border-control-color'],
    },
    placeholder: { flexShrink: 1, fontSize: 16, color: theme['text-hint-color'] },
    date: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
      backgroundColor: theme['background-basic-color-1'],
    },
    dateButton: { flex: 1, minHeight: 44, justifyContent: 'center', paddingHorizontal: 12 },
    dateAddon: { marginRight: 12 },
    dateText: { fontSize: 16, color: theme['text-basic-color'] },
  });
