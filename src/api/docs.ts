import type { DocMember, DocRecord, Id } from '@/store/records';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface DocsQuery extends Page {
  /** "personal" for the user's own notes */
  accessType?: string;
  projectId?: Id;
  folderId?: Id;
  parentDocId?: Id;
}

interface NewDoc extends Partial<DocRecord> {
  accessType?: string;
  googleAccessToken?: string;
  googlePrivate?: boolean;
  template_id?: Id | null;
}

export const fetchDocs = restCall(
  ({ accessType, projectId, folderId, parentDocId, offset, limit }: DocsQuery) =>
    get(
      accessType === 'personal' ? 'docs/personal' : 'docs',
      { project_id: projectId, folder_id: folderId, parent_doc_id: parentDocId, offset, limit },
      { requires: 'items' },
    ),
);

/** A doc without a project is a personal note. */
export const createDoc = restCall((doc: NewDoc) => {
  const accessType = doc.access_type ?? doc.accessType;
  return post<{ doc_id: Id }>(accessType === 'personal' || !doc.project ? 'docs/personal' : 'docs', {
    project_id: doc.project,
    parent_doc_id: doc.parent_doc_id,
    type: doc.type ?? 'plenor',
    subtype: doc.subtype,
    name: doc.name,
    content: doc.content || undefined,
    googleAccessToken: doc.googleAccessToken,
    private: doc.googleAccessToken ? (doc.googlePrivate ?? false) : undefined,
    access_type: accessType,
    external_id: doc.external_id,
    folder_id: doc.folder,
    folder_stack: doc.folder_stack,
    order: doc.order,
    template_id: doc.template_id,
  });
});

/** `id` may also be the doc's public token. Whoever shows the doc says there that it can't be had. */
export const fetchDoc = restCall((id: Id) => get<DocRecord>(`docs/${id}`, undefined, { quiet: true }));

interface DocProps extends Partial<DocRecord> {
  force?: boolean;
  /** only for the store: the service has refused steps of the doc */
  applyError?: boolean;
}

export const updateDoc = restCall((id: Id, props: DocProps) =>
  put(`docs/${id}`, {
    name: props.name,
    content: props.content,
    force: props.force,
    archived: props.archived,
    folder_id: props.folder,
    folder_stack: props.folder_stack,
    multipage: props.multipage,
    order: props.order,
    access_type: props.access_type,
  }),
);

export const removeDoc = restCall((id: Id) => del(`docs/${id}`));

export const addDocMembers = restCall((id: Id, members: DocMember[]) =>
  put(`docs/${id}/members`, { members }),
);

export const removeDocMembers = restCall((id: Id, members: Id[]) => del(`docs/${id}/members`, { members }));

export const addDocLabels = restCall((id: Id, labels: Id[]) => put(`docs/${id}/labels`, { labels }));

export const removeDocLabels = restCall((id: Id, labels: Id[]) => del(`docs/${id}/labels`, { labels }));

/** The token that opens the doc for anyone; null when the address holds none. */
export const getDocShareLink = restCall((id: Id) =>
  get<string | null>(`docs/${id}/share_url`, undefined, {
    quiet: true,
    read: ({ url }) => /.*token=(.+)$/.exec(url ?? '')?.[1] ?? null,
  }),
);

/** One step of the editor. */
interface DocChange {
  id: Id;
  changes_id: string;
  changes: unknown;
  member_id?: Id | null;
}

/** Who sends it tells of a failure, since a step that got lost goes out again. */
export const sendDocChanges = restCall(({ id, changes_id, changes, member_id }: DocChange) =>
  post<{ success?: boolean }>(`docs/${id}/change`, { changes_id, changes, member_id }, { quiet: true }),
);

export const generatePDF = restCall(({ html, filename }: { html: string; filename: string }) =>
  post('docs/pdf', { html, filename }),
);

interface DocTarget {
  project?: Id | null;
  folder?: Id | null;
  folder_stack?: Id[];
}

export const moveDoc = restCall((id: Id, { project, folder, folder_stack }: DocTarget) =>
  put(`docs/${id}/move_to_project`, { project_id: project, folder_id: folder, folder_stack }),
);

export const getAIDocFields = restCall((prompt: string, language?: string) =>
  get('docs/ai/fields', { prompt, language }),
);

export const getAIDocHTML = restCall((prompt: string, fields?: unknown, language?: string) =>
  get('docs/ai/html', { prompt, fields: fields && JSON.stringify(fields), language }),
);

export const fetchRemovedDocs = restCall(({ offset, limit }: Page) => get('docs/trash', { offset, limit }));

export const recoverRemovedDocs = restCall((items: unknown[]) => put('docs/recover', { items }));

export const docsWorkers = [
  listFamily('DOCS_FETCH', fetchDocs, 'docs'),
  createFamily(
    'DOC_CREATE',
    createOnce(createDoc, byEvent('docs', 'document_created'), (doc) => ({ ...doc, doc_id: doc.id })),
    ['doc'],
    ({ doc_id }) => ({ docId: doc_id }),
  ),
  recordFamily('DOC_FETCH', fetchDoc, 'docId', 'doc'),
  family('DOC_UPDATE', updateDoc, ['docId', 'docProps'], 'doc'),
  family('DOC_REMOVE', removeDoc, ['docId']),
  family('DOC_ADD_MEMBERS', addDocMembers, ['docId', 'members'], {
    successPayload: (doc, { payload }) => ({ doc, docId: payload.docId, members: payload.members }),
  }),
  family('DOC_REMOVE_MEMBERS', removeDocMembers, ['docId', 'members'], 'doc'),
  family('DOC_LABELS_ADD', addDocLabels, ['docId', 'labels']),
  family('DOC_LABELS_REMOVE', removeDocLabels, ['docId', 'labels']),
  family('GET_DOC_SHARE_LINK', getDocShareLink, ['docId'], 'doc'),
  family('DOC_MOVE', moveDoc, ['docId', 'moveProps'], 'doc'),
];
