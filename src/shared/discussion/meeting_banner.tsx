import { Pressable, StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '@/ui/use_styled';

interface MeetingBannerProps {
  webexJoinUrl?: string | null;
  zoomJoinUrl?: string | null;
  onJoin: () => void;
}

/** Leads into the meeting that is going on. */
export function MeetingBanner({ webexJoinUrl, zoomJoinUrl, onJoin }: MeetingBannerProps) {
  const styles = useStyled(makeStyles);
  if (!webexJoinUrl && !zoomJoinUrl) return null;
  return (
    <Pressable role="button" onPress={onJoin} style={styles.banner}>
      <Text style={styles.text}>
        There&apos;s an ongoing {webexJoinUrl ? 'Webex' : 'Zoom'} Meeting.{' '}
        <Text style={styles.join}>Join Meeting</Text>
      </Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    banner: {
      minHeight: 44,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 16,
      paddingVertical: 8,
      backgroundColor: theme['background-primary-color'],
    },
    text: { fontSize: 14, textAlign: 'center', color: theme['text-control-color'] },
    join: { fontSize: 16, fontWeight: '700' },
  });
