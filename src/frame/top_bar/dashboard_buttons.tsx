import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { toggleSidebar } from '@/navigation/openers';
import { generateFilters, VALID_ACTIVITIES_FOR_PANEL } from '@/domain/notifications/rules';
import { CanUser } from '@/domain/permissions/can_user';
import { useUnreadFilteredNotifications } from '@/domain/notifications';
import { NotificationsBubble } from '@/shared/bubble';
import { MenuIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';
import type { RootState } from '@/store/root_reducer';

const COUNTED = generateFilters(VALID_ACTIVITIES_FOR_PANEL);
const COUNT_OPTIONS = { staleTime: 0, refetchInterval: 5 * 60_000, refetchOnWindowFocus: true };

/** Opens the side menu, and counts what waits there. */
export function DashboardHeaderButton() {
  // The top bar stands before the team is open: the stored token may be outdated, and its refusal would sign out.
  const enabled = useSelector(({ appMobile }: RootState) => appMobile.hasTeamAccess);
  const { data } = useUnreadFilteredNotifications(COUNTED, { ...COUNT_OPTIONS, enabled });
  return (
    <IconButton
      label={data?.length ? `Menu, ${data.length} unread` : 'Menu'}
      onPress={() => toggleSidebar(true)}
    >
      <MenuIcon size={22} />
      <View style={styles.count}>
        <NotificationsBubble size="small" count={data?.length} />
      </View>
    </IconButton>
  );
}

export function DashboardCreateProject({ onPress }: { onPress?: () => void }) {
  return (
    <CanUser type="createProject">
      <TopBarButtons>
        <TopBarCreateButton label="Create a project" onPress={onPress} />
      </TopBarButtons>
    </CanUser>
  );
}

const styles = StyleSheet.create({ count: { position: 'absolute', top: 4, right: 2 } });
