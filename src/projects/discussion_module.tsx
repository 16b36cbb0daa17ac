import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanViewOtherUsers, useProject, useResolvedProjectUsers } from '@/domain/projects/hooks';
import { comments } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { Discussion } from '@/shared/discussion';
import { MeetingButton } from '@/shared/discussion/meeting_button';
import { DiscussionPinnedButton } from '@/shared/discussion/pinned_button';
import { SecondaryHeader } from '@/shared/secondary_header';
import { HiddenWhenCramped } from '@/ui/keyboard_room';
import { useStyled } from '@/ui/use_styled';
import type { ProjectModuleProps } from './project_screen';
import { DiscussionToggleMute } from './toggle_mute';
import { useModuleStar } from './use_module_star';

/** The chat of all who are in the project. */
export function ProjectDiscussionScreen({ projectId, componentId }: ProjectModuleProps) {
  const styles = useStyled(makeStyles);
  const project = useProject(projectId);
  const users = useResolvedProjectUsers(projectId);
  const canViewOthers = useCanViewOtherUsers(projectId);
  useModuleStar(componentId, projectId, 'discussion');

  const { owner, members = NO_ITEMS, general_discussion, zoom_join_url, webex_join_url } = project ?? {};
  const faces = useMemo(() => [owner, ...members.filter((id) => id !== owner)], [owner, members]);
  const openThread = (id: Id) =>
    showModal(
      comments({
        type: 'thread',
        id,
        users,
        showMessage: true,
        title: 'Thread',
        inputPlaceholder: 'Post a reply…',
        emptyText: 'Post a reply by typing below.',
      }),
    );
  return (
    <View style={styles.screen}>
      <HiddenWhenCramped>
        <SecondaryHeader isStatic users={canViewOthers ? faces : NO_ITEMS}>
          <View style={styles.meeting}>
            <MeetingButton
              chatId={general_discussion}
              zoomJoinUrl={zoom_join_url}
              webexJoinUrl={webex_join_url}
              topic={project?.name ?? ''}
            />
          </View>
          <DiscussionToggleMute
            projectId={projectId}
            discussionId={general_discussion}
            noText={!!(zoom_join_url || webex_join_url)}
          />
          <DiscussionPinnedButton projectId={projectId} />
        </SecondaryHeader>
      </HiddenWhenCramped>
      {general_discussion && (
        <Discussion
          key={general_discussion}
          id={general_discussion}
          type="project"
          users={users}
          excludeRemoved
          pinnedMessage={project?.pinned_message}
          pinnedMessageBy={project?.pinned_by}
          webexJoinUrl={webex_join_url}
          zoomJoinUrl={zoom_join_url}
          canHideFromGuests
          onThreadActivate={openThread}
        />
      )}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    meeting: { marginRight: 10 },
  });
