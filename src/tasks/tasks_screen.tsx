import { memo, useCallback, useContext, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import { subtaskSingle, taskSingle } from '@/navigation/layouts';
import { offLimits } from '@/navigation/off_limits';
import { push } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { tryAllAgain, useFetchedList } from '@/domain/fetch_missing';
import { useNonHiddenResources } from '@/domain/hidden_resources';
import { NO_ITEMS } from '@/domain/list_selector';
import { CanUser } from '@/domain/permissions/can_user';
import { fetchProjects } from '@/domain/projects/actions';
import { RegisteredComponent } from '@/navigation/shown_component';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { Failed } from '@/ui/failed';
import { FailedNotice } from '@/ui/failed_notice';
import { ListEnd } from '@/ui/list_end';
import { NoEntries } from '@/ui/no_entries';
import { NoProjects } from '@/shared/no_projects';
import { SecondaryHeader, type SecondaryHeaderHandle } from '@/shared/secondary_header';
import { useStyled } from '@/ui/use_styled';
import { TasksKanban } from './board';
import { createOwnTask } from './create_own_task';
import { MilestonesFetcher, ProjectTasksFetcher, TaskGroupsFetcher, UserTasksFetcher } from './fetchers';
import { FilterActionItem, TasksFilter } from './filter';
import { GroupBySelect } from './group_by_select';
import { TasksListView } from './list';
import { type TaskLists, useScreenGroups } from './use_screen_groups';
import { offersArchived } from './view/conditions';
import type { StoredConfig } from './view/config';
import { ShowsPartContext, TasksViewContext } from './view/context';
import { ViewTypeSwitch } from './view_type_switch';

interface TasksScreenMainProps extends TaskLists {
  /** whose tasks are fetched, on the screen of one user */
  userId?: Id | null;
  /** tasks open on the stack of this screen */
  componentId: string;
  /** shows a skeleton in place of the tasks */
  placeholder?: boolean;
}

/**
 * What every task screen shows under its top bar: search, filter and grouping, and the tasks in their groups. How it
 * shows them is kept by the `TasksViewProvider` around it; without one it is a skeleton of itself.
 */
export const TasksScreenMain = memo(function TasksScreenMain({
  userId,
  componentId,
  placeholder,
  ...given
}: TasksScreenMainProps) {
  const milestones = useNonHiddenResources(given.milestones ?? NO_ITEMS);
  const lists = { ...given, milestones };
  const { tasksScreenType, projectId } = lists;
  const styles = useStyled(makeStyles);
  const { left, right } = useSafeAreaInsets();
  // On a phone that lies on its side the groups' colour reaches its edges, the groups themselves only its notch.
  const beside = { marginLeft: -left, marginRight: -right, paddingLeft: left, paddingRight: right };
  const view = useContext(TasksViewContext);
  const { config, setConfigItem, setFilterItem } = view;
  const { showCompleted, showArchived, viewType } = config;
  const header = useRef<SecondaryHeaderHandle>(null);
  const [isCovered, setCovered] = useState(false);

  const { groups, isCurrent, projectIds } = useScreenGroups(lists);
  // The board is drawn anew when there is time for it, so that a tap or a typed letter doesn't wait for its columns.
  const shownGroups = useDeferredValue(groups);
  // The screen itself is there before its many tiles are drawn.
  const isReady = useDeferredValue(true, false);
  const progress = useFetchProgress(userId, projectIds, config);
  const isBehind = !isCurrent || shownGroups !== groups || progress === 'loading';
  const isWaiting = placeholder || !isReady || (isBehind && !shownGroups.length);
  const collapsing = useCollapsing();
  const isBoard = view.configViewType === 'kanban';
  const Groups = isBoard ? TasksKanban : TasksListView;

  const onTaskOpen = useCallback(
    (taskId: Id, parentTaskId?: Id | null) =>
      void openTask(componentId, taskId, parentTaskId).catch(() => undefined), // the user has gone back meanwhile
    [componentId],
  );
  const toggle = (key: 'showCompleted' | 'showArchived') => {
    setConfigItem(key, !config[key]);
    header.current?.toggleFilter();
  };

  return (
    // What is opened or typed in the skeleton would be gone when the screen takes its place.
    <SafeAreaView
      // The other screens stand on tabs, which keep clear of the system's bar.
      edges={tasksScreenType === 'team' ? ['bottom'] : []}
      style={styles.screen}
      {...offLimits(!!placeholder)}
    >
      <TaskGroupsFetcher projectIds={projectIds} />
      <MilestonesFetcher projectIds={projectIds} />
      {tasksScreenType !== 'user' && (
        <ProjectTasksFetcher projectIds={projectIds} completed={showCompleted} archived={showArchived} />
      )}
      {userId && <UserTasksFetcher userId={userId} completed={showCompleted} />}

      <SecondaryHeader
        ref={header}
        endsWithIcon
        searchPlaceholder="Search tasks…"
        onSearchTermChange={(text) => setFilterItem('term', text)}
        onFilterToggle={setCovered}
        hasAppliedFilters={view.hasAppliedFilters}
        onFilterReset={view.resetFilter}
        filterElement={
          <>
            <TasksFilter
              tasks={view.screenTasks}
              screenUsers={lists.screenUsers ?? NO_ITEMS}
              milestones={milestones}
              projectId={projectId}
              tasksScreenType={tasksScreenType}
              labels={lists.labels ?? NO_ITEMS}
              userLabels={lists.userLabels ?? NO_ITEMS}
              customFields={lists.customFields ?? NO_ITEMS}
            />
            <FilterActionItem
              text={showCompleted ? 'Hide Completed' : 'Show Completed'}
              onPress={() => toggle('showCompleted')}
            />
            {offersArchived(tasksScreenType) && (
              <FilterActionItem
                text={showArchived ? 'Hide Archived' : 'Show Archived'}
                onPress={() => toggle('showArchived')}
              />
            )}
          </>
        }
        // What the tasks are grouped by isn't known yet while the screen waits.
        utils={
          placeholder
            ? NO_ITEMS
            : [
                <ViewTypeSwitch
                  key="viewType"
                  isBoard={isBoard}
                  onChange={(next) => setConfigItem('viewType', next)}
                />,
                <GroupBySelect
                  key="groupBy"
                  selected={view.configGroupBy}
                  viewType={viewType}
                  isSingleProject={!!projectId}
                  onChange={({ id }) => setConfigItem('groupBy', id)}
                />,
              ]
        }
      >
        <RegisteredComponent
          name="zidorizu.parts.TasksCreateButton"
          props={{ screenType: tasksScreenType, projectId }}
        />
      </SecondaryHeader>

      <View style={[styles.groups, beside]} {...offLimits(isCovered)}>
        {progress === 'failed' && shownGroups.length > 0 && (
          <FailedNotice text="Some tasks couldn’t be loaded." tryAgain={tryAllAgain} />
        )}
        {!isWaiting && !shownGroups.length ? (
          <NothingToShow
            isOwn={tasksScreenType === 'user'}
            hasProjects={tasksScreenType !== 'team' || projectIds.length > 0}
            isFiltered={view.hasAppliedFilters}
            hasFailed={progress === 'failed'}
          />
        ) : (
          <ShowsPartContext value={tasksScreenType === 'user' || view.hasAppliedFilters}>
            <Groups
              placeholder={isWaiting}
              isLoading={progress === 'loading'}
              groups={shownGroups}
              collapsedGroups={config.collapsedTaskGroups ?? NO_ITEMS}
              onTaskOpen={onTaskOpen}
              {...collapsing}
            />
          </ShowsPartContext>
        )}
      </View>
    </SafeAreaView>
  );
});

/** How far the lists are that the screen shows. */
function useFetchProgress(
  userId: Id | null | undefined,
  projectIds: readonly Id[],
  { showCompleted, showArchived }: StoredConfig,
) {
  return useSelector(({ tasks, taskGroups, milestones, users }: RootState) => {
    const owners = userId ? [userId] : projectIds;
    const kinds = userId
      ? ['user-open', showCompleted && 'user-completed']
      : ['project', showCompleted && 'project-completed', showArchived && 'project-archived'];
    const lists = kinds.flatMap((kind) => (kind ? owners.map((id) => tasks.fetchInfo[kind]?.[id]) : []));
    const others = projectIds.flatMap((id) => [
      taskGroups.fetchInfo.project[id],
      milestones.fetchInfo.project[id],
    ]);
    if (userId && userId === users.currentUserId) {
      others.push(tasks.fetchInfo['personal-open']!);
      if (showCompleted) others.push(tasks.fetchInfo['personal-completed']!);
    }
    // After a failure the lists that would follow are not asked for.
    if ([...lists, ...others].some((state) => state?.error)) return 'failed';
    return lists.some((state) => !state?.fetched) || others.some((state) => state?.loading)
      ? 'loading'
      : 'loaded';
  });
}

interface NothingToShowProps {
  isOwn: boolean;
  hasProjects: boolean;
  isFiltered: boolean;
  hasFailed: boolean;
}

function NothingToShow({ isOwn, hasProjects, isFiltered, hasFailed }: NothingToShowProps) {
  const projects = useFetchedList(
    (state) => state.projects.fetchInfo,
    () => fetchProjects(false),
  );
  if (hasFailed) return <Failed text="The tasks couldn’t be loaded." tryAgain={tryAllAgain} />;
  if (isFiltered) return <NoEntries text="No tasks match." />;
  if (!hasProjects)
    return (
      <ListEnd progress={projects} what="projects" isEmpty>
        <NoProjects />
      </ListEnd>
    );
  return (
    <NoEntries text="There are no tasks here yet.">
      {isOwn && (
        <CanUser type="createTask">
          <BusyButton onPress={createOwnTask}>Create Task</BusyButton>
        </CanUser>
      )}
    </NoEntries>
  );
}

/** A subtask opens on top of its parent, so that Back leads there. */
async function openTask(componentId: string, taskId: Id, parentTaskId: Id | null | undefined) {
  const parentScreenId = await push(componentId, taskSingle({ taskId: parentTaskId || taskId }));
  if (parentTaskId) await push(parentScreenId, subtaskSingle({ taskId }));
}

/** Handlers that stay the same, so that a folded column leaves the others as they are. */
function useCollapsing() {
  const { config, setConfigItem } = useContext(TasksViewContext);
  const collapsed = useRef(config.collapsedTaskGroups);
  useEffect(() => {
    collapsed.current = config.collapsedTaskGroups;
  }, [config.collapsedTaskGroups]);

  return useMemo(() => {
    const change = (groupId: Id, added: readonly Id[]) => {
      const others = (collapsed.current ?? []).filter((id) => id !== groupId);
      collapsed.current = [...others, ...added]; // a second tap may come before the next drawing
      setConfigItem('collapsedTaskGroups', collapsed.current);
    };
    return {
      onTaskGroupExpand: (groupId: Id) => change(groupId, []),
      onTaskGroupCollapse: (groupId: Id) => change(groupId, [groupId]),
    };
  }, [setConfigItem]);
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, paddingTop: SECONDARY_HEADER_HEIGHT },
    groups: { flex: 1, backgroundColor: theme['background-board-color'] },
  });
