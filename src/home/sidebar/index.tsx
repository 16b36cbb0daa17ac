import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { logout } from '@/domain/session/leave';
import { mayLeave } from '@/domain/session/may_leave';
import { createAlert } from '@/core/alerts';
import { logError } from '@/core/log';
import { SIDEBAR_ELEMENT } from '@/navigation/screens';
import { ThemeConstants, type Theme } from '@/core/theme';
import { openIntercom, trackEvent } from '@/core/tracking';
import { delay } from '@/core/utils';
import { setDrawerVisible } from '@/domain/app/actions';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import { host } from '@/navigation/host';
import { getCurrentTeamUrl, getCurrentUser } from '@/store/accessors';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';
import { SidebarBackSide, type SelectTeam } from './back_side';
import { getSidebarColors } from './colors';
import { FrontSide } from './front_side';
import { SidebarHeader } from './header';
import { dismissKeyboard } from './keyboard';
import { useSidebarMoves } from './navigate';
import { switchWorkspace } from './switch_workspace';
import { useTimeToDraw } from './time_to_draw';

/** The way to every area of the team. It has a back: other workspaces, and what concerns the account. */
export function Sidebar() {
  const styles = useStyled(makeStyles);
  const team = useCurrentTeam();
  const currentUser = useCurrentUser();
  const [backVisible, setBackVisible] = useState(false);
  const isDrawn = useTimeToDraw();
  const { navigateToPath, openProject, closeDrawer } = useSidebarMoves();
  const { submit } = useSubmit();
  useVisibility();

  const turnOver = useCallback(() => setBackVisible((visible) => !visible), []);
  const selectTeam: SelectTeam = useCallback(
    async (teamUrl, masterToken) => {
      setBackVisible(false);
      if (teamUrl === getCurrentTeamUrl()) return closeDrawer();
      await delay(0);
      switchWorkspace(teamUrl, masterToken).catch((error) => logError('general', error));
    },
    [closeDrawer],
  );

  // The first team may still be loading when the user turns to the chats, and must not take them back.
  const [{ turn, url }, setShown] = useState({ turn: 0, url: team?.url });
  if (team && team.url !== url) setShown({ turn: url ? turn + 1 : turn, url: team.url });

  useWindowDimensions(); // the device may be turned
  const { left } = useSafeAreaInsets();
  return (
    <View style={[styles.panel, { width: left + ThemeConstants.base().sidebarWidth, paddingLeft: left }]}>
      <SidebarHeader onPress={turnOver} />
      {!isDrawn ? null : backVisible ? (
        <SidebarBackSide
          team={team}
          currentUser={currentUser}
          navigateToPath={navigateToPath}
          onTeamSelect={selectTeam}
          onHelpPress={askForHelp}
          onLogoutPress={() => submit(leave)}
        />
      ) : (
        // Another team begins at the first page, without the former one's search.
        <FrontSide key={turn} navigateToPath={navigateToPath} onProjectPress={openProject} />
      )}
    </View>
  );
}

function askForHelp() {
  if (openIntercom()) return;
  const hint = getCurrentUser()?.role === 'owner' ? '' : " Your workspace's owner may help.";
  createAlert('info', `This app has no support chat.${hint}`);
}

async function leave() {
  if (!(await mayLeave())) return;
  trackEvent('USER.LOGOUT');
  logout();
}

/** Tells the store whether the menu is open. */
function useVisibility() {
  useEffect(() => {
    const stops = [
      host.on('didAppear', ({ componentId }) => {
        if (componentId !== SIDEBAR_ELEMENT) return;
        setDrawerVisible(true);
        dismissKeyboard();
      }),
      host.on('didDisappear', ({ componentId }) => {
        if (componentId === SIDEBAR_ELEMENT) setDrawerVisible(false);
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }, []);
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    panel: { flex: 1, backgroundColor: getSidebarColors(theme).background },
  });
