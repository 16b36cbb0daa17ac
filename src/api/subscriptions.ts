import type { Id } from '@/store/records';

import { del, post, restCall } from './requests/call';
import { family } from './requests/families';
import { toMessage } from './requests/request_worker';

/** `association` is the path word of a kind of record, such as "tasks". */
export const subscribe = restCall((association: string, id: Id) =>
  post<unknown>(`${association}/${id}/subscribe`, undefined, { quiet: true, read: (body) => body.data }),
);

export const unsubscribe = restCall((association: string, id: Id) =>
  del<unknown>(`${association}/${id}/subscribe`, undefined, { quiet: true, read: (body) => body.data }),
);

const failure = {
  errorPayload: (error: unknown, { payload }: { payload?: any }) => ({
    ...toMessage(error),
    association_id: payload.association_id,
  }),
};

export const subscriptionsWorkers = [
  family('SUBSCRIBE', subscribe, ['association', 'association_id'], failure, () => ({})),
  family('UNSUBSCRIBE', unsubscribe, ['association', 'association_id'], failure, () => ({})),
];
