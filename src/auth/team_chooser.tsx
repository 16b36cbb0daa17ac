import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { showFailure } from '@/core/errors';
import { fetchLinkedTeams, fetchTeams } from '@/api/teams';
import { fetchCurrentUser } from '@/api/users';
import { hideAlert } from '@/core/alerts';
import { getTokenParam } from '@/core/device';
import { signup, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, pop, push, showModal } from '@/navigation/openers';
import type { TEAM_CHOOSER } from '@/navigation/screens';
import type { Theme } from '@/core/theme';
import type { TeamRecord } from '@/store/records';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { BusyButton } from '@/ui/busy_button';
import { RightIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { enterTeam } from '@/domain/session/enter';
import { closeScreens, startSession } from '@/domain/session/leave';
import { useSubmit } from '@/ui/use_submit';

/** A team of the account, or with `masterToken` one of an account that is linked to it. */
type Choice = TeamRecord & { masterToken?: string };

/** The team that needs no question: the one that the single sign-on was for, or the only one. */
export function findOwnChoice(own: TeamRecord[], masterToken: string): TeamRecord | undefined {
  const relayState = getTokenParam(masterToken, 'saml_relay_state');
  const signedOn = own.find(
    (team) => team.saml_enabled && relayState && team.saml_relay_state === relayState,
  );
  return signedOn ?? (own.length === 1 ? own[0] : undefined);
}

export function TeamChooserScreen({
  componentId,
  masterToken,
  teamTokens,
  standalone,
}: ScreenProps<typeof TEAM_CHOOSER>) {
  const styles = useStyled(makeStyles);
  const { submit } = useSubmit();
  const [userName, setUserName] = useState('');
  const [teams, setTeams] = useState<Choice[]>([]);
  const [progress, setProgress] = useState<'loading' | 'loaded' | 'failed'>('loading');
  // Once the user has gone on, or back, nothing is chosen for them any more.
  const decided = useRef(false);

  const enter = (team: Choice) => {
    decided.current = true;
    const known = team.masterToken ? undefined : teamTokens.find((entry) => entry.team.url === team.url);
    submit(async () => {
      if (standalone) await closeScreens();
      await enterTeam({
        masterToken: team.masterToken ?? masterToken,
        teamToken: known?.token, // a missing one is fetched when the team opens
        teamUrl: team.url,
      });
    }, showFailure);
  };

  const load = () =>
    fetchTeams({}, masterToken)
      .then(async ({ items: own = [] }) => {
        setTeams(own);
        const accounts = await fetchLinkedTeams({ limit: 100 }, masterToken);
        const linked = accounts.flatMap((account) =>
          account.teams.map((team) => ({ ...team, masterToken: account.master_token })),
        );
        setTeams([...own, ...linked]);
        setProgress('loaded');
        const choice = findOwnChoice(own, masterToken);
        if (choice && !decided.current) enter(choice);
      })
      .catch(() => setProgress('failed')); // an alert has said why

  const tryAgain = () => {
    hideAlert();
    setProgress('loading');
    load();
  };

  const start = useEffectEvent(() => {
    load();
    fetchCurrentUser(true, masterToken).then(
      ({ name }) => setUserName(name ?? ''),
      () => {}, // a greeting needs no name
    );
  });
  useEffect(() => {
    decided.current = false;
    start();
    return () => {
      decided.current = true;
    };
  }, []);

  const createTeam = () => {
    decided.current = true;
    submit(async () => {
      // Over the team of another account: that one has to go first.
      if (standalone) await closeScreens();
      await startSession({ masterToken });
      if (standalone) showModal(signup({ step: 'team', standalone }));
      else await push(componentId, signup({ step: 'team' }));
    }, showFailure);
  };

  const goBack = () => (standalone ? dismissModal(componentId) : pop(componentId));
  const backButton = (
    <BusyButton size="large" status="basic" appearance="ghost" onPress={goBack}>
      Go Back
    </BusyButton>
  );

  const greeting = ['Welcome back', userName.split(' ')[0]].filter(Boolean).join(', ');
  const header = (
    <View style={styles.header}>
      <Text role="heading" aria-level={1} style={styles.greeting}>
        {greeting}!
      </Text>
      {teams.length > 0 && <Text style={styles.text}>Which team do you want to log in to?</Text>}
    </View>
  );

  if (teams.length > 0)
    return (
      <SafeAreaView edges={['top', 'bottom']} style={styles.page}>
        <FlatList
          data={teams}
          keyExtractor={({ url, masterToken = '' }) => `${url} ${masterToken}`}
          renderItem={({ item }) => <TeamCard team={item} onSelectTeam={enter} />}
          ListHeaderComponent={header}
          ListFooterComponent={backButton}
          contentContainerStyle={styles.column}
        />
      </SafeAreaView>
    );
  if (progress === 'loading')
    return (
      <View role="progressbar" aria-label="Loading" style={[styles.page, styles.centered]}>
        <ActivityIndicator size="large" color={styles.spinner.color} />
      </View>
    );
  const failed = progress === 'failed';
  return (
    <SafeAreaView edges={['top', 'bottom']} style={styles.page}>
      <View style={[styles.column, styles.page, styles.centered]}>
        {!failed && header}
        <Text style={styles.text}>
          {failed ? 'Your workspaces couldn’t be loaded.' : 'You don’t belong to any workspaces.'}
        </Text>
        <View style={styles.buttons}>
          <BusyButton size="large" onPress={failed ? tryAgain : createTeam}>
            {failed ? 'Try again' : 'Create a new Workspace'}
          </BusyButton>
          {backButton}
        </View>
      </View>
    </SafeAreaView>
  );
}

function TeamCard({ team, onSelectTeam }: { team: Choice; onSelectTeam: (team: Choice) => void }) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      aria-label={team.name}
      onPress={() => onSelectTeam(team)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <AvatarBase size={40} {...getFace(team)} />
      <Text numberOfLines={2} style={styles.name}>
        {team.name}
      </Text>
      <RightIcon size={20} color={styles.arrow.color} />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: { flex: 1 },
    centered: { justifyContent: 'center' },
    column: { width: '100%', maxWidth: 448, alignSelf: 'center', gap: 12, padding: 24 },
    header: { gap: 8, marginTop: 24, marginBottom: 12 },
    greeting: { textAlign: 'center', fontSize: 24, fontWeight: '700', color: theme['text-basic-color'] },
    text: { textAlign: 'center', fontSize: 17, lineHeight: 24, color: theme['text-hint-color'] },
    buttons: { gap: 8, marginTop: 12 },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 16,
      minHeight: 72,
      padding: 16,
      borderWidth: 1,
      borderRadius: 12,
      borderColor: theme['border-basic-color-4'],
      backgroundColor: theme['background-basic-color-1'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    name: { flex: 1, fontSize: 17, fontWeight: '600', color: theme['text-basic-color'] },
    arrow: { color: theme['text-hint-color'] },
    spinner: { color: theme['color-primary-500'] },
  });
