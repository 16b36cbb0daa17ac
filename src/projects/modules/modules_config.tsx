import { ScrollView } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { NO_ITEMS } from '@/domain/list_selector';
import {
  disableProjectModule,
  enableProjectModule,
  fetchProject,
  updateProject,
} from '@/domain/projects/actions';
import { useProject } from '@/domain/projects/hooks';
import { makeGetProject } from '@/domain/projects/selectors';
import type { ScreenProps } from '@/navigation/layouts';
import type { PROJECT_MODULES_CONFIG } from '@/navigation/screens';
import { store } from '@/store';
import type { Id, ProjectRecord } from '@/store/records';
import { GenericModalScreen } from '@/ui/screen';
import { ModuleOption } from './module_option';

type ModuleName = NonNullable<ProjectRecord['disabled_modules']>[number];

const PROJECT_MODULE_OPTIONS: readonly { id: ModuleName; name: string; description: string }[] = [
  {
    id: 'milestones',
    name: 'Milestones',
    description: 'Milestones help automate your project progress based on task completion.',
  },
  {
    id: 'tasks',
    name: 'Tasks',
    description: "Tasks clarify the smaller steps towards your project's big goals.",
  },
  { id: 'discussion', name: 'Discussions', description: "Discussions are your project's planning hub." },
  {
    id: 'documents',
    name: 'Docs',
    description: "Docs enable collaboration and serve as project spec sheets and wiki's.",
  },
  {
    id: 'files',
    name: 'Files',
    description: 'Files help organize all your project assets in one place.',
  },
];

const getProject = makeGetProject();
const getDisabled = (projectId: Id): readonly ModuleName[] =>
  getProject(store.getState().projects.items, projectId)?.disabled_modules ?? NO_ITEMS;

/** The store shows the change at once, so that quick taps count each other too: one module always stays on. */
async function switchModule(projectId: Id, module: ModuleName, isOn: boolean) {
  const others = getDisabled(projectId).filter((one) => one !== module);
  if (!isOn && others.length === PROJECT_MODULE_OPTIONS.length - 1) return;
  void updateProject(projectId, { disabled_modules: isOn ? others : [...others, module] }, true);
  await (isOn ? enableProjectModule : disableProjectModule)(projectId, module).catch(() =>
    fetchProject(projectId),
  );
}

/** Which of its modules a project has. */
export function ProjectModulesConfig({ projectId }: { projectId: Id }) {
  const disabled: readonly string[] = useProject(projectId)?.disabled_modules ?? NO_ITEMS;
  return (
    <ScrollView>
      {PROJECT_MODULE_OPTIONS.map(({ id, ...option }) => (
        <ModuleOption
          key={id}
          {...option}
          selected={!disabled.includes(id)}
          onChange={(isOn) => void switchModule(projectId, id, isOn).catch(alreadyTold)}
        />
      ))}
    </ScrollView>
  );
}

export const ProjectModulesConfigScreen = ({
  projectId,
  componentId,
}: ScreenProps<typeof PROJECT_MODULES_CONFIG>) => (
  <GenericModalScreen componentId={componentId}>
    <ProjectModulesConfig projectId={projectId} />
  </GenericModalScreen>
);
