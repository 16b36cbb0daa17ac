import type { Id } from '@/store/records';

import { get, restCall } from './call';
import { listFamily } from './families';

export const fetchProjectActivity = restCall(
  ({ projectId, offset, limit }: { projectId: Id; offset?: number; limit?: number }) =>
    get(`projects/${projectId}/activity`, { offset, limit }),
);

export const projectActivityWorkers = [
  listFamily('PROJECT_ACTIVITY_FETCH', fetchProjectActivity, 'activities', 'activities'),
];
