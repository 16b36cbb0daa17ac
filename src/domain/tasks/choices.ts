import { alreadyTold } from '@/core/errors';
import { getTask } from '@/domain/accessors';
import { changeHidden } from '@/domain/hidden_resources';
import { assignTask, setTaskVisibility, unassignTask } from '@/domain/tasks/actions';
import { hideFrom, selectUsers } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { getResolvedProjectUsers } from '@/store/accessors';
import type { Id } from '@/store/records';

// What the user chooses for a task on a screen of its own, from wherever the task is shown.

/** A subtask is done by those of its parent's project. */
export function chooseAssignees(taskId: Id): void {
  const task = getTask(taskId);
  const projectId = task?.project ?? (task?.task && getTask(task.task)?.project);
  showModal(
    selectUsers({
      title: 'Manage task assignees',
      users: projectId ? getResolvedProjectUsers(projectId) : [],
      selected: task?.assignees ?? [],
      onSubmit({ selected, deselected }) {
        if (selected.length) assignTask(taskId, selected).catch(alreadyTold);
        if (deselected.length) unassignTask(taskId, deselected).catch(alreadyTold);
      },
    }),
  );
}

/** From which roles the task is hidden. */
export function chooseVisibility(taskId: Id): void {
  showModal(
    hideFrom({
      title: 'Hide task from',
      hidden: getTask(taskId)?.hidden ?? [],
      // A colleague may have changed it while the choice was open.
      onSubmit: ({ hidden }) =>
        void changeHidden(getTask(taskId)?.hidden, hidden, (visible, roles) =>
          setTaskVisibility(taskId, visible, roles),
        ).catch(alreadyTold),
    }),
  );
}
