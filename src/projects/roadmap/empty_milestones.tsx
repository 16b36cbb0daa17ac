import { StyleSheet, Text, View } from 'react-native';
import { useTheme, useThemeName, type Theme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { BusyButton } from '@/ui/busy_button';
import { getLoaderColors } from '@/ui/content_loader';
import { RoadmapIcon } from '@/ui/icon';
import { useScreenWidth } from '@/ui/narrow';
import { useStyled } from '@/ui/use_styled';

/** A roadmap on which nothing stands yet. */
export function EmptyMilestones({ onCreateClick }: { onCreateClick: () => void }) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const canCreate = useCanUser('createMilestone');
  return (
    <View style={styles.page}>
      <View style={styles.icon}>
        <RoadmapIcon size={24} color={theme['text-hint-color']} />
      </View>
      <Text style={styles.title}>No milestones yet</Text>
      {canCreate && (
        <>
          <Text style={styles.text}>Click on the button below to create a new milestone here.</Text>
          <BusyButton onPress={onCreateClick} style={styles.button}>
            Create a new milestone
          </BusyButton>
        </>
      )}
      <FadedRows />
    </View>
  );
}

const FADED = [0.6, 0.4, 0.2];

/** What will stand here, dimly. */
function FadedRows() {
  const width = useScreenWidth();
  const styles = useStyled(makeStyles);
  const { primary, secondary } = getLoaderColors(useThemeName());
  return (
    <View aria-hidden style={styles.rows}>
      {FADED.map((opacity) => (
        <View key={opacity} style={[styles.row, { opacity }]}>
          <View style={[styles.bar, { width: width - 100, backgroundColor: primary }]} />
          <View style={[styles.bar, { width: width - 200, backgroundColor: secondary }]} />
        </View>
      ))}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: { flex: 1, alignItems: 'center', padding: 16, paddingTop: 32, overflow: 'hidden' },
    icon: {
      padding: 12,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
    },
    title: { marginTop: 16, fontSize: 18, fontWeight: '600', color: theme['text-basic-color'] },
    text: { marginTop: 8, fontSize: 15, textAlign: 'center', color: theme['text-hint-color'] },
    button: { alignSelf: 'stretch', marginTop: 20 },
    rows: { alignSelf: 'stretch', marginTop: 32, gap: 24 },
    row: { gap: 8 },
    bar: { height: 10, borderRadius: 4 },
  });
