import type { Id } from '@/store/records';

import { get, restCall } from './requests/call';
import { listFamily } from './requests/families';
import type { Page } from './requests/fields';

export const fetchProjectActivity = restCall(({ projectId, offset, limit }: Page & { projectId: Id }) =>
  get(`projects/${projectId}/activity`, { offset, limit }),
);

export const projectActivityWorkers = [
  listFamily('PROJECT_ACTIVITY_FETCH', fetchProjectActivity, 'activities', 'activities'),
];
