import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useCanUser } from '@/domain/permissions/can_user';
import { useCanViewOtherUsers, useProject } from '@/domain/projects/hooks';
import { makeGetResolvedNonGuestProjectUsers, makeGetResolvedProjectUsers } from '@/domain/users/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { ListItemPlaceholder } from '@/ui/list';
import { ListEnd } from '@/ui/list_end';
import { SectionHeading } from '../section_heading';
import { usePeopleProgress } from './people_progress';
import { UserPreview } from './user_preview';

const getEverybody = makeGetResolvedProjectUsers();
const getMembers = makeGetResolvedNonGuestProjectUsers();

// All five hundred at once would hold up the sheet in which they stand.
const PAGE = 20;

/** The people of a project, two in a row; its guests only for those who may see them. */
export function ProjectMembers({ projectId }: { projectId: Id }) {
  const project = useProject(projectId);
  const canSeeGuests = useCanUser('viewProjectClients', project?.owner);
  const users = useSelector(({ users: { items } }: RootState) =>
    canSeeGuests ? getEverybody(project, items) : getMembers(project, items),
  );
  const progress = usePeopleProgress();
  const [limit, setLimit] = useState(PAGE);
  if (!useCanViewOtherUsers(projectId)) return null;
  return (
    <View>
      <SectionHeading>People</SectionHeading>
      <View style={styles.grid}>
        {users.slice(0, limit).map(({ id }) => (
          <View key={id} style={styles.cell}>
            <UserPreview
              userId={id}
              projectId={projectId}
              controlsEnabled={false}
              simple
              showLabels
              avatarSize={32}
            />
          </View>
        ))}
      </View>
      {users.length > limit && (
        <BusyButton appearance="ghost" onPress={() => setLimit(limit + PAGE)}>
          {`Show more (${users.length - limit})`}
        </BusyButton>
      )}
      <ListEnd
        isAside
        progress={progress}
        what="people"
        isEmpty={!users.length}
        placeholder={<ListItemPlaceholder count={1} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 10 },
  cell: { width: '50%', paddingHorizontal: 6 },
});
