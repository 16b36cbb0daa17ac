import { Pressable, StyleSheet } from 'react-native';
import type { Theme } from '@/core/theme';
import { dismissModal, dismissOverlay } from '@/navigation/openers';
import { NoEntries } from './no_entries';
import { useStyled } from './use_styled';
import { useTopBarButton } from './use_top_bar_button';

/** Stands in for what isn't built yet. */
export const NotHereYet = ({ text }: { text: string }) => (
  <NoEntries showIcon={false} regularFontSize text={text} />
);

/** Stands in for a whole screen. It closes like a modal or, by a tap, like an overlay. */
export function ScreenNotHereYet({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  useTopBarButton(componentId, 'dismiss', () => dismissModal(componentId));
  return (
    // An overlay has no bar to close it with.
    <Pressable style={styles.page} onPress={() => dismissOverlay(componentId)}>
      <NotHereYet text="This screen isn't here yet." />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({ page: { flex: 1, backgroundColor: theme['background-basic-color-1'] } });
