import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { useSelector } from 'react-redux';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { useFetchedList } from '@/domain/fetch_missing';
import { useNonHiddenResources } from '@/domain/hidden_resources';
import { fetchMilestones } from '@/domain/milestones/actions';
import { makeGetSortedActiveProjectMilestones } from '@/domain/milestones/selectors';
import { NotificationsReader } from '@/domain/notifications/notifications_reader';
import { useOpenWhenNamed } from '@/domain/open_when_named';
import { milestoneEdit, milestoneSingle, modalStack } from '@/navigation/layouts';
import { dismissModal, push, showModal } from '@/navigation/openers';
import { RegisteredComponent } from '@/navigation/shown_component';
import type { Id, MilestoneRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { List } from '@/ui/list';
import { NoEntries } from '@/ui/no_entries';
import { SecondaryHeader } from '@/shared/secondary_header';
import { useStyled } from '@/ui/use_styled';
import type { ProjectModuleProps } from '../project_screen';
import { useModuleStar } from '../use_module_star';
import { EmptyMilestones } from './empty_milestones';
import { MilestoneListItem } from './milestone_list_item';
import { useFoundMilestones } from './search';

/** The cards bring a little room of their own. */
const GAP_ABOVE = 12;

const getMilestones = makeGetSortedActiveProjectMilestones();

/** The project's milestones as cards, the next to start first. */
export function ProjectMilestonesScreen({ projectId, componentId }: ProjectModuleProps) {
  const styles = useStyled(makeStyles);
  const all = useSelector((state: RootState) => getMilestones(state.milestones.items, projectId));
  const milestones = useNonHiddenResources(all);
  useVisit(projectId); // before what fetches a missing list, which then has been asked for already
  const list = useFetchedList(
    (state) => state.milestones.fetchInfo.project[projectId],
    () => fetchMilestones({ projectId }),
  );
  const [searchTerm, setSearchTerm] = useState('');
  const { found, progress } = useFoundMilestones(projectId, milestones, list, searchTerm);
  const [scrollY, setScrollY] = useState<SharedValue<number>>();
  const follow = useCallback((list: { scrollY: SharedValue<number> }) => setScrollY(list.scrollY), []);
  useModuleStar(componentId, projectId, 'milestones');

  const openWhenNamed = useOpenWhenNamed();
  const open = useCallback(
    (id: Id) =>
      openWhenNamed(id, (milestoneId) => {
        push(componentId, milestoneSingle({ milestoneId })).catch(() => undefined); // the screen has closed
      }),
    [componentId, openWhenNamed],
  );
  const draw = useCallback(
    (milestone: MilestoneRecord) => <MilestoneListItem milestone={milestone} onPress={open} />,
    [open],
  );
  const create = () => {
    const onComplete = (formId: string) => void dismissModal(formId);
    showModal(modalStack(milestoneEdit({ projectId, standalone: true, onComplete })));
  };
  return (
    <View style={styles.screen}>
      <NotificationsReader projectId={projectId} type="milestone" />
      <SecondaryHeader endsWithIcon scrollY={scrollY} onSearchTermChange={setSearchTerm}>
        <RegisteredComponent name="zidorizu.parts.MilestonesCreateMilestone" props={{ projectId }} />
      </SecondaryHeader>
      <List
        items={found}
        searchTerm={searchTerm}
        progress={progress}
        what="milestones"
        empty={
          milestones.length ? (
            <NoEntries regularFontSize text="No milestone has this in its name." />
          ) : (
            <EmptyMilestones onCreateClick={create} />
          )
        }
        headerHeight={SECONDARY_HEADER_HEIGHT + GAP_ABOVE}
        refreshControlTopOffset={SECONDARY_HEADER_HEIGHT}
        renderListItem={draw}
        refresh={() => fetchMilestones({ projectId }).catch(alreadyTold)}
        onMount={follow}
      />
    </View>
  );
}

/** What the store holds shows at once, and the service is asked each time whether it still holds. */
function useVisit(projectId: Id) {
  const visit = useEffectEvent(() => {
    void trackEvent('ROADMAP.VIEW');
    fetchMilestones({ projectId }).catch(alreadyTold);
  });
  useEffect(() => visit(), []);
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-board-color'] },
  });
