export { CustomFieldIcon } from './icon';
export { CustomFields, type CustomFieldsProps } from './custom_fields';
