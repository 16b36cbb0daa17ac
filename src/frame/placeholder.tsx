import { Pressable, StyleSheet } from 'react-native';
import { dismissModal, dismissOverlay } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { NotHereYet } from '@/ui/not_here_yet';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import type { Load } from './register';

function ScreenPlaceholder({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  useTopBarButton(componentId, 'dismiss', () => dismissModal(componentId));
  return (
    // An overlay has no bar to close it with.
    <Pressable style={styles.page} onPress={() => dismissOverlay(componentId)}>
      <NotHereYet text="This screen isn't here yet." />
    </Pressable>
  );
}

/** Stands in for a screen that isn't built yet. It closes like a modal or, by a tap, like an overlay. */
export const noScreen: Load = () => ScreenPlaceholder;

/** Stands in for a part of a top bar that isn't built yet. */
export const noPart: Load = () => () => null;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({ page: { flex: 1, backgroundColor: theme['background-basic-color-1'] } });
