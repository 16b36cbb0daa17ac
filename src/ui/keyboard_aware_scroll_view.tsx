/** For forms: scrolls the field that is typed in above the keyboard, and `bottomOffset` further. */
export { KeyboardAwareScrollView } from 'react-native-keyboard-controller';
