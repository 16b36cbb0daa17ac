import type { ReactNode, Ref } from 'react';
import { FormProvider, type UseFormReturn } from 'react-hook-form';
import { StyleSheet, Text, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '../use_styled';
import { FieldLabelContext } from './label_context';

interface FormProps {
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export const Form = ({ children, style }: FormProps) => <View style={[{ gap: 10 }, style]}>{children}</View>;

/** A form whose fields find it by themselves. */
export const SmartForm = ({
  formMethods,
  ...form
}: FormProps & { formMethods: UseFormReturn<any>; id?: string }) => (
  <FormProvider {...formMethods}>
    <Form {...form} />
  </FormProvider>
);

export function FieldLabel({ required, children }: { required?: boolean; children?: ReactNode }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.labelRow}>
      <Text style={styles.label}>{children}</Text>
      {required && <Text style={styles.hint}>*</Text>}
    </View>
  );
}

export interface FormFieldProps {
  ref?: Ref<View>;
  label?: string;
  description?: ReactNode;
  required?: boolean;
  errorMessage?: ReactNode;
  inline?: boolean;
  children?: ReactNode;
}

/** A field with its label above it. */
export function FormField({
  ref,
  label,
  description,
  required,
  errorMessage,
  inline,
  children,
}: FormFieldProps) {
  const styles = useStyled(makeStyles);
  return (
    <View ref={ref} style={inline ? styles.inline : styles.field}>
      {label ? <FieldLabel required={required}>{label}</FieldLabel> : null}
      <FullWidth text={description} style={styles.hint} />
      <View style={styles.full}>
        <FieldLabelContext value={label || undefined}>{children}</FieldLabelContext>
      </View>
      <FullWidth text={errorMessage} style={styles.error} />
    </View>
  );
}

/** A text in its own look, or an element as it is. */
function FullWidth({ text, style }: { text: ReactNode; style: StyleProp<TextStyle> }) {
  if (!text) return null;
  return (
    <View style={{ width: '100%' }}>
      {typeof text === 'string' ? <Text style={style}>{text}</Text> : text}
    </View>
  );
}

export const FormRow = ({ children }: { children?: ReactNode }) => <View>{children}</View>;

export function FormGroup({ title, children }: { title?: string; children?: ReactNode }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.group}>
      {title ? <Text style={styles.hint}>{title}</Text> : null}
      {children}
    </View>
  );
}

export const FormRowWithDescription = ({
  description,
  children,
}: {
  description?: ReactNode;
  children?: ReactNode;
}) => (
  <FormRow>
    <FullWidth text={description} style={useStyled(makeStyles).hint} />
    {children}
  </FormRow>
);

export const FormColumnHolder = ({ children }: { gapSize?: unknown; children?: ReactNode }) => (
  <View>{children}</View>
);

export const FormColumn = ({ children }: { span?: number; children?: ReactNode }) => <View>{children}</View>;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    field: { gap: 4 },
    inline: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
    full: { width: '100%' },
    labelRow: { flexDirection: 'row', gap: 3, marginVertical: 2 },
    label: { flexShrink: 1, fontSize: 13, fontWeight: '500', color: theme['text-hint-color'] },
    hint: { fontSize: 13, color: theme['text-hint-color'] },
    error: { fontSize: 13, color: theme['text-danger-color'] },
    group: {
      gap: 10,
      padding: 10,
      borderWidth: 1,
      borderRadius: 10,
      borderColor: theme['border-basic-color-5'],
    },
  });
