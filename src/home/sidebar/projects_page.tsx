import { memo, startTransition, useEffect, useMemo, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { createProject, subteamEdit } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { ThemeConstants, type Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { CanUser, hasSubteamAccess, useCanUser } from '@/domain/permissions/can_user';
import { makeGetSortedBySubteamActiveProjects } from '@/domain/projects/selectors';
import { makeGetSortedActiveSubteams } from '@/domain/subteams/selectors';
import { updateSubteamsUserState } from '@/domain/user_state/actions';
import {
  makeGetCollapsedSubteams,
  makeGetProjectsOrder,
  makeGetSubteamsOrder,
} from '@/domain/user_state/selectors';
import { useUnreadProjectsFlagNotifications } from '@/domain/notifications';
import { store } from '@/store';
import type { Id, ProjectRecord, SubteamRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { UserFaces } from '@/ui/avatars';
import { NavItemPlaceholder } from '@/ui/content_loader';
import { DownIcon, InviteIcon, PlusIcon, UpIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { Menu, type MenuController } from '@/ui/menu';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';
import { FoldArrow, NotificationsDot, SidebarNavItem } from './nav_item';
import { SidebarSearch } from './search';

const getSubteams = makeGetSortedActiveSubteams();
const getProjects = makeGetSortedBySubteamActiveProjects();
const getCollapsedSubteams = makeGetCollapsedSubteams();
const getProjectsOrder = makeGetProjectsOrder();
const getSubteamsOrder = makeGetSubteamsOrder();

const MOST_PROJECTS = 10;
/** How many more are drawn in one step: hundreds at once would hold up the next tap. */
const SLICE = 20;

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

/** The team's active projects under their portfolios; first those that the user sees no portfolio of. */
export const SidebarSubteams = memo(function SidebarSubteams({
  onProjectPress,
}: {
  onProjectPress: (projectId: Id) => void;
}) {
  const styles = useStyled(makeStyles);
  const [term, setTerm] = useState('');
  const { notifications, counts } = useUnreadCounts();
  const subteams = useSelector((state: RootState) =>
    getSubteams(state.subteams.items, getSubteamsOrder(state.userState.state)),
  );
  const projects = useSelector((state: RootState) =>
    getProjects(state.projects.items, notifications, getProjectsOrder(state.userState.state), subteams),
  );
  const collapsed = useSelector((state: RootState) => getCollapsedSubteams(state.userState.state));
  const progress = useSelector(({ projects: { items, fetchInfo }, appMobile }: RootState) => {
    if (items.length) return 'loaded';
    if (fetchInfo.error || (appMobile.hasLoadFailed && !fetchInfo.fetched)) return 'failed';
    return fetchInfo.fetched ? 'loaded' : 'loading';
  });
  const groups = useCanUser('viewSubteam') ? subteams : NO_ITEMS;

  const found = useMemo(() => {
    const wanted = term.toLowerCase();
    return wanted ? projects.filter(({ name }) => name?.toLowerCase().includes(wanted)) : projects;
  }, [projects, term]);
  const ungrouped = useMemo(() => {
    const ids = new Set<Id | null | undefined>(groups.map(({ id }) => id));
    return found.filter(({ subteam }) => !ids.has(subteam));
  }, [found, groups]);

  const toggle = (subteamId: Id) => {
    const others = collapsed.filter((id) => id !== subteamId);
    const next = others.length < collapsed.length ? others : [...collapsed, subteamId];
    updateSubteamsUserState({ collapsed: next }).catch(alreadyTold);
  };

  const drawGroup = (ofGroup: readonly ProjectRecord[], subteam?: SubteamRecord) => (
    <SubteamNavItem
      key={subteam?.id ?? 'ungrouped'}
      id={subteam?.id}
      name={subteam?.name}
      members={subteam?.members}
      projects={ofGroup}
      counts={counts}
      collapsed={!!subteam && !term && collapsed.includes(subteam.id)}
      onToggleClick={toggle}
      onProjectPress={onProjectPress}
    />
  );
  const drawGroups = () => [
    drawGroup(ungrouped),
    ...groups.map((subteam) => {
      const ofGroup = found.filter((project) => project.subteam === subteam.id);
      return term && !ofGroup.length ? null : drawGroup(ofGroup, subteam);
    }),
  ];

  const hasNothing = progress === 'loaded' && !projects.length && !groups.length;
  const hint = hasNothing ? 'No projects yet' : !!term && !found.length && 'No project has this in its name';

  return (
    <View>
      <View style={styles.tools}>
        <SidebarSearch value={term} placeholder="Go to project..." onChange={setTerm} />
        <CreateButton />
      </View>
      {progress === 'loading' && (
        <View style={styles.placeholder}>
          <NavItemPlaceholder count={5} theme="dark" />
        </View>
      )}
      {progress === 'failed' && (
        <>
          <Text style={styles.hint}>Your projects could not be loaded.</Text>
          <Pressable role="button" onPress={tryAgain} style={styles.line}>
            <Text style={[styles.text, styles.strong]}>Try again</Text>
          </Pressable>
        </>
      )}
      {progress === 'loaded' && drawGroups()}
      {hint && <Text style={styles.hint}>{hint}</Text>}
    </View>
  );
});

/** The store forgets what has failed, and the first lists are asked for anew. */
const tryAgain = () => void store.dispatch({ type: 'CONNECTION_RESTORED' });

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
  /** without one the group has no head, and can't be folded */
  id?: Id;
  name?: string;
  members?: readonly Id[];
  projects: readonly ProjectRecord[];
  counts: Counts;
  collapsed: boolean;
  onToggleClick: (subteamId: Id) => void;
  onProjectPress: (projectId: Id) => void;
}

function SubteamNavItem({
  id,
  name = '',
  members = NO_ITEMS,
  projects,
  counts,
  collapsed,
  onToggleClick,
  onProjectPress,
}: SubteamNavItemProps) {
  const styles = useStyled(makeStyles);
  const currentProjectId = useSelector(({ appMobile }: RootState) => appMobile.currentProjectId);
  const canCreateProject = useCanUser('createProject');
  const [expanded, setExpanded] = useState(false);
  const [limit, setLimit] = useState(MOST_PROJECTS);
  useEffect(() => {
    if (!expanded || limit >= projects.length) return;
    const timer = setTimeout(() => startTransition(() => setLimit(limit + SLICE)), 0);
    return () => clearTimeout(timer);
  }, [expanded, limit, projects.length]);
  const hasAccess = !!id && hasSubteamAccess(id);
  if (!projects.length && !hasAccess) return null;

  const isFlagged = projects.some((project) => counts.has(project.id));
  const head = id && (
    <Pressable
      role="button"
      aria-expanded={!collapsed}
      onPress={() => onToggleClick(id)}
      style={styles.groupHead}
    >
      <Text numberOfLines={1} style={[styles.groupName, isFlagged && styles.flagged]}>
        {name.toUpperCase()}
      </Text>
      <FoldArrow collapsed={collapsed} />
      {isFlagged && <NotificationsDot />}
    </Pressable>
  );
  if (collapsed) return head;

  const shown = projects.slice(0, expanded ? limit : MOST_PROJECTS);
  return (
    <View style={styles.group}>
      {head}
      {hasAccess && <SubteamMembers id={id} name={name} members={members} />}
      {!projects.length &&
        (canCreateProject ? (
          <Pressable role="button" onPress={() => openNewProject(id)} style={styles.line}>
            <Text style={styles.text}>Create or add a project to this portfolio...</Text>
          </Pressable>
        ) : (
          <Text style={styles.hint}>No projects to show</Text>
        ))}
      {shown.map((project) => (
        <ProjectGroup
          key={project.id}
          project={project}
          unread={counts.get(project.id)}
          active={project.id === currentProjectId}
          onPress={onProjectPress}
        />
      ))}
      {projects.length > MOST_PROJECTS && (
        <Pressable
          role="button"
          onPress={() =>
            startTransition(() => {
              setExpanded(!expanded);
              setLimit(MOST_PROJECTS + SLICE);
            })
          }
          style={styles.line}
        >
          <Text style={styles.text}>
            {expanded ? 'Show less' : `${projects.length - MOST_PROJECTS} more`}
          </Text>
          {expanded ? (
            <UpIcon size={14} color={styles.text.color} />
          ) : (
            <DownIcon size={14} color={styles.text.color} />
          )}
        </Pressable>
      )}
    </View>
  );
}

function SubteamMembers({ id, name, members }: { id: Id; name: string; members: readonly Id[] }) {
  const styles = useStyled(makeStyles);
  const canEdit = useCanUser('editSubteam');
  const edit = () => showModal(subteamEdit({ subteamId: id, name, selectedUsers: members }));
  const faces = <UserFaces users={members} size={24} maxUsersCount={5} />;
  return (
    <CanUser type="viewSubteam">
      {canEdit ? (
        <Pressable role="button" aria-label={`Members of ${name}`} onPress={edit} style={styles.line}>
          {faces}
          <View style={styles.invite}>
            <InviteIcon size={14} color={styles.text.color} />
          </View>
        </Pressable>
      ) : (
        <View style={styles.line}>{faces}</View>
      )}
    </CanUser>
  );
}

interface ProjectGroupProps {
  project: ProjectRecord;
  unread?: number;
  active: boolean;
  onPress: (projectId: Id) => void;
}

const ProjectGroup = memo(function ProjectGroup({ project, unread, active, onPress }: ProjectGroupProps) {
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
  const line = {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: gutter,
  } as const;
  return StyleSheet.create({
    tools: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 16 },
    create: { marginRight: -8 },
    placeholder: { paddingHorizontal: gutter, paddingTop: 12 },
    group: { paddingBottom: 8 },
    groupHead: line,
    groupName: { flexShrink: 1, fontSize: 12, fontWeight: '600', letterSpacing: 0.5, color: colors.text },
    flagged: { color: colors.flag },
    line,
    text: { fontSize: 14, color: colors.text },
    strong: { fontWeight: '600' },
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
