import { useContext, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { createAlert } from '@/core/alerts';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { activateUserDetailed } from '@/domain/app/actions';
import { UserContainer, type Handed } from '@/domain/containers';
import { startConversation } from '@/domain/discussions/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { removeUser, resendInvite } from '@/domain/users/actions';
import { useUserIsOnline } from '@/domain/users/hooks';
import type { Id, UserRecord } from '@/store/records';
import { AvatarBase, getFace } from '@/shared/people/avatars';
import { ChatIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';
import { UserChatButton } from './user_chat_button';
import { UserLabels } from './user_labels';

interface UserPreviewProps {
  userId: Id;
  /** the project that an open invitation is for */
  projectId?: Id;
  /** offers to start a chat, and to send an invitation again or take it back */
  controlsEnabled?: boolean;
  /** adds the role and a link to the profile, unless it is `simple` */
  withFoot?: boolean;
  /** says the role in place of the e-mail address */
  simple?: boolean;
  showLabels?: boolean;
  avatarSize?: number;
  /** marks the user themself */
  self?: boolean;
}

/** Somebody of the team in a few lines. */
export const UserPreview = ({ userId, ...props }: UserPreviewProps) => (
  <UserContainer id={userId}>
    {(user) => (user.loading ? null : <Preview {...props} userId={userId} user={user} />)}
  </UserContainer>
);

type Person = Handed<UserRecord>;

function Preview({
  user,
  userId,
  projectId,
  controlsEnabled = true,
  withFoot = true,
  simple,
  showLabels,
  avatarSize = 24,
  self,
}: UserPreviewProps & { user: Person }) {
  const { t } = useTranslation(['user', 'common', 'settings']);
  const styles = useStyled(makeStyles);
  const online = useUserIsOnline(userId);
  const service = useContext(RolesAndPermissionsContext);
  const roleId = service?.getRoleId(user as UserRecord);
  const role = roleId && service?.getRoleLabel(roleId);
  return (
    <View style={styles.preview}>
      <AvatarBase {...getFace(user)} size={avatarSize} showStatus online={online} />
      <View style={styles.main}>
        <View style={styles.line}>
          <Text style={styles.name}>
            {user.name || user.email}
            {self && ` (${t('common:you')})`}
          </Text>
          {controlsEnabled && (
            <UserChatButton id={user.id} role={user.role} pending={user.pending}>
              <IconButton
                label={`Chat with ${user.name || user.email}`}
                onPress={() => void startConversation(userId).catch(alreadyTold)}
              >
                <ChatIcon size={18} />
              </IconButton>
            </UserChatButton>
          )}
        </View>
        {user.pending ? (
          <View style={styles.line}>
            <Text style={styles.hint}>{t('settings:invite.Invite pending')}</Text>
            {controlsEnabled && <InviteLinks userId={userId} projectId={projectId} />}
          </View>
        ) : (
          <Text style={styles.hint}>{simple ? role : user.email}</Text>
        )}
        {showLabels && <UserLabels id={userId} />}
        {!simple && withFoot && (
          <View style={styles.line}>
            <Text style={styles.hint}>{role}</Text>
            <Link text={t('See profile')} onPress={() => void activateUserDetailed(userId)} />
          </View>
        )}
      </View>
    </View>
  );
}

const PAUSE_MS = 5000;

/** Sends an invitation that is still open once more, or takes it back. */
function InviteLinks({ userId, projectId }: { userId: Id; projectId?: Id }) {
  const { t } = useTranslation(['common', 'settings']);
  const styles = useStyled(makeStyles);
  const canInvite = useCanUser('inviteToTeam');
  const [isDisabled, setDisabled] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  if (!canInvite || isDisabled) return null;

  const run = (request: Promise<unknown>, running: string, done: string) => {
    createAlert('alert', t(`settings:invite.${running}`));
    request.then(() => createAlert('success', t(`settings:invite.${done}`)), alreadyTold);
    setDisabled(true);
  };
  const resend = () => {
    run(resendInvite(userId, projectId), 'Sending the invitation', 'Sent the invitation.');
    timer.current = setTimeout(() => setDisabled(false), PAUSE_MS);
  };
  const cancel = () =>
    run(removeUser(userId, projectId), 'Canceling the invitation', 'Canceled the invitation.');
  return (
    <>
      <Link text={t('Resend')} onPress={resend} />
      <Text style={styles.hint}>{`\u00a0${t('or')}\u00a0`}</Text>
      <Link text={t('Cancel')} onPress={cancel} />
    </>
  );
}

function Link({ text, onPress }: { text: string; onPress: () => void }) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable role="button" hitSlop={12} onPress={onPress}>
      <Text style={styles.link}>{text}</Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    preview: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, paddingVertical: 6 },
    main: { flex: 1, minWidth: 0, gap: 2 },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 4 },
    // A right-to-left name stays beside its picture, too.
    name: {
      flexShrink: 1,
      minWidth: 0, // an address is one long word
      fontSize: 15,
      lineHeight: 18,
      textAlign: 'left',
      color: theme['text-basic-color'],
    },
    hint: { fontSize: 12, lineHeight: 16, color: theme['text-hint-color'] },
    link: { fontSize: 12, lineHeight: 16, fontWeight: '500', color: theme['text-primary-color'] },
  });
