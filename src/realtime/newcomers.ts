import { takeEvery } from 'redux-saga/effects';
import { isUnasked } from '@/domain/fetch_missing';
import { store } from '@/store';
import type { Action } from '@/store/shapes';
import { readLater } from './recount';

/**
 * A mere change may bring a task or a milestone into a list that is there already: from another project, or into the
 * user's hands. The event tells too little of one that the store doesn't know, so it is read.
 */
export function* readNewcomers() {
  yield takeEvery('TASK_UPDATE_SOCKET', ({ payload: { taskId, task } }: Action) => {
    const { tasks, users } = store.getState();
    if (tasks.items.some(({ id }) => id === taskId)) return;
    const userId = users.currentUserId ?? '';
    const isGiven = task.assignees?.includes(userId) && !isUnasked(tasks.fetchInfo['user-open']?.[userId]);
    if (isGiven || !isUnasked(tasks.fetchInfo.project?.[task.project])) readLater('taskId', taskId);
  });
  yield takeEvery('MILESTONE_UPDATE_SOCKET', ({ payload: { milestoneId, milestone } }: Action) => {
    const { items, fetchInfo } = store.getState().milestones;
    if (items.some(({ id }) => id === milestoneId)) return;
    if (!isUnasked(fetchInfo.project[milestone.project])) readLater('milestoneId', milestoneId);
  });
}
