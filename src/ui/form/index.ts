export { Field, type FieldProps, type FieldType } from './field';
export { GenericForm } from './generic_form';
export * from './inputs';
export {
  FieldLabel,
  Form,
  FormColumn,
  FormColumnHolder,
  FormField,
  FormGroup,
  FormRow,
  FormRowWithDescription,
  SmartForm,
} from './layout';
