import type { EmbedRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

export const fetchEmbeds = restCall(({ projectId, offset, limit }: Page & { projectId?: Id }) =>
  get('embeds', { project_id: projectId, offset, limit }),
);

export const createEmbed = restCall(({ project_id, url, title }: Partial<EmbedRecord>) =>
  post<EmbedRecord>('embeds', { project_id, url, title }),
);

export const fetchEmbed = restCall((id: Id) =>
  get<EmbedRecord>(`embeds/${id}`, undefined, { requires: 'id', quiet: true }),
);

export const updateEmbed = restCall((id: Id, { url, title }: Partial<EmbedRecord>) =>
  put(`embeds/${id}`, { url, title }),
);

export const removeEmbed = restCall((id: Id) => del(`embeds/${id}`));

export const embedsWorkers = [
  listFamily('EMBEDS_FETCH', fetchEmbeds, 'embeds'),
  createFamily('EMBED_CREATE', createEmbed, ['embed'], ({ id }) => ({ embedId: id })),
  recordFamily('EMBED_FETCH', fetchEmbed, 'embedId', 'embed'),
  family('EMBED_UPDATE', updateEmbed, ['embedId', 'embedProps'], 'embed'),
  family('EMBED_REMOVE', removeEmbed, ['embedId']),
];
