import { takeEvery } from 'redux-saga/effects';
import { isUnasked } from '@/domain/fetch_missing';
import { store } from '@/store';
import type { Id } from '@/store/records';
import type { Action } from '@/store/shapes';
import { readLater } from './recount';

// A mere change may bring a task or a milestone into a list that is there already: from another project, into the user's
// hands, into a milestone, under another task, or back from the completed and archived ones. The event tells too little of
// one that the store doesn't know, so it is read.

function readUnknown(slice: 'tasks' | 'milestones', ids: Id[]) {
  const unknown = new Set<Id | null>(ids);
  for (const { id } of store.getState()[slice].items) unknown.delete(id);
  const idName = slice === 'tasks' ? 'taskId' : 'milestoneId';
  for (const id of unknown) if (id) readLater(idName, id);
}

export function* readNewcomers() {
  yield takeEvery('TASK_UPDATE_SOCKET', ({ payload: { taskId, task } }: Action) => {
    const { tasks, users } = store.getState();
    const isThere = (group: string, id: Id | null | undefined) =>
      !!id && !isUnasked(tasks.fetchInfo[group]?.[id]);
    const isListed =
      isThere(
        'user-open',
        task.assignees?.find((id: Id) => id === users.currentUserId),
      ) ||
      isThere('project', task.project) ||
      isThere('milestone', task.milestone) ||
      isThere('task', task.task);
    // Where a task belongs that is open again, its event doesn't say.
    if (isListed || task.completed === false) readUnknown('tasks', [taskId]);
  });
  yield takeEvery('TASK_UNARCHIVE_SOCKET', ({ payload }: Action) => readUnknown('tasks', [payload.taskId]));
  yield takeEvery('TASKS_ARCHIVE_SOCKET', ({ payload: { task_ids, archived } }: Action) => {
    if (!archived) readUnknown('tasks', task_ids);
  });
  yield takeEvery('MILESTONE_UPDATE_SOCKET', ({ payload: { milestoneId, milestone } }: Action) => {
    const { fetchInfo } = store.getState().milestones;
    if (!isUnasked(fetchInfo.project[milestone.project])) readUnknown('milestones', [milestoneId]);
  });
  yield takeEvery('MILESTONE_UNARCHIVE_SOCKET', ({ payload }: Action) =>
    readUnknown('milestones', [payload.milestoneId]),
  );
}
