// Forms and settings call the text field by this name.
export { TextField as Input, type TextFieldProps as InputProps } from './text_field';
