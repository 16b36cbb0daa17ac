import { memo, useEffect, useMemo, type ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { ThemeConstants, type Theme } from '@/core/theme';
import { CanUser } from '@/domain/permissions/can_user';
import { refetchTeams } from '@/domain/teams/actions';
import { getLinkedAccounts, makeGetSortedActiveTeams } from '@/domain/teams/selectors';
import { useTeamsNotificationsCount } from '@/domain/notifications';
import type { TeamRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { HelpIcon, LogoutIcon, NotificationIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';
import { SidebarNavItem } from './nav_item';
import type { NavigateToPath } from './navigate';

const getSortedActiveTeams = makeGetSortedActiveTeams();

/** `masterToken`: the account that the team belongs to, when it is another than the signed-in one. */
export type SelectTeam = (teamUrl: string, masterToken?: string) => void;

interface SidebarBackSideProps {
  team?: TeamRecord;
  currentUser: UserRecord | null;
  navigateToPath: NavigateToPath;
  onTeamSelect: SelectTeam;
  onHelpPress: () => void;
  onLogoutPress: () => void;
}

/** The user's workspaces and what concerns the account. */
export function SidebarBackSide({
  team,
  currentUser,
  navigateToPath,
  onTeamSelect,
  onHelpPress,
  onLogoutPress,
}: SidebarBackSideProps) {
  const styles = useStyled(makeStyles);
  const colors = useStyled(getSidebarColors);
  const { bottom } = useSafeAreaInsets();
  const teams = useSelector((state: RootState) => getSortedActiveTeams(state.teams.items));
  const accounts = useSelector((state: RootState) => getLinkedAccounts(state.teams));
  const linkedTeams = useMemo(
    () =>
      accounts.flatMap(({ master_token, teams: ofAccount }, place) =>
        ofAccount.map((linked) => ({ key: `${place} ${linked.id}`, linked, masterToken: master_token })),
      ),
    [accounts],
  );
  const counts = useTeamsNotificationsCount().data;
  useEffect(refetchTeams, []);
  if (!team || !currentUser) return null;

  const drawTeam = (item: TeamRecord, key = item.id, masterToken?: string) => (
    <TeamItem
      key={key}
      url={item.url}
      masterToken={masterToken}
      name={item.name}
      initials={item.initials}
      logo={item.logo}
      color={item.color}
      secondary_color={item.secondary_color}
      notificationsCount={counts?.find(({ id }) => id === item.id)?.count ?? 0}
      active={item.url === team.url}
      onPress={onTeamSelect}
    />
  );
  return (
    <ScrollView style={styles.scroller} contentContainerStyle={{ paddingBottom: bottom + 16 }}>
      <Heading>WORKSPACES</Heading>
      {teams.map((item) => drawTeam(item))}
      {linkedTeams.length > 0 && <Heading>LINKED WORKSPACES</Heading>}
      {linkedTeams.map(({ linked, key, masterToken }) => drawTeam(linked, key, masterToken))}
      <View style={styles.line} />
      <SidebarNavItem
        text="Profile Settings"
        icon={<AvatarBase size={24} {...getFace(currentUser)} />}
        onPress={navigateToPath('settings/profile')}
      />
      <CanUser type="editTeamRootProps">
        <SidebarNavItem
          text="Workspace Settings"
          icon={<AvatarBase size={24} {...getFace(team)} />}
          onPress={navigateToPath('settings/team')}
        />
      </CanUser>
      <SidebarNavItem
        text="Notification Settings"
        icon={<NotificationIcon size={20} color={colors.icon} />}
        onPress={navigateToPath('settings/notifications')}
      />
      <SidebarNavItem text="Help" icon={<HelpIcon size={20} color={colors.icon} />} onPress={onHelpPress} />
      <SidebarNavItem
        text="Log out"
        icon={<LogoutIcon size={20} color={colors.icon} />}
        onPress={onLogoutPress}
      />
    </ScrollView>
  );
}

function Heading({ children }: { children: ReactNode }) {
  const styles = useStyled(makeStyles);
  return (
    <Text role="heading" aria-level={2} style={styles.heading}>
      {children}
    </Text>
  );
}

type TeamItemProps = Pick<TeamRecord, 'url' | 'name' | 'initials' | 'logo' | 'color' | 'secondary_color'> & {
  masterToken?: string;
  notificationsCount: number;
  active: boolean;
  onPress: SelectTeam;
};

const TeamItem = memo(function TeamItem({
  url,
  masterToken,
  name,
  initials,
  logo,
  color,
  secondary_color,
  notificationsCount,
  active,
  onPress,
}: TeamItemProps) {
  return (
    <SidebarNavItem
      text={name}
      icon={
        <AvatarBase size={24} text={initials} image={logo} color={color} secondaryColor={secondary_color} />
      }
      active={active}
      notificationsCount={notificationsCount}
      onPress={() => url && onPress(url, masterToken)}
    />
  );
});

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  const gutter = ThemeConstants.base().sidebarHorizontalPadding;
  return StyleSheet.create({
    scroller: { flex: 1 },
    line: {
      height: StyleSheet.hairlineWidth,
      marginHorizontal: gutter,
      marginVertical: 12,
      backgroundColor: colors.line,
    },
    heading: {
      paddingHorizontal: gutter,
      paddingTop: 20,
      paddingBottom: 6,
      fontSize: 12,
      fontWeight: '600',
      letterSpacing: 0.5,
      color: colors.text,
    },
  });
};
