import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, type Ref } from 'react';
import { TextInput as PlainTextInput, type TextInputProps } from 'react-native';

type Focused = Parameters<NonNullable<TextInputProps['onFocus']>>[0];

/** A browser would go on before the first letter of a long text; phones do so after its last. */
function goToEnd({ target }: Focused) {
  const field: unknown = target;
  if (field instanceof HTMLTextAreaElement && field.selectionEnd === 0) {
    field.setSelectionRange(field.value.length, field.value.length);
  }
}

/** The system's text input everywhere: the sheet's own throws in browsers when it loses the focus. */
export function TextInput({
  ref,
  autoFocus,
  onFocus,
  ...props
}: TextInputProps & { ref?: Ref<PlainTextInput> }) {
  const input = useRef<PlainTextInput>(null);
  useImperativeHandle(ref, () => input.current!, []);
  // By itself a browser scrolls to the field, and lifts a sheet that is about to rise off the lower edge.
  const focusAtStart = useEffectEvent(() => {
    if (!autoFocus) return;
    const field = input.current as unknown as HTMLElement;
    field.autofocus = true; // beneath a sheet it can't take the focus: its screen gives it that later
    field.focus({ preventScroll: true });
  });
  useLayoutEffect(() => focusAtStart(), []);
  return (
    <PlainTextInput
      {...props}
      ref={input}
      onFocus={(event) => {
        goToEnd(event);
        onFocus?.(event);
      }}
    />
  );
}
