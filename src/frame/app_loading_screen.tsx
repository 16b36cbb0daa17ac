import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ScreenProps } from '@/navigation/layouts';
import { type APP_LOADING, LOGIN, TEAM_POLICY_RESTRICTED } from '@/navigation/screens';
import type { Theme } from '@/core/theme';
import { host } from '@/navigation';
import type { RootState } from '@/store/root_reducer';
import { useStyled } from '@/ui/use_styled';

// Whatever is missing by then is better shown by the screen below, which may have an answer to it.
const LONGEST_MS = 10_000;

/** Covers the app while it starts or changes the team, until there is something to show. */
export function AppLoadingScreen({ componentId, onEnd }: ScreenProps<typeof APP_LOADING>) {
  const styles = useStyled(makeStyles);
  const isTeamThere = useSelector(
    ({ appProps, teams, users }: RootState) =>
      !appProps.changingTeam && teams.currentTeamFetched && users.currentUserFetched,
  );
  const end = useEffectEvent(() => onEnd(componentId));

  useEffect(() => {
    if (isTeamThere) end();
  }, [isTeamThere]);

  useEffect(() => {
    const timer = setTimeout(() => end(), LONGEST_MS);
    const stopListening = host.on('didAppear', ({ componentName }) => {
      if (componentName === LOGIN || componentName === TEAM_POLICY_RESTRICTED) end();
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, []);

  return (
    <View role="progressbar" aria-label="Loading" style={styles.cover}>
      <ActivityIndicator size="large" color={styles.spinner.color} />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    cover: {
      ...StyleSheet.absoluteFill,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: theme['background-basic-color-1'],
    },
    spinner: { color: theme['color-primary-500'] },
  });
