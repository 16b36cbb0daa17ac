import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { TASK_LIST_SELECT, TASK_SELECT } from '@/navigation/screens';
import type { Id } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { ProjectName } from '@/shared/names/project_name';
import { GenericModalScreen } from '@/ui/screen';
import { TaskGroupName } from '@/shared/names/task_group_name';
import { TaskGroupSelect } from '@/shared/tasks/task_group_select';
import { TaskName } from '@/shared/names/task_name';
import { ChoiceBox } from './choice_box';
import { ProjectSelect } from '@/shared/project_select';
import { TaskSelector } from './task_selector';

// They only ask. The opener gets the choice, does what it means and tells how that went.

/** Asks for a task list, also one of another project. */
export function TaskListSelectScreen({
  projectId = null,
  taskGroupId = null,
  ...frame
}: ScreenProps<typeof TASK_LIST_SELECT>) {
  const [project, setProject] = useState(projectId);
  const [taskGroup, setTaskGroup] = useState(taskGroupId);
  const chooseProject = ({ id }: { id: Id }) => {
    setProject(id);
    setTaskGroup(null);
  };
  return (
    <SelectFrame {...frame} choice={project && taskGroup ? { taskGroup, project } : null}>
      <ProjectBox id={project} onSelect={chooseProject} />
      <StatusBox id={taskGroup} projectId={project} onSelect={({ id }) => setTaskGroup(id)} />
    </SelectFrame>
  );
}

/** Asks for an open task, also one of another project. */
export function TaskSelectScreen({
  projectId = null,
  taskId = null,
  excludedIds,
  ...frame
}: ScreenProps<typeof TASK_SELECT>) {
  const [project, setProject] = useState(projectId);
  const [taskGroup, setTaskGroup] = useState<Id | null>(null);
  const [task, setTask] = useState(taskId);
  const chooseProject = ({ id }: { id: Id }) => {
    setProject(id);
    setTaskGroup(null);
    setTask(null);
  };
  return (
    <SelectFrame {...frame} choice={project && task ? { task, project } : null}>
      <ProjectBox id={project} onSelect={chooseProject} />
      <StatusBox id={taskGroup} projectId={project} onSelect={({ id }) => setTaskGroup(id)} />
      <ChoiceBox
        title="Select a task"
        placeholder="Select Task"
        renderMenu={(provideController) => (
          <TaskSelector
            projectId={project}
            taskGroupId={taskGroup}
            excludedIds={excludedIds}
            provideController={provideController}
            onSelect={({ id }) => setTask(id)}
          />
        )}
      >
        {task && <TaskName id={task} />}
      </ChoiceBox>
    </SelectFrame>
  );
}

interface BoxProps {
  id: Id | null;
  onSelect: (choice: { id: Id }) => void;
}

const ProjectBox = ({ id, onSelect }: BoxProps) => (
  <ChoiceBox
    title="Select a project"
    placeholder="Select Project"
    renderMenu={(provideController) => (
      <ProjectSelect provideController={provideController} onSelect={onSelect} />
    )}
  >
    {id && <ProjectName id={id} />}
  </ChoiceBox>
);

const StatusBox = ({ id, projectId, onSelect }: BoxProps & { projectId: Id | null }) => (
  <ChoiceBox
    title="Select a status"
    placeholder="Select Status"
    renderMenu={(provideController) => (
      <TaskGroupSelect
        autoSelect
        selected={id}
        projectId={projectId}
        provideController={provideController}
        onSelect={onSelect}
      />
    )}
  >
    {id && <TaskGroupName id={id} />}
  </ChoiceBox>
);

interface SelectFrameProps<Choice> {
  componentId: string;
  btnText?: string;
  onSubmit: (choice: Choice) => void;
  /** null: something has still to be chosen */
  choice: Choice | null;
  children: ReactNode;
}

function SelectFrame<Choice>({
  componentId,
  btnText = 'Submit',
  choice,
  onSubmit,
  children,
}: SelectFrameProps<Choice>) {
  const submit = () => {
    if (!choice) return;
    onSubmit(choice);
    dismissModal(componentId);
  };
  return (
    <GenericModalScreen componentId={componentId}>
      <ScrollView contentContainerStyle={styles.boxes}>{children}</ScrollView>
      <BusyButton disabled={!choice} onPress={submit} style={styles.submit}>
        {btnText}
      </BusyButton>
    </GenericModalScreen>
  );
}

const styles = StyleSheet.create({ boxes: { padding: 16, gap: 16 }, submit: { margin: 16 } });
