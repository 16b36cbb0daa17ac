import { useState } from 'react';
import { ScrollView } from 'react-native';
import { NO_ITEMS } from '@/domain/list_selector';
import { disableProjectModule, enableProjectModule } from '@/domain/projects/actions';
import { useProject } from '@/domain/projects/hooks';
import type { ScreenProps } from '@/navigation/layouts';
import type { PROJECT_MODULES_CONFIG } from '@/navigation/screens';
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

/** Which of its modules a project has. One always stays on. */
export function ProjectModulesConfig({ projectId }: { projectId: Id }) {
  const disabled: readonly string[] = useProject(projectId)?.disabled_modules ?? NO_ITEMS;
  // Until the service tells of a change, the news of an earlier one must not turn its switch back.
  const [asked, setAsked] = useState<ReadonlyMap<ModuleName, boolean>>(new Map());
  const untold = [...asked].filter(([id, isOn]) => isOn === disabled.includes(id));
  if (untold.length < asked.size) setAsked(new Map(untold));
  const isOn = (id: ModuleName) => asked.get(id) ?? !disabled.includes(id);

  const change = (module: ModuleName, next: boolean) => {
    if (!next && !PROJECT_MODULE_OPTIONS.some(({ id }) => id !== module && isOn(id))) return;
    setAsked((now) => new Map(now).set(module, next));
    (next ? enableProjectModule : disableProjectModule)(projectId, module).catch(() =>
      setAsked((now) => new Map([...now].filter(([id]) => id !== module))),
    );
  };
  return (
    <ScrollView>
      {PROJECT_MODULE_OPTIONS.map(({ id, ...option }) => (
        <ModuleOption key={id} {...option} selected={isOn(id)} onChange={(next) => change(id, next)} />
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
