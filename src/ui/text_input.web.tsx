// The sheet's own text input throws in browsers when it loses the focus.
export { TextInput } from 'react-native';
