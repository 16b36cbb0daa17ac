import { useForm } from 'react-hook-form';
import { BusyButton } from '../busy_button';
import { Field, type FieldProps } from './field';
import { FormField, FormRow, SmartForm } from './layout';

interface GenericFormProps {
  fields: readonly (Pick<FieldProps, 'name' | 'type' | 'placeholder' | 'autoFocus' | 'rules'> & {
    label?: string;
  })[];
  submitText?: string;
  defaultValues?: Record<string, unknown>;
  /** gets the values by the fields' names, once all of them keep their rules */
  onSubmit: (values: any) => unknown;
}

/** A small form from a list of its fields. What follows the submission is up to its owner. */
export function GenericForm({ fields, submitText = 'Submit', defaultValues, onSubmit }: GenericFormProps) {
  const formMethods = useForm({ defaultValues });
  const submit = formMethods.handleSubmit(async (values) => {
    await onSubmit(values);
  });
  return (
    <SmartForm formMethods={formMethods}>
      {fields.map(({ label, type = 'text', ...field }) => (
        <FormRow key={field.name}>
          <FormField label={label} required>
            <Field
              {...field}
              type={type}
              control={formMethods.control}
              onSubmitEditing={() => void submit()}
            />
          </FormField>
        </FormRow>
      ))}
      <BusyButton onPress={() => void submit()}>{submitText}</BusyButton>
    </SmartForm>
  );
}
