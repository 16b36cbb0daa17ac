import { memo, useDeferredValue, useEffect, useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ProjectModuleName } from '@/core/enums';
import { alreadyTold } from '@/core/errors';
import { projectHome, type ScreenProps } from '@/navigation/layouts';
import { mergeOptions, navigateToDashboard, showOverlay } from '@/navigation/openers';
import { favoriteToggle } from '@/navigation/parts';
import * as ids from '@/navigation/screens';
import type { Theme } from '@/core/theme';
import { useFetchedList } from '@/domain/fetch_missing';
import { setCurrentProject } from '@/domain/app/actions';
import { fetchEmbeds } from '@/domain/embeds/actions';
import { fetchProject } from '@/domain/projects/actions';
import { useFetchedProject } from '@/domain/projects/hooks';
import { BottomTabs } from '@/shared/bottom_tabs';
import { RegisteredComponent } from '@/navigation/shown_component';
import type { Id, ProjectRecord } from '@/store/records';
import { Failed } from '@/ui/failed';
import { KeptPlaces } from '@/ui/kept_places';
import { NoEntries } from '@/ui/no_entries';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';
import { useModuleSwitch } from './module_switch';

type Props = ScreenProps<typeof ids.PROJECT>;

/** One open project: the module that the user has chosen, and the tabs of the others. */
export function ProjectScreen(props: Props) {
  // The screen is switched to another project in place, where nothing of the former one may stay. The tap is answered
  // by taking that away, and the new one is drawn after it.
  const { projectId, componentId } = props;
  const isFormer = useDeferredValue(projectId) !== projectId;
  // Its modules set their own stars. Without one, the former project's would stay.
  useLayoutEffect(() => {
    mergeOptions(componentId, { topBar: { rightButtons: [favoriteToggle({ projectId })] } });
  }, [componentId, projectId]);
  return isFormer ? null : <OpenProject key={projectId} {...props} />;
}

function OpenProject({ projectId, screenProps, componentId }: Props) {
  const styles = useStyled(makeStyles);
  const project = useFetchedProject(projectId);
  const { modules, active, switchProjectModule } = useModuleSwitch(projectId, screenProps);
  const shown = useDeferredValue(active) ?? active; // the tabs answer the tap, and the module follows
  useAsCurrentProject(projectId);
  useEmbeds(projectId);
  useOnBack(componentId, () => {
    navigateToDashboard().catch(() => undefined); // another screen has taken its place already
    return true;
  });

  const isHomeAsked = screenProps?.module === ProjectModuleName.dashboard;
  useEffect(() => {
    if (isHomeAsked) void showOverlay(projectHome({ projectId }));
  }, [isHomeAsked, projectId]);

  if (!active || !shown) {
    return (
      <View style={styles.screen}>
        <NoModule project={project} />
      </View>
    );
  }
  return (
    <View style={styles.screen}>
      <View style={styles.module}>
        <KeptPlaces page={shown.embed_id ?? shown.module_id}>
          <ProjectModuleScreen
            projectId={projectId}
            moduleId={shown.module_id}
            embedId={shown.embed_id}
            componentId={componentId}
          />
        </KeptPlaces>
      </View>
      <BottomTabs
        projectId={projectId}
        items={modules}
        activeId={active.module_id}
        activeEmbedId={active.embed_id}
        onTabPress={switchProjectModule}
      />
    </View>
  );
}

const MODULE_SCREENS: Partial<Record<string, string>> = {
  roadmap: ids.PROJECT_MILESTONES,
  task: ids.PROJECT_TASKS,
  calendar: ids.PROJECT_TASKS,
  discussions: ids.PROJECT_DISCUSSION,
  docs: ids.PROJECT_DOCS,
  files: ids.PROJECT_FILES,
  embed: ids.PROJECT_EMBED,
};

/** What the screen of each module gets. */
export interface ProjectModuleProps {
  projectId: Id;
  /** the screen that holds it, in whose top bar it sets the buttons */
  componentId: string;
  active: boolean;
  /** of the module "embed": the page that it shows */
  embedId?: Id;
}

interface ProjectModuleScreenProps extends Omit<ProjectModuleProps, 'active'> {
  moduleId: string;
}

/** By its registered name, so that a module's code first runs when it is opened, and a failed one keeps the tabs. */
const ProjectModuleScreen = memo(function ProjectModuleScreen({
  moduleId,
  ...props
}: ProjectModuleScreenProps) {
  const name = MODULE_SCREENS[moduleId];
  return name ? <RegisteredComponent name={name} props={{ ...props, active: true }} /> : null;
});

/** Says why a project shows nothing. */
function NoModule({ project }: { project?: ProjectRecord }) {
  if (!project || project.loading) return null;
  if (project.removed || project.refused) return <NoEntries text="This project is no longer there." />;
  if (!project.error) return <NoEntries text="There is nothing to see in this project." />;
  const tryAgain = () => void fetchProject(project.id).catch(alreadyTold);
  return <Failed text="The project could not be loaded." tryAgain={tryAgain} />;
}

let newestScreen: object | undefined;

/** Links into the open project switch its module in place. */
function useAsCurrentProject(projectId: Id) {
  useEffect(() => {
    const screen = {};
    newestScreen = screen;
    setCurrentProject(projectId);
    return () => {
      // The next project screen can be there before this one has gone.
      if (newestScreen === screen) setCurrentProject(null);
    };
  }, [projectId]);
}

/** The pages that the project shows as modules. */
const useEmbeds = (projectId: Id) =>
  useFetchedList(
    ({ embeds }) => embeds.fetchInfo.project[projectId],
    () => fetchEmbeds({ projectId }),
  );

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    module: { flex: 1 },
  });
