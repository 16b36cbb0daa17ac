import { memo, type ReactNode, useEffect } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Rect } from 'react-native-svg';
import { useSelector } from 'react-redux';
import { leaveBreadcrumb } from '@/core/crash_reports';
import { ThemeConstants, type Theme } from '@/core/theme';
import {
  useUnreadProjectFlagNotifications,
  useUnreadProjectsFlagNotifications,
} from '@/domain/notifications';
import { fetchProjects } from '@/domain/projects/actions';
import { useProjectModuleDisabled } from '@/domain/projects/hooks';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import { useSubteams } from '@/domain/subteams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import { navigateToProject } from '@/navigation/openers';
import { useIsInSight } from '@/navigation/shown_component';
import type { Id, ProjectRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { ListProgress } from '@/store/shapes';
import { AvatarBase, getFace, UserFaces } from '@/shared/people/avatars';
import { ContentLoader } from '@/ui/content_loader';
import { Bubble } from '@/ui/count_bubble';
import { List } from '@/ui/list';
import { useScreenWidth } from '@/ui/narrow';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';

const getProjects = makeGetSortedActiveProjects();

const PLACEHOLDERS = 5;

/** The team's projects as cards, those with news first. */
export function DashboardScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const { changingTeam } = useSelector((state: RootState) => state.appProps);
  const { hasTeamAccess, dashboardSubteam } = useSelector((state: RootState) => state.appMobile);
  const isLoading = useSelector(
    ({ users, teams }: RootState) => !users.currentUserFetched || !teams.currentTeamFetched,
  );
  const { items, fetchInfo } = useSelector((state: RootState) => state.projects);
  const { data: subteams } = useSubteams(items);
  // It is the first screen: there is nothing to go back to.
  useOnBack(componentId, () => true);
  const isInSight = useIsInSight();
  useEffect(() => {
    if (isInSight) leaveBreadcrumb('Dashboard mounted.');
  }, [isInSight]);

  const drawContent = () => {
    if (changingTeam) return null;
    if (isLoading || !fetchInfo.fetched) return <DashboardPlaceholder count={PLACEHOLDERS} />;
    return (
      <ProjectsList
        progress={fetchInfo.error ? { status: 'failed', tryAgain } : { status: 'loaded' }}
        subteamId={subteams.find(({ id }) => id === dashboardSubteam)?.id}
        onProjectPress={openProject}
      />
    );
  };
  if (!hasTeamAccess) return null;
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {drawContent()}
    </SafeAreaView>
  );
}

const refresh = () => fetchProjects(false, false);
const tryAgain = () => void refresh().catch(() => undefined); // the list says so again

function openProject(projectId: Id) {
  if (!projectId) return; // the service is still making it, and it opens by itself then
  navigateToProject(projectId).catch(() => undefined); // another tap may have opened something else
}

interface ProjectsListProps {
  progress: ListProgress;
  /** only this portfolio's */
  subteamId?: Id;
  onProjectPress: (projectId: Id) => void;
}

function ProjectsList({ progress, subteamId, onProjectPress }: ProjectsListProps) {
  useWindowDimensions(); // the number of columns follows the window
  const { projectCardColumns } = ThemeConstants.base();
  const notifications = useUnreadProjectsFlagNotifications().data;
  const all = useSelector(({ projects }: RootState) => getProjects(projects.items, notifications));
  const shown = subteamId ? all.filter(({ subteam }) => subteam === subteamId) : all;
  return (
    <List
      key={projectCardColumns}
      items={shown}
      progress={progress}
      what="projects"
      empty={
        all.length ? (
          <Welcome>There are no active projects in this portfolio.</Welcome>
        ) : (
          <Welcome>
            {'There are no active projects yet.\n'}
            In the meantime, you can chat with your team members via direct messages in the sidebar menu.
          </Welcome>
        )
      }
      numColumns={projectCardColumns}
      refresh={refresh}
      renderItem={({ item, index }) => (
        <ProjectCard project={item} isLast={index === shown.length - 1} onPress={onProjectPress} />
      )}
    />
  );
}

