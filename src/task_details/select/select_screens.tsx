import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { dismissModal } from '@/navigation/openers';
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

interface SelectScreenProps<Choice> {
  componentId: string;
  projectId?: Id | null;
  btnText?: string;
  onSubmit?: (choice: Choice) => void;
}

interface TaskListSelectScreenProps extends SelectScreenProps<{ taskGroup: Id; project: Id }> {
  /** the list to begin with */
  taskGroupId?: Id | null;
}

/** Asks for a task list, also one of another project. */
export function TaskListSelectScreen({
  projectId = null,
  taskGroupId = null,
  ...frame
}: TaskListSelectScreenProps) {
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

interface TaskSelectScreenProps extends SelectScreenProps<{ task: Id; project: Id }> {
  /** the task to begin with */
  taskId?: Id | null;
  excludedIds?: readonly Id[];
}

/** Asks for an open task, also one of another project. */
export function TaskSelectScreen({
  projectId = null,
  taskId = null,
  excludedIds,
  ...frame
}: TaskSelectScreenProps) {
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

interface SelectFrameProps<Choice> extends Omit<SelectScreenProps<Choice>, 'projectId'> {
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
    onSubmit?.(choice);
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
