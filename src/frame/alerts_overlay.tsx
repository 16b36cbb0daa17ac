import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import Animated, { FadeInUp, FadeOutUp } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { subscribeToAlerts, type Alert } from '@/core/alerts';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import type { Theme } from '@/core/theme';
import { TOP_BAR_HEIGHT } from '@/frame/host/top_bar';
import type { RootState } from '@/store/root_reducer';
import { useAnnouncement } from '@/ui/announce';
import { useTopBelowNotices } from '@/ui/failed_notice';
import { LoadingNote } from '@/ui/loading_note';
import { useStyled } from '@/ui/use_styled';

/** What comes up above every screen without a tap. */
export const AlertsOverlay = () => (
  <>
    <LoadingNote />
    <Alerts />
  </>
);

const USUAL_HEIGHT = 100;

/** Draws the app's alerts, one at a time, above whatever is shown. The way back and the toolbar stay free. */
function Alerts() {
  const styles = useStyled(makeStyles);
  const { top, left, right } = useSafeAreaInsets();
  const [alert, setAlert] = useState<Alert>();
  // Forms that lead into the app have no toolbar: lower down, the alert would cover their first field.
  const hasToolbar = useSelector(({ auth }: RootState) => !!auth.teamToken);
  const place = useTopBelowNotices(
    top + TOP_BAR_HEIGHT + (hasToolbar ? SECONDARY_HEADER_HEIGHT : 0),
    USUAL_HEIGHT,
  );

  useEffect(() => subscribeToAlerts(setAlert, () => setAlert(undefined)), []);
  useEffect(() => {
    if (!alert) return;
    const timer = setTimeout(() => setAlert(undefined), alert.duration);
    return () => clearTimeout(timer);
  }, [alert]);

  useAnnouncement(alert && [alert.text, alert.secondaryContent].filter(Boolean).join(' '), alert?.id);

  if (!alert) return null;
  const { success, error, info } = styles;
  const edge = alert.kind === 'success' ? success : alert.kind === 'error' ? error : info;
  const press = () => {
    setAlert(undefined);
    alert.onPress?.();
  };
  return (
    <Animated.View
      key={alert.id}
      entering={FadeInUp.duration(150)}
      exiting={FadeOutUp.duration(150)}
      style={[styles.place, { top: place + 8, left: left + 16, right: right + 16 }]}
    >
      <Pressable role="alert" onPress={press} style={[styles.alert, edge]}>
        <Text numberOfLines={4} style={styles.text}>
          {alert.text}
        </Text>
        {alert.secondaryContent ? (
          <Text numberOfLines={5} style={styles.secondText}>
            {alert.secondaryContent}
          </Text>
        ) : null}
      </Pressable>
    </Animated.View>
  );
}

AlertsOverlay.options = {
  overlay: { interceptTouchOutside: false },
  layout: { componentBackgroundColor: 'transparent' },
};

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    place: { position: 'absolute' },
    alert: {
      minHeight: 60,
      justifyContent: 'center',
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderWidth: 1,
      borderLeftWidth: 5,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-2'],
    },
    success: { borderLeftColor: theme['color-success-100'] },
    error: { borderLeftColor: theme['color-danger-100'] },
    info: { borderLeftColor: theme['color-warning-500'] },
    text: { fontSize: 16, fontWeight: '400', color: theme['text-basic-color'] },
    secondText: { marginTop: 2, fontSize: 14, fontWeight: '400', color: theme['text-basic-color'] },
  });
