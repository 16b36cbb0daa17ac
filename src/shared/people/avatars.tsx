import { cloneElement, memo, type ReactElement } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { getInitials } from '@/core/utils';
import { getUsername, hasLeft } from '@/domain/discussions/titles';
import { useProject } from '@/domain/projects/hooks';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUserId, useUser, useUserIsOnline } from '@/domain/users/hooks';
import type { Id, UserRecord } from '@/store/records';
import { AvatarBase, getFace, type AvatarBaseProps } from '@/ui/avatar_base';
import { InviteIcon } from '@/ui/icon';
import { TouchMargin } from '@/ui/touch_margin';
import { useStyled } from '@/ui/use_styled';

export { AvatarBase, getFace, type AvatarBaseProps };
export { UserStatusMarker } from './user_status_marker';

type FaceProps = Pick<AvatarBaseProps, 'size' | 'showStatus' | 'border' | 'onPress'>;

/** A person's picture with the name for screen readers, also of somebody who has left the team. */
export function getUserFace(user: UserRecord) {
  const name = getUsername(user, true);
  return { ...getFace({ initials: getInitials(name), ...user }), label: name || undefined };
}

/** A member of the team, or somebody who was one; nothing while the store lacks the member. */
export function UserAvatar({ id, ...face }: FaceProps & { id?: string | null }) {
  const user = useUser(id);
  if (!user) return id ? <FormerAvatar id={id} {...face} /> : null;
  const avatar = <AvatarBase {...face} {...getUserFace(user)} />;
  // A board shows hundreds of faces, and only those with a dot need to know who is there.
  return face.showStatus ? <WithPresence id={id}>{avatar}</WithPresence> : avatar;
}

function FormerAvatar({ id, ...face }: FaceProps & { id: Id }) {
  return hasLeft(useCurrentTeam(), id) ? (
    <AvatarBase {...face} {...getUserFace({ id, removed: true })} />
  ) : null;
}

function WithPresence({ id, children }: { id?: string | null; children: ReactElement<AvatarBaseProps> }) {
  return cloneElement(children, { online: useUserIsOnline(id) });
}

/** A project; nothing while the store lacks it. */
export function ProjectAvatar({ id, size }: { id?: string | null; size?: number }) {
  const project = useProject(id);
  if (!project) return null;
  return <AvatarBase size={size} {...getFace(project)} label={project.name} />;
}

/** A member's record, or only the id. */
type Member = { id?: string } | string | null | undefined;

const getId = (member: Member) => (typeof member === 'string' ? member : member?.id);

export interface UserFacesProps extends FaceProps {
  users?: readonly Member[] | null;
  /** with more users than this, the last place counts those who are left out */
  maxUsersCount?: number;
  /** adds a button that invites somebody */
  onAddUserClick?: () => void;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexDirection: 'row' },
    invite: {
      marginLeft: 5,
      borderRadius: 4,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: theme['background-basic-color-3'],
    },
    inviteIcon: { color: theme['text-primary-color'] },
  });

/** Overlapping faces in a row. */
export const UserFaces = memo(function UserFaces({
  users,
  size = 30,
  maxUsersCount = 8,
  onAddUserClick,
  ...face
}: UserFacesProps) {
  const styles = useStyled(makeStyles);
  if (!users) return null;
  const members = users.filter(Boolean);
  const shown = members.length > maxUsersCount ? members.slice(0, maxUsersCount - 1) : members;
  const left = members.length - shown.length;
  const overlap = { marginLeft: -0.25 * size };
  return (
    <View style={styles.row}>
      {shown.map((member, index) => (
        <View key={getId(member) ?? index} style={[{ minWidth: size }, index > 0 && overlap]}>
          <UserAvatar id={getId(member)} size={size} {...face} />
        </View>
      ))}
      {left > 0 && (
        <View key="remaining" style={shown.length > 0 && overlap}>
          <AvatarBase
            size={size}
            border={face.border}
            text={left > 99 ? '99+' : `+${left}`}
            label={`${left} more`}
          />
        </View>
      )}
      {onAddUserClick && (
        <Pressable
          key="new"
          role="button"
          aria-label="Invite"
          onPress={onAddUserClick}
          style={[styles.invite, { width: size, height: size }]}
        >
          <TouchMargin size={Math.max(0, (44 - size) / 2)} />
          <InviteIcon size={size / 1.8} color={styles.inviteIcon.color} />
        </Pressable>
      )}
    </View>
  );
});

const NOBODY: readonly Member[] = [];

/** A chat's members but the current user, who shows only in a chat with nobody else. */
export const ChatAvatars = memo(function ChatAvatars({
  users = NOBODY,
  showStatus = true,
  ...faces
}: Pick<UserFacesProps, 'size' | 'showStatus' | 'maxUsersCount'> & { users?: readonly Member[] }) {
  const currentUserId = useCurrentUserId();
  const others = users.map(getId).filter((id) => id !== currentUserId);
  return <UserFaces {...faces} showStatus={showStatus} users={others.length ? others : users} />;
});
