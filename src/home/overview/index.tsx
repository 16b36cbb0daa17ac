import { useCallback, useLayoutEffect, useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import type { Theme } from '@/core/theme';
import { isUnasked, useFetchedList } from '@/domain/fetch_missing';
import { fetchMilestones } from '@/domain/milestones/actions';
import { fetchProjects } from '@/domain/projects/actions';
import { makeGetSortedActiveProjectsWithMilestonesEnabled } from '@/domain/projects/selectors';
import { useSubteams } from '@/domain/subteams/hooks';
import { getSubteamName } from '@/domain/subteams/selectors';
import { projectMilestones } from '@/navigation/layouts';
import { push } from '@/navigation/openers';
import type { Id, ProjectRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { FetchState } from '@/store/shapes';
import { FailedNotice } from '@/ui/failed_notice';
import { DownIcon, UpIcon } from '@/ui/icon';
import { List } from '@/ui/list';
import { MessagePlaceholder } from '@/ui/message_placeholder';
import { NoEntries } from '@/ui/no_entries';
import { NoProjects } from '@/shared/no_projects';
import { useStyled } from '@/ui/use_styled';
import { ProjectListItem } from './project_list_item';
import { getOverviewRows, isSubteam, type OverviewRow } from './rows';

const getProjects = makeGetSortedActiveProjectsWithMilestonesEnabled();

/** The roadmaps of all projects at a glance. */
export function OverviewScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const allProjects = useSelector((state: RootState) => state.projects.items);
  const projects = getProjects(allProjects);
  const { data: subteams } = useSubteams(allProjects);
  const chosenId = useSelector((state: RootState) => state.appMobile.dashboardSubteam);
  const [collapsed, setCollapsed] = useState<ReadonlySet<Id>>(new Set());
  const progress = useFetchedList(({ projects: { fetchInfo } }) => fetchInfo, refresh);
  const tryMilestonesAgain = useMilestonesOfAll(projects);

  const rows = useMemo(
    () => getOverviewRows(projects, subteams, chosenId, collapsed),
    [projects, subteams, chosenId, collapsed],
  );
  const toggle = useCallback((id: Id, isCollapsed: boolean) => {
    setCollapsed((ids) => new Set(isCollapsed ? [...ids, id] : [...ids].filter((other) => other !== id)));
  }, []);
  const open = useCallback(
    // The screen may have closed.
    (projectId: Id) => void push(componentId, projectMilestones({ projectId })).catch(() => undefined),
    [componentId],
  );

  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {tryMilestonesAgain && (
        <FailedNotice text="Some milestones could not be loaded." tryAgain={tryMilestonesAgain} />
      )}
      <List<OverviewRow>
        items={rows}
        progress={progress}
        what="projects"
        placeholder={<MessagePlaceholder count={8} justifyContent="flex-start" />}
        empty={
          projects.length ? (
            <NoEntries regularFontSize text="No project of this portfolio has a roadmap." />
          ) : (
            <NoProjects />
          )
        }
        refresh={refresh}
        // A portfolio's head brings room of its own.
        headerHeight={rows[0] && isSubteam(rows[0]) ? 0 : 8}
        renderItem={({ item }) =>
          isSubteam(item) ? (
            <SubteamItem
              id={item.id}
              name={getSubteamName(item.resource)}
              isCollapsed={collapsed.has(item.id)}
              onCollapseToggle={toggle}
            />
          ) : (
            <ProjectListItem id={item.id} onPress={open} />
          )
        }
      />
    </SafeAreaView>
  );
}

const refresh = () => fetchProjects(false, false);

// An address can't name any number of projects.
const MOST_IDS = 200;

function fetchMilestonesOf(projectIds: string): void {
  const ids = projectIds ? projectIds.split(',') : [];
  for (let start = 0; start < ids.length; start += MOST_IDS) {
    // The store remembers a failure.
    fetchMilestones({ projectIds: ids.slice(start, start + MOST_IDS) }, true).catch(() => undefined);
  }
}

/**
 * Asks for all together, before the cards are there: each would ask for its own. Gives what asks again for those that
 * could not be loaded.
 */
function useMilestonesOfAll(projects: readonly ProjectRecord[]): (() => void) | undefined {
  const useIds = (isMeant: (state: FetchState | undefined) => unknown) =>
    useSelector(({ milestones: { fetchInfo } }: RootState) =>
      projects
        .filter(({ id }) => isMeant(fetchInfo.project[id]))
        .map(({ id }) => id)
        .join(),
    );
  const missing = useIds(isUnasked);
  const failed = useIds((state) => state?.error);
  useLayoutEffect(() => fetchMilestonesOf(missing), [missing]);
  return failed ? () => fetchMilestonesOf(failed) : undefined;
}

interface SubteamItemProps {
  id: Id;
  name: string;
  isCollapsed: boolean;
  /** called with the portfolio and what it becomes */
  onCollapseToggle: (id: Id, isCollapsed: boolean) => void;
}

function SubteamItem({ id, name, isCollapsed, onCollapseToggle }: SubteamItemProps) {
  const styles = useStyled(makeStyles);
  const Arrow = isCollapsed ? UpIcon : DownIcon;
  return (
    <Pressable
      role="button"
      aria-expanded={!isCollapsed}
      onPress={() => onCollapseToggle(id, !isCollapsed)}
      style={styles.subteam}
    >
      <Text style={styles.name}>{name}</Text>
      <Arrow size={14} color={styles.name.color} />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-board-color'] },
    subteam: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      marginTop: 8,
      paddingHorizontal: 16,
    },
    name: { flexShrink: 1, minWidth: 0, fontSize: 14, fontWeight: '600', color: theme['text-hint-color'] },
  });
