import { StyleSheet, Text } from 'react-native';
import { dismissModal, dismissOverlay } from '@/core/navigation';
import type { Theme } from '@/core/theme';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import type { Load } from './register';

function Placeholder({ name, componentId }: { name: string; componentId: string }) {
  const styles = useStyled(makeStyles);
  useTopBarButton(componentId, 'dismiss', () => dismissModal(componentId));
  return (
    <Text style={styles.name} onPress={() => dismissOverlay(componentId)}>
      {name}
    </Text>
  );
}

/** Stands in for a screen that isn't built yet: shows its name, and closes like a modal or an overlay. */
export const placeholder =
  (name: string): Load =>
  () =>
    function ScreenPlaceholder({ componentId }) {
      return <Placeholder name={name} componentId={componentId} />;
    };

/** Stands in for a part of a top bar that isn't built yet. */
export const noPart: Load = () => () => null;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    name: { flex: 1, padding: 16, color: theme['text-hint-color'] },
  });
