import { BottomSheetTextInput, useBottomSheetInternal } from '@gorhom/bottom-sheet';
import type { ComponentProps, Ref } from 'react';
import { TextInput as PlainTextInput, type TextInputProps } from 'react-native';

/** The system's text input. Inside a sheet it is the sheet's own, which lifts the sheet above the keyboard. */
export function TextInput({ ref, ...props }: TextInputProps & { ref?: Ref<PlainTextInput> }) {
  const sheet = useBottomSheetInternal(true);
  if (!sheet) return <PlainTextInput ref={ref} {...props} />;
  return <BottomSheetTextInput ref={ref as ComponentProps<typeof BottomSheetTextInput>['ref']} {...props} />;
}
