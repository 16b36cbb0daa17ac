import { useContext, useEffect, useRef, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { createToast } from '@/core/alerts';
import { useTheme, type Theme } from '@/core/theme';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { useCanUser } from '@/domain/permissions/can_user';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { fetchUser } from '@/domain/users/actions';
import { makeGetUser } from '@/domain/users/selectors';
import { getZoneOffset } from '@/domain/users/time_zone';
import type { ScreenProps } from '@/navigation/layouts';
import type { USER_CARD } from '@/navigation/screens';
import type { Id, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { UserAvatar, UserStatusMarker } from '@/shared/people/avatars';
import { DateTimeText } from '@/ui/date_time_text';
import { ClockIcon, MailIcon } from '@/ui/icon';
import { ListItemPlaceholder } from '@/ui/list';
import { ModalDefaultV2Screen, type SheetHandle } from '@/ui/screen';
import { useStyled } from '@/ui/use_styled';
import { UserLabels } from './user_labels';

const getUser = makeGetUser();
const findUser = ({ users }: RootState, id: Id) => getUser(users.items, id);

/** Who somebody of the team is, in a sheet over the screen that names them. */
export function UserCardScreen({ userId, componentId }: ScreenProps<typeof USER_CARD>) {
  const sheet = useRef<SheetHandle>(null);
  const user = useFetchedRecord(userId, findUser, fetchUser);
  const isThere = !!(user?.name || user?.email);
  const isUnknown = !isThere && !!(user?.error || user?.removed);
  useEffect(() => {
    if (!isUnknown) return;
    createToast('info', 'This person could not be found.');
    sheet.current?.close();
  }, [isUnknown]);
  return (
    <ModalDefaultV2Screen ref={sheet} autoOpen level="1" componentId={componentId} title="Profile">
      {isThere ? <UserCard user={user} /> : <ListItemPlaceholder count={1} />}
    </ModalDefaultV2Screen>
  );
}

function UserCard({ user }: { user: UserRecord }) {
  const { id, name, email, pending, role, user_id } = user;
  const { t } = useTranslation('common');
  const styles = useStyled(makeStyles);
  const service = useContext(RolesAndPermissionsContext);
  const roleId = service?.getRoleId(user);
  const canSeeEmail = useCanUser('viewMemberEmail') && role !== 'client';
  const offset = getZoneOffset(user, new Date());
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <UserAvatar id={id} size={64} showStatus />
        <View style={styles.main}>
          <Text style={styles.name}>{name || email}</Text>
          <Text style={styles.role}>
            {pending ? `(${t('pending')})` : roleId && service?.getRoleLabel(roleId).toUpperCase()}
          </Text>
          <UserLabels id={id} />
        </View>
      </View>
      <UserStatusMarker userId={user_id} details />
      {canSeeEmail && <Fact icon={MailIcon}>{email}</Fact>}
      {!!offset && (
        <Fact icon={ClockIcon}>
          <UserLocalTime timezone={offset} /> (local time)
        </Fact>
      )}
    </View>
  );
}

interface FactProps {
  icon: typeof MailIcon;
  children: ReactNode;
}

function Fact({ icon: FactIcon, children }: FactProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.fact}>
      <FactIcon size={18} color={theme['text-hint-color']} />
      <Text selectable style={styles.text}>
        {children}
      </Text>
    </View>
  );
}

const MINUTE_MS = 60_000;

/** The time on the clocks of somebody else: `timezone` is the minutes from there to UTC, as the device counts its own. */
export function UserLocalTime({ timezone }: { timezone: number }) {
  const now = new Date();
  const there = now.getTime() + (now.getTimezoneOffset() - timezone) * MINUTE_MS;
  return <DateTimeText format="time">{there}</DateTimeText>;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    card: { gap: 12, padding: 16, paddingBottom: 24 },
    head: { flexDirection: 'row', alignItems: 'center', gap: 16 },
    main: { flex: 1, gap: 4 },
    name: { fontSize: 20, fontWeight: '600', color: theme['text-basic-color'] },
    role: { fontSize: 12, fontWeight: '500', letterSpacing: 0.5, color: theme['text-hint-color'] },
    fact: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    text: { flex: 1, fontSize: 16, color: theme['text-basic-color'] },
  });