function Welcome({ children }: { children: ReactNode }) {
  const styles = useStyled(makeStyles);
  const [firstName = ''] = (useCurrentUser()?.name ?? '').split(' ');
  return (
    <View style={styles.welcome}>
      <Text role="heading" style={styles.greeting}>{`Welcome, ${firstName}! 🎉`}</Text>
      <Text style={styles.text}>{children}</Text>
    </View>
  );
}

interface ProjectCardProps {
  project: ProjectRecord;
  isLast: boolean;
  onPress: (projectId: Id) => void;
}

const ProjectCard = memo(function ProjectCard({ project, isLast, onPress }: ProjectCardProps) {
  const styles = useStyled(makeStyles);
  const unread = useUnreadProjectFlagNotifications(project.id).data?.length;
  const hasNoRoadmap = useProjectModuleDisabled(project.id, 'roadmap');
  return (
    <Pressable
      role="button"
      onPress={() => onPress(project.id)}
      style={({ pressed }) => [styles.card, isLast && styles.last, pressed && styles.pressed]}
    >
      <View style={styles.section}>
        <AvatarBase {...getFace(project)} />
        <Text style={styles.name}>{project.name}</Text>
        <Bubble count={unread} isExact />
      </View>
      <View style={styles.seam}>
        <View style={styles.line} />
        {!hasNoRoadmap && <MilestonesPreview progress={(project.progress ?? 0) * 100} />}
      </View>
      <View style={styles.section}>
        <UserFaces users={[project.owner, ...(project.members ?? [])]} maxUsersCount={5} size={24} />
      </View>
    </Pressable>
  );
});

/** `progress` in percent; only all of it counts as completed. */
export function getProgressLabel(progress: number): string {
  if (!progress) return 'NOT STARTED';
  return progress === 100 ? 'COMPLETED' : 'IN PROGRESS';
}

function MilestonesPreview({ progress = 0 }: { progress?: number }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.preview}>
      <Text style={styles.status}>{getProgressLabel(progress)}</Text>
      <View style={styles.track}>
        <View style={[styles.fill, progress === 100 && styles.completed, { width: `${progress}%` }]} />
      </View>
    </View>
  );
}

function DashboardPlaceholder({ count }: { count: number }) {
  const width = useScreenWidth() - 80;
  return Array.from({ length: count }, (_, index) => (
    <View key={index} style={{ alignItems: 'center', marginTop: 16 }}>
      <ContentLoader width={width} height={220}>
        <Rect rx={8} ry={8} width={width} height={220} />
      </ContentLoader>
    </View>
  ));
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, overflow: 'hidden', backgroundColor: theme['background-board-color'] },
    welcome: { flex: 1, justifyContent: 'center', gap: 12, padding: 24 },
    greeting: { fontSize: 20, fontWeight: '600', textAlign: 'center', color: theme['text-basic-color'] },
    text: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: theme['text-hint-color'] },
    card: {
      marginHorizontal: 16,
      marginTop: 12,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 8,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-card-color'],
    },
    last: { marginBottom: 100 },
    pressed: { opacity: 0.6 },
    section: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
    name: { flex: 1, fontSize: 16, fontWeight: '600', color: theme['text-basic-color'] },
    seam: { alignItems: 'center', justifyContent: 'center' },
    line: {
      position: 'absolute',
      left: 0,
      right: 0,
      height: StyleSheet.hairlineWidth,
      backgroundColor: theme['border-basic-color-5'],
    },
    preview: {
      alignItems: 'center',
      gap: 4,
      paddingHorizontal: 8,
      backgroundColor: theme['background-card-color'],
    },
    status: { fontSize: 11, fontWeight: '600', letterSpacing: 0.5, color: theme['text-hint-color'] },
    track: {
      width: 220,
      height: 5,
      borderRadius: 3,
      overflow: 'hidden',
      backgroundColor: theme['background-basic-color-4'],
    },
    fill: { height: 5, backgroundColor: theme['color-warning-500'] },
    completed: { backgroundColor: theme['color-primary-500'] },
  });
