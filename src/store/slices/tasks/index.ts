import { createSlice, listFetch } from '@/store/entity_slice';

import { getBuckets, initialFetchInfo, type TasksState } from './query_keys';
import { recordReactions } from './records';
import { upkeepReactions } from './upkeep';

export type { TaskQuery, TasksState } from './query_keys';

const initialState: TasksState = { items: [], fetchInfo: initialFetchInfo };

export const tasks = createSlice(initialState, {
  ...listFetch('TASKS_FETCH', 'tasks', {
    buckets: getBuckets,
    hasMore: ({ projectIds, hasMore }) => !projectIds && hasMore,
  }),
  ...recordReactions,
  ...upkeepReactions,
});
