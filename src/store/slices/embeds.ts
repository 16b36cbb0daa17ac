import type { EmbedRecord } from '@/store/records';
import {
  createSlice,
  creation,
  listFetch,
  removal,
  singleFetch,
  socketChanges,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { addMissing } from '@/store/record_list';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type EmbedsState = EntitySlice<EmbedRecord, { project: OwnerFetchStates }>;

const initialState: EmbedsState = { items: [], fetchInfo: { project: {} } };

export const embeds = createSlice(initialState, {
  ...listFetch('EMBEDS_FETCH', 'embeds', {
    buckets: ({ projectId }) => [['project', projectId]],
    startsAnew: () => true,
    lists: ({ project_id }, { projectId }) => project_id === projectId,
  }),
  ...singleFetch('EMBED_FETCH', 'embed'),
  ...creation('EMBED_CREATE', 'embed', addMissing),
  EMBED_UPDATE_REQUESTED: update('embed'),
  EMBED_REMOVE_REQUESTED: removal('embed', toTombstone),
  ...socketChanges('EMBED', 'embed'),
});
