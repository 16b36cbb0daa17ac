import type * as api from '@/api/embeds';
import { createUuid } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import type { EmbedRecord, Id } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered.

type EmbedsQuery = Parameters<typeof api.fetchEmbeds>[0];

export const createEmbed = (props: Partial<EmbedRecord>): Promise<EmbedRecord> =>
  dispatchPromise({
    type: 'EMBED_CREATE_REQUESTED',
    payload: {
      embed: { url: '', title: null, ...props, id: createUuid(), created_at: new Date().toISOString() },
    },
  });

export const fetchEmbeds = (params: EmbedsQuery, fetchAll?: boolean): Promise<any> =>
  fetchResources('EMBEDS_FETCH_REQUESTED', { ...params }, fetchAll);

export const fetchEmbed = (embedId: Id): Promise<EmbedRecord> =>
  dispatchPromise({ type: 'EMBED_FETCH_REQUESTED', payload: { embedId } });

/** With `preventSave` only the store changes. */
export const updateEmbed = (
  embedId: Id,
  embedProps: Pick<EmbedRecord, 'title' | 'url'>,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({ type: 'EMBED_UPDATE_REQUESTED', payload: { embedId, embedProps }, preventSave });

export const removeEmbed = (embedId: Id): Promise<any> =>
  dispatchPromise({ type: 'EMBED_REMOVE_REQUESTED', payload: { embedId } });
