import type { ReactNode, Ref } from 'react';
import { FormProvider, type UseFormReturn } from 'react-hook-form';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '../use_styled';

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
    <Text style={styles.label}>
      {children}
      {required && ' *'}
    </Text>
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
      {typeof description === 'string' ? <Text style={styles.hint}>{description}</Text> : description}
      <View style={styles.full}>{children}</View>
      {typeof errorMessage === 'string' ? <Text style={styles.error}>{errorMessage}</Text> : errorMessage}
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

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    field: { gap: 4 },
    inline: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
    full: { width: '100%' },
    label: { marginVertical: 2, fontSize: 13, fontWeight: '500', color: theme['text-hint-color'] },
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
