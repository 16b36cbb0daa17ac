import { useState, type ReactNode } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import { KeyboardFooter } from './keyboard_avoiding_container';
import { KeyboardAwareScrollView } from './keyboard_aware_scroll_view';
import { useStyled } from './use_styled';

/** between the field and the button */
const GAP = 8;

interface LongFormProps {
  /** ends the form */
  button: ReactNode;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * A form that scrolls, over a button that stays in sight. The keyboard never hides the field in use, and the button only
 * where there is no room for both.
 */
export function LongForm({ button, style, children }: LongFormProps) {
  const styles = useStyled(makeStyles);
  const [buttonHeight, setButtonHeight] = useState(0);
  return (
    <>
      <KeyboardAwareScrollView
        bottomOffset={buttonHeight + GAP}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.form, style]}
      >
        {children}
      </KeyboardAwareScrollView>
      <KeyboardFooter
        onLayout={({ nativeEvent }) => setButtonHeight(nativeEvent.layout.height)}
        style={styles.button}
      >
        {button}
      </KeyboardFooter>
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    form: { padding: 16 },
    button: { padding: 16, backgroundColor: theme['background-basic-color-1'] },
  });
