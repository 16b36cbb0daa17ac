import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { toTime } from '@/domain/sorting';
import type { EmbedRecord, Id } from '@/store/records';

const findEmbed = makeFindRecord<EmbedRecord>((embed, id) => embed.id === id);
/** The embedded page with that id, whatever its state. */
export const makeGetEmbed = () => findEmbed;

const getOfProject = makeListSelector(
  (projectId: Id | null | undefined) => (embed: EmbedRecord) =>
    projectId && embed.project_id === projectId && !embed.removed,
  { getNumber: ({ created_at }) => toTime(created_at, Infinity) },
);
/** The project's embedded pages, oldest first. */
export const makeGetProjectEmbeds = () => getOfProject;
