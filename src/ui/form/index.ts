export { Field, type FieldProps, type FieldType } from './field';
export { GenericForm } from './generic_form';
export { FieldLabel, Form, FormField, FormGroup, FormRow, SmartForm } from './layout';
