import { memo, useMemo, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { createProject, subteamEdit } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { ThemeConstants, type Theme } from '@/core/theme';
import { isTempId } from '@/core/utils';
import { getListStatus, isUnasked, tryAllAgain } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { hasSubteamAccess, useCanUser } from '@/domain/permissions/can_user';
import { makeGetSortedBySubteamActiveProjects } from '@/domain/projects/selectors';
import { getSubteamName, makeGetSortedActiveSubteams } from '@/domain/subteams/selectors';
import { updateSubteamsUserState } from '@/domain/user_state/actions';
import {
  makeGetCollapsedSubteams,
  makeGetProjectsOrder,
  makeGetSubteamsOrder,
} from '@/domain/user_state/selectors';
import { useUnreadProjectsFlagNotifications } from '@/domain/notifications';
import type { Id, ProjectRecord, SubteamRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { ListProgress } from '@/store/shapes';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { UserFaces } from '@/shared/people/avatars';
import { DownIcon, InviteIcon, PlusIcon, UpIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { Menu, type MenuController } from '@/ui/menu';
import { MixedList } from '@/ui/mixed_list';
import { useStyled } from '@/ui/use_styled';
import type { RenderScroller } from '@/ui/virtual_list';
import { getSidebarColors } from './colors';
import { SidebarListEnd } from './list_end';
import { FoldArrow, NotificationsDot, SidebarNavItem } from './nav_item';
import { getProjectRows, type ProjectRow } from './project_rows';
import { SidebarSearch } from './search';
import { useRowsInTime } from './time_to_draw';

const getSubteams = makeGetSortedActiveSubteams();
const getProjects = makeGetSortedBySubteamActiveProjects();
const getCollapsedSubteams = makeGetCollapsedSubteams();
const getProjectsOrder = makeGetProjectsOrder();
const getSubteamsOrder = makeGetSubteamsOrder();

type Counts = ReadonlyMap<Id, number>;

/** How many unread notifications flag each project. */
function useUnreadCounts() {
  const notifications = useUnreadProjectsFlagNotifications().data;
  const counts = useMemo((): Counts => {
    const found = new Map<Id, number>();
    for (const { project } of notifications ?? []) {
      if (project) found.set(project.id, (found.get(project.id) ?? 0) + 1);
    }
    return found;
  }, [notifications]);
  return { notifications, counts };
}

const toggle = (ids: readonly Id[], id: Id) =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];

interface SidebarSubteamsProps {
  onProjectPress: (projectId: Id) => void;
  /** draws what scrolls with the page, around its children */
  renderScroller?: RenderScroller;
}

/** The team's active projects under their portfolios. */
export const SidebarSubteams = memo(function SidebarSubteams({
  onProjectPress,
  renderScroller,
}: SidebarSubteamsProps) {
  const styles = useStyled(makeStyles);
  const [term, setTerm] = useState('');
  const [expanded, setExpanded] = useState<readonly Id[]>(NO_ITEMS);
  const { notifications, counts } = useUnreadCounts();
  const subteams = useSelector((state: RootState) =>
    getSubteams(state.subteams.items, getSubteamsOrder(state.userState.state)),
  );
  const projects = useSelector((state: RootState) =>
    getProjects(state.projects.items, notifications, getProjectsOrder(state.userState.state), subteams),
  );
  const collapsed = useSelector((state: RootState) => getCollapsedSubteams(state.userState.state));
  const status = useSelector(({ projects: { fetchInfo }, appMobile }: RootState) =>
    // The team's load asks for them, and may have stopped before.
    appMobile.hasLoadFailed && isUnasked(fetchInfo) ? 'failed' : getListStatus(fetchInfo),
  );
  const progress: ListProgress = status === 'failed' ? { status, tryAgain: tryAllAgain } : { status };
  // For good: what is asked for anew is still there meanwhile.
  const [isComplete, setComplete] = useState(false);
  if (status === 'loaded' && !isComplete) setComplete(true);
  const canViewSubteams = useCanUser('viewSubteam');
  const rows = useMemo(
    () =>
      getProjectRows({
        projects,
        isComplete,
        subteams: canViewSubteams ? subteams : NO_ITEMS,
        term,
        hasAccess: hasSubteamAccess,
        isFlagged: ({ id }) => counts.has(id),
        collapsed,
        expanded,
      }),
    [projects, isComplete, subteams, canViewSubteams, term, counts, collapsed, expanded],
  );

  const fold = (subteamId: Id) => {
    if (isTempId(subteamId)) return; // the service remembers it by an id that it has yet to give
    updateSubteamsUserState({ collapsed: toggle(collapsed, subteamId) }).catch(alreadyTold);
  };

  const draw = ({ item }: { item: ProjectRow }) => {
    switch (item.type) {
      case 'head':
        return (
          <SubteamNavItem
            subteam={item.subteam}
            isCollapsed={item.isCollapsed}
            isFlagged={item.isFlagged}
            onToggleClick={fold}
          />
        );
      case 'members':
        return <SubteamMembers subteam={item.subteam} />;
      case 'none':
        return <NoProjects subteamId={item.subteam.id} />;
      case 'project':
        return (
          <ProjectGroup
            project={item.project}
            unread={counts.get(item.project.id)}
            onPress={onProjectPress}
          />
        );
      case 'more':
        return (
          <MoreButton hidden={item.hidden} onPress={() => setExpanded(toggle(expanded, item.groupId))} />
        );
      case 'gap':
        return <View style={styles.gap} />;
    }
  };

  return (
    <MixedList
      items={useRowsInTime(rows)}
      renderItem={draw}
      header={
        <View style={styles.tools}>
          <SidebarSearch value={term} placeholder="Go to project..." onChange={setTerm} />
          <CreateButton />
        </View>
      }
      footer={
        <SidebarListEnd progress={progress} what="projects" isEmpty={!rows.length}>
          <Text style={styles.hint}>
            {projects.length ? 'No project has this in its name' : 'No projects yet'}
          </Text>
        </SidebarListEnd>
      }
      drawDistance={250}
      renderScroller={renderScroller}
    />
  );
});

const openNewProject = (subteamId?: Id) => showModal(createProject({ subteamId }));
const openNewSubteam = () => showModal(subteamEdit({}));

function CreateButton() {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  const entries = [
    useCanUser('createSubteam') && { id: 'subteam', text: 'Create a Portfolio', onPress: openNewSubteam },
    useCanUser('createProject') && {
      id: 'project',
      text: 'Create a Project',
      onPress: () => openNewProject(),
    },
  ].filter((entry) => entry !== false);
  const [first, second] = entries;
  if (!first) return null;
  return (
    <>
      <IconButton
        label={second ? 'Create a project or a portfolio' : first.text}
        onPress={() => (second ? menu.current?.show() : first.onPress())}
        style={styles.create}
      >
        <PlusIcon size={20} color={styles.text.color} />
      </IconButton>
      <Menu title="Create" entries={entries} provideController={menu} />
    </>
  );
}

interface SubteamNavItemProps {
  subteam: SubteamRecord;
  isCollapsed: boolean;
  isFlagged: boolean;
  onToggleClick: (subteamId: Id) => void;
}

function SubteamNavItem({ subteam, isCollapsed, isFlagged, onToggleClick }: SubteamNavItemProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      aria-expanded={!isCollapsed}
      onPress={() => onToggleClick(subteam.id)}
      style={styles.line}
    >
      <Text numberOfLines={1} style={[styles.groupName, isFlagged && styles.flagged]}>
        {getSubteamName(subteam).toUpperCase()}
      </Text>
      <FoldArrow collapsed={isCollapsed} />
      {isFlagged && <NotificationsDot />}
    </Pressable>
  );
}

function SubteamMembers({ subteam: { id, name = '', members = [] } }: { subteam: SubteamRecord }) {
  const styles = useStyled(makeStyles);
  const canEdit = useCanUser('editSubteam');
  const edit = () => showModal(subteamEdit({ subteamId: id, name, selectedUsers: members }));
  const faces = <UserFaces users={members} size={24} maxUsersCount={5} />;
  if (!canEdit) return <View style={styles.line}>{faces}</View>;
  return (
    <Pressable
      role="button"
      aria-label={`Members of ${getSubteamName({ name })}`}
      onPress={edit}
      style={styles.line}
    >
      {faces}
      <View style={styles.invite}>
        <InviteIcon size={14} color={styles.text.color} />
      </View>
    </Pressable>
  );
}

function NoProjects({ subteamId }: { subteamId: Id }) {
  const styles = useStyled(makeStyles);
  if (!useCanUser('createProject')) return <Text style={styles.hint}>No projects to show</Text>;
  return (
    <Pressable role="button" onPress={() => openNewProject(subteamId)} style={styles.line}>
      <Text style={styles.text}>Create or add a project to this portfolio...</Text>
    </Pressable>
  );
}

function MoreButton({ hidden, onPress }: { hidden: number; onPress: () => void }) {
  const styles = useStyled(makeStyles);
  const Arrow = hidden ? DownIcon : UpIcon;
  return (
    <Pressable role="button" onPress={onPress} style={styles.line}>
      <Text style={styles.text}>{hidden ? `${hidden} more` : 'Show less'}</Text>
      <Arrow size={14} color={styles.text.color} />
    </Pressable>
  );
}

interface ProjectGroupProps {
  project: ProjectRecord;
  unread?: number;
  onPress: (projectId: Id) => void;
}

const ProjectGroup = memo(function ProjectGroup({ project, unread, onPress }: ProjectGroupProps) {
  const active = useSelector(
    ({ appMobile }: RootState) => !!project.id && appMobile.currentProjectId === project.id,
  );
  return (
    <SidebarNavItem
      text={project.name}
      icon={<AvatarBase size={24} {...getFace(project)} />}
      notificationsCount={unread}
      active={active}
      activeText={active}
      largeGutter
      onPress={() => onPress(project.id)}
    />
  );
});

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  const gutter = ThemeConstants.base().sidebarHorizontalPadding;
  return StyleSheet.create({
    tools: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 16 },
    create: { marginRight: -8 },
    gap: { height: 8 },
    groupName: { flexShrink: 1, fontSize: 12, fontWeight: '600', letterSpacing: 0.5, color: colors.text },
    flagged: { color: colors.flag },
    line: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      paddingHorizontal: gutter,
    },
    text: { flexShrink: 1, fontSize: 14, color: colors.text },
    invite: {
      width: 24,
      height: 24,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 8,
      backgroundColor: colors.highlight,
    },
    hint: { paddingHorizontal: gutter, paddingVertical: 12, fontSize: 14, color: colors.text },
  });
};
