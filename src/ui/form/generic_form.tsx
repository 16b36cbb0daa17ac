import { useForm } from 'react-hook-form';
import { BusyButton } from '../busy_button';
import { Field, type FieldProps } from './field';
import { FormField, SmartForm } from './layout';

interface GenericFormProps {
  fields: readonly (Pick<FieldProps, 'name' | 'type' | 'placeholder' | 'autoFocus' | 'rules'> & {
    label?: string;
  })[];
  submitText?: string;
  defaultValues?: Record<string, unknown>;
  onSubmit: (values: any) => void;
}

/** A small form from a list of its fields. */
export function GenericForm({ fields, submitText = 'Submit', defaultValues, onSubmit }: GenericFormProps) {
  const formMethods = useForm({ defaultValues });
  return (
    <SmartForm formMethods={formMethods}>
      {fields.map(({ label, ...field }) => (
        <FormField key={field.name} label={label}>
          <Field {...field} />
        </FormField>
      ))}
      <BusyButton onPress={formMethods.handleSubmit(onSubmit)}>{submitText}</BusyButton>
    </SmartForm>
  );
}
