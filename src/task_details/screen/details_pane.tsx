import type { Id } from '@/store/records';
import { TaskAssignees } from '../fields/assignees';
import { TaskDueDate, TaskReminder, TaskStartDate } from '../fields/date_rows';
import { TaskDependency } from '../fields/dependency';
import { TaskLabels } from '../fields/labels';
import { TaskNotifications } from '../fields/notifications';
import { TaskStoryPoints } from '../fields/story_points';
import { TaskVisibility } from '../fields/visibility';
import { LinkedTasks } from '../panes/linked_tasks';
import { TaskRecurring } from '../panes/recurring';
import { TaskTimeTracking } from '../panes/time_tracking';

interface TaskSingleDetailsProps {
  id: Id;
  projectId?: Id | null;
  isSubtask: boolean;
  isPersonal: boolean;
}

/** The task's fields in rows. Which ones it has depends on what kind of task it is. */
export function TaskSingleDetails({ id, projectId, isSubtask, isPersonal }: TaskSingleDetailsProps) {
  const isInList = !isSubtask && !isPersonal;
  const date = { id, fromNowEnabled: true, dateFormat: 'fullDateTime' };
  return (
    <>
      {!isPersonal && <TaskAssignees id={id} />}
      <TaskDueDate {...date} />
      {!isSubtask && <TaskStartDate {...date} />}
      {!isSubtask && <TaskRecurring taskId={id} />}
      <TaskLabels id={id} />
      {!isSubtask && <TaskReminder {...date} />}
      {isInList && <TaskDependency id={id} />}
      {isInList && <TaskStoryPoints id={id} />}
      {isInList && <TaskNotifications id={id} />}
      {isInList && <TaskVisibility id={id} />}
      {!isSubtask && <LinkedTasks taskId={id} />}
      <TaskTimeTracking taskId={id} projectId={projectId} />
    </>
  );
}
