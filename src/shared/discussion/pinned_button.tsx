import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/core/theme';
import { useProject } from '@/domain/projects/hooks';
import { comments } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { PinIcon } from '@/ui/icon';
import { TopBarButton } from '@/ui/top_bar_buttons';

export interface DiscussionPinnedButtonProps {
  projectId: Id;
}

const openPinned = (id: Id) =>
  showModal(
    comments({
      id,
      type: 'thread',
      showMessage: true,
      title: 'Pinned Message',
      inputPlaceholder: 'Post a reply…',
      emptyText: 'Post a reply by typing below.',
    }),
  );

/** Leads to the pinned message of a project's discussion. */
export function DiscussionPinnedButton({ projectId }: DiscussionPinnedButtonProps) {
  const theme = useTheme();
  const pinned = useProject(projectId)?.pinned_message;
  if (!pinned) return null;
  return (
    <View style={styles.last}>
      <TopBarButton transparent label="Pinned message" onPress={() => openPinned(pinned)}>
        <PinIcon size={20} color={theme['text-primary-color']} />
      </TopBarButton>
    </View>
  );
}

// It stands below the last icon of the top bar.
const styles = StyleSheet.create({ last: { marginRight: -12 } });
