export { CustomFormField } from './form_field';
export { CustomFieldIcon } from './icon';
export { CustomFields, type CustomFieldsProps } from './custom_fields';
