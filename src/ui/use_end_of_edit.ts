import { useContext, useEffect, useRef } from 'react';
import { Platform, type TextInputProps, type View } from 'react-native';
import { ShownIdContext } from '@/navigation/shown_component';
import { useOnBack } from './use_on_back';

type BlurEvent = Parameters<NonNullable<TextInputProps['onBlur']>>[0];

/**
 * For a text that is changed where it stands: the system's Back, or Escape, ends the edit and not the whole screen. In
 * a browser the focus is then on the control with the ref `next`, unless the user has gone elsewhere.
 */
export function useEndOfEdit(isEditing: boolean, end: () => void) {
  const next = useRef<View>(null);
  const isByKey = useRef(false);
  const endByKey = () => {
    isByKey.current = true;
    end();
  };
  /** for `onBlur`: the control that gets the focus may vanish with the field, as "Save" does */
  const leave = ({ nativeEvent }: BlurEvent) => {
    if (isEditing && (nativeEvent as unknown as FocusEvent).relatedTarget) endByKey();
    else end();
  };

  const screenId = useContext(ShownIdContext);
  useOnBack(isEditing ? screenId : undefined, () => {
    endByKey();
    return true;
  });
  useEffect(() => {
    if (isEditing || !isByKey.current) return;
    isByKey.current = false;
    if (Platform.OS === 'web' && document.activeElement === document.body)
      (next.current as unknown as HTMLElement | null)?.focus({ preventScroll: true });
  }, [isEditing]);
  return { next, endByKey, leave };
}
