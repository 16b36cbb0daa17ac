import { takeEvery } from 'redux-saga/effects';
import { isUnasked } from '@/domain/fetch_missing';
import { store } from '@/store';
import type { Id } from '@/store/records';
import type { Action } from '@/store/shapes';
import { readLater } from './recount';

// A mere change may bring a task or a milestone into a list that is there already: from another project, into the user's
// hands, or back from the completed and archived ones. The event tells too little of one that the store doesn't know, so
// it is read.

function readUnknown(slice: 'tasks' | 'milestones', ids: Id[]) {
  const { items } = store.getState()[slice];
  const known = new Set<Id | null>(items.map(({ id }) => id));
  const idName = slice === 'tasks' ? 'taskId' : 'milestoneId';
  for (const id of ids) if (!known.has(id)) readLater(idName, id);
}

export function* readNewcomers() {
  yield takeEvery('TASK_UPDATE_SOCKET', ({ payload: { taskId, task } }: Action) => {
    const { tasks, users } = store.getState();
    const userId = users.currentUserId ?? '';
    const isGiven = task.assignees?.includes(userId) && !isUnasked(tasks.fetchInfo['user-open']?.[userId]);
    const isBack = task.project
      ? !isUnasked(tasks.fetchInfo.project?.[task.project])
      : task.completed === false;
    if (isGiven || isBack) readUnknown('tasks', [taskId]);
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
