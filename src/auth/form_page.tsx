import type { ReactNode, Ref } from 'react';
import { StyleSheet, Text, View, type ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Theme } from '@/core/theme';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { useStyled } from '@/ui/use_styled';

/** Below the last field stands what sends the form. */
const BUTTON_ROOM = 72;

/** A narrow column that scrolls when it doesn't fit, as above a keyboard. */
export function FormPage({ ref, children }: { ref?: Ref<ScrollView>; children: ReactNode }) {
  // Not by `SafeAreaView`: on phones it keeps clear of the status bar also where a top bar does so already.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
      <KeyboardAwareScrollView
        ref={ref}
        bottomOffset={BUTTON_ROOM}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <View style={styles.column}>{children}</View>
      </KeyboardAwareScrollView>
    </View>
  );
}

/** The page's title, and below it what the page is for. */
export function FormHeader({ title, children }: { title: string; children?: ReactNode }) {
  const texts = useStyled(makeTexts);
  return (
    <View style={styles.header}>
      <Text role="heading" aria-level={1} style={texts.title}>
        {title}
      </Text>
      {children ? <Text style={texts.description}>{children}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 24, paddingVertical: 24 },
  column: { width: '100%', maxWidth: 400, gap: 12 },
  header: { gap: 8, marginBottom: 12 },
});

const makeTexts = (theme: Theme) =>
  StyleSheet.create({
    title: { textAlign: 'center', fontSize: 26, fontWeight: '700', color: theme['text-basic-color'] },
    description: { textAlign: 'center', fontSize: 16, lineHeight: 22, color: theme['text-hint-color'] },
  });
