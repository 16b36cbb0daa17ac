import {
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { Keyboard } from 'react-native';
import { useSelector } from 'react-redux';
import { AppStateContext, isOffline } from '@/domain/app_state';
import { config } from '@/core/config';
import { getTokenParam } from '@/core/device';
import { setUserProps } from '@/core/log';
import { dismissOverlay, showOverlay } from '@/navigation/openers';
import { setTrackingIdentifyDetails } from '@/core/tracking';
import { fetchTeam, refetchTeams } from '@/domain/teams/actions';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import { refetchAll } from '@/realtime/connection';
import { NotificationsProvider } from '@/realtime/push';
import { MainSocket, type SocketController } from '@/realtime/socket';
import { store } from '@/store';
import type { NotificationRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Gate } from './gate';
import { CurrentNotification } from './opened_notification';
import { useShareIntake } from './shares';
import { loadTeam, retryFailedLoad, stopLoad } from './team_load';
import { timeTrackingElement } from '@/navigation/parts';

/** Runs the team that is open. It lives as long as the side menu, whose panel is its child. */
export function AppRoot({ children }: { children: ReactNode }) {
  return (
    <Gate>
      <TeamRoot>{children}</TeamRoot>
    </Gate>
  );
}

function TeamRoot({ children }: { children: ReactNode }) {
  const [opened, setOpened] = useState<NotificationRecord>();
  const socket = useRef<SocketController>(undefined);
  const provideSocket = useCallback((controller?: SocketController) => {
    socket.current = controller;
  }, []);
  const pauseSocket = useCallback((isPaused: boolean) => {
    if (isPaused) socket.current?.suspend();
    else socket.current?.resume();
  }, []);

  useTeamLoad();
  useTeamRefetch();
  useRoleChanges();
  useInterruptions(pauseSocket);
  useIdentity();
  useShareIntake();
  useRunningTimer();

  return (
    <NotificationsProvider onOpen={setOpened}>
      <MainSocket host={config.SOCKET_HOST} provideController={provideSocket}>
        {children}
        {opened && <CurrentNotification notification={opened} onComplete={() => setOpened(undefined)} />}
      </MainSocket>
    </NotificationsProvider>
  );
}

/** Loads the team at first, and after each change of account or team; a fresh token for the same team is none. */
function useTeamLoad() {
  const { masterToken, teamToken } = useSelector((state: RootState) => state.auth);
  const teamId = useMemo(() => getTokenParam(teamToken, 'team_id'), [teamToken]);
  useEffect(() => {
    if (masterToken && teamId) loadTeam();
  }, [masterToken, teamId]);
  useEffect(() => stopLoad, []);

  const { isConnected, appState } = useContext(AppStateContext);
  const isThere = isConnected && appState === 'active';
  useEffect(() => {
    if (!isThere) return;
    retryFailedLoad();
    refetchTeams();
  }, [isThere]);
}

function useTeamRefetch() {
  const shouldRefetch = useCurrentTeam()?.shouldRefetch;
  useEffect(() => {
    if (shouldRefetch) fetchTeam().catch(() => {});
  }, [shouldRefetch]);
}

/** Another role sees other records: what was hidden until now must come, and the rest go. */
function useRoleChanges() {
  const { id, role, role_id } = useCurrentUser() ?? {};
  const known = useRef({ id, role, role_id });
  useEffect(() => {
    const before = known.current;
    known.current = { id, role, role_id };
    const isSameUser = id !== undefined && id === before.id;
    if (isSameUser && (role !== before.role || role_id !== before.role_id)) refetchAll();
  }, [id, role, role_id]);
}

/** The socket rests in the background and offline: by itself it would come back up to a minute after the network. */
function useInterruptions(pauseSocket: (isPaused: boolean) => void) {
  const device = useContext(AppStateContext);
  const isActive = device.appState === 'active' && !isOffline(device);
  const wasActive = useRef(true);
  useEffect(() => {
    if (isActive === wasActive.current) return;
    wasActive.current = isActive;
    pauseSocket(!isActive);
    // Who was typing then has long stopped, and nobody told us.
    if (isActive) store.dispatch({ type: 'USER_ACTION_TYPING_RESET' });
    else Keyboard.dismiss();
  }, [isActive, pauseSocket]);
}

/** Names the user in crash reports and usage events. */
function useIdentity() {
  const user = useCurrentUser();
  const team = useCurrentTeam();
  useEffect(() => {
    if (user) setUserProps(user);
  }, [user]);
  const identify = useEffectEvent(() => setTrackingIdentifyDetails(user, team));
  useEffect(() => identify(), [user?.id, team?.url]);
}

function useRunningTimer() {
  useEffect(() => {
    const shown = showOverlay(timeTrackingElement());
    return () => void shown.then(dismissOverlay, () => {});
  }, []);
}
