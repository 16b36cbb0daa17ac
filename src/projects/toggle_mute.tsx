import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { muteDiscussion, unmuteDiscussion } from '@/domain/discussions/actions';
import { fetchProject, updateProject } from '@/domain/projects/actions';
import { useProject } from '@/domain/projects/hooks';
import type { Id } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { MutedIcon, NotificationIcon } from '@/ui/icon';

interface DiscussionToggleMuteProps {
  projectId: Id;
  discussionId?: Id;
  /** shows the icon alone */
  noText?: boolean;
}

/** Silences the discussion of a project for the user, or lets it be heard again. */
export function DiscussionToggleMute({ projectId, discussionId, noText }: DiscussionToggleMuteProps) {
  const color = useTheme()['text-basic-color'];
  const isMuted = !!useProject(projectId)?.general_discussion_muted;
  const text = isMuted ? 'Unmute' : 'Mute';
  const ToggleIcon = isMuted ? MutedIcon : NotificationIcon;
  const toggle = async (id: Id) => {
    // The project says whether its discussion is muted, and it must show at once.
    void updateProject(projectId, { general_discussion_muted: !isMuted }, true);
    await (isMuted ? unmuteDiscussion : muteDiscussion)(id).catch(() => fetchProject(projectId));
  };
  return (
    <BusyButton
      status="basic"
      appearance="outline"
      size="small"
      aria-label={text}
      accessoryLeft={<ToggleIcon size={14} color={color} />}
      onPress={() => discussionId && void toggle(discussionId).catch(alreadyTold)}
      style={noText && styles.narrow}
    >
      {noText ? undefined : text}
    </BusyButton>
  );
}

const styles = StyleSheet.create({ narrow: { paddingHorizontal: 8 } });
