import { cleanObject } from '@/core/utils/records';
import type { DocRecord } from '@/store/records';
import {
  addition,
  type BucketPath,
  createSlice,
  creation,
  listFetch,
  on,
  onItems,
  removal,
  singleFetch,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { changeRecord, dropRecords, putFirst, withFields } from '@/store/record_list';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';
import {
  archiveUpkeep,
  commentUpkeep,
  labelAddition,
  labelRemoval,
  labelUpkeep,
  memberUpkeep,
  projectRemoval,
} from '@/store/upkeep';

/** `pages` by the doc that has them. */
export type DocsState = EntitySlice<
  DocRecord,
  Record<'user' | 'project' | 'folder' | 'pages', OwnerFetchStates>
>;

const initialState: DocsState = {
  items: [],
  fetchInfo: { user: {}, project: {}, folder: {}, pages: {} },
};

function getBuckets({ parentDocId, folderId, projectId, userId }: any): BucketPath[] {
  if (parentDocId) return [['pages', parentDocId]];
  if (folderId) return [['folder', folderId]];
  if (projectId) return [['project', projectId]];
  return userId ? [['user', userId]] : [];
}

const fetchOne = singleFetch('DOC_FETCH', 'doc');

/**
 * Its event may come late: what has been fetched meanwhile knows more, such as when the user has viewed it. One that was
 * made here takes what it lacks.
 */
function addDoc(docs: DocRecord[], doc: DocRecord): DocRecord[] {
  const stored = docs.find(({ id }) => id === doc.id);
  if (!stored || stored.removed || stored.error) return putFirst(docs, doc);
  return changeRecord(docs, doc.id, () => withFields(stored, { ...doc, ...cleanObject(stored) }));
}

const updateDoc = update('doc', { addsUnknown: true });
/** Only its members hear of a doc: whoever has lost it has it again. */
const bringBack = onItems<DocRecord>((docs, { doc }) =>
  changeRecord(docs, doc.id, (stored) => (stored.removed ? doc : stored)),
);

export const docs = createSlice(initialState, {
  ...listFetch('DOCS_FETCH', 'docs', {
    buckets: getBuckets,
    hasMore: ({ hasMore }) => hasMore,
    lists: ({ parent_doc_id, folder }, { parentDocId, folderId }) =>
      parentDocId ? parent_doc_id === parentDocId : !!folderId && folder === folderId && !parent_doc_id,
  }),

  // A shared link names the doc by its public token, under which nothing is stored.
  DOC_FETCH_REQUESTED: (state, payload) =>
    payload.fromToken ? state : fetchOne.DOC_FETCH_REQUESTED!(state, payload),
  DOC_FETCH_FAILED: fetchOne.DOC_FETCH_FAILED!,
  DOC_FETCH_SUCCEEDED: onItems<DocRecord>((items, { doc }) =>
    doc?.id
      ? [
          ...dropRecords(items, ({ id }) => id === doc.id || id === doc.public_token),
          // Fetched by itself, a doc brings whole records where lists have an id and a count.
          { ...doc, project: doc.project?.id ?? doc.project, comments: doc.comments?.items?.length ?? 0 },
        ]
      : items,
  ),

  ...creation('DOC_CREATE', 'doc', putFirst),
  DOC_ADD_SOCKET: addition('doc', addDoc),
  DOC_UPDATE_REQUESTED: update('doc'),
  DOC_UPDATE_SOCKET: (state, payload) =>
    updateDoc(payload.doc?.id ? bringBack(state, payload) : state, payload),
  ...archiveUpkeep('DOC', 'doc'),
  ...on(['DOC_REMOVE_REQUESTED', 'DOC_REMOVE_SOCKET'], removal('doc', toTombstone)),

  DOC_LABELS_ADD_REQUESTED: labelAddition('doc'),
  DOC_LABELS_REMOVE_REQUESTED: labelRemoval('doc'),
  ...labelUpkeep,
  ...commentUpkeep('document', ({ subtype }) => subtype),
  ...memberUpkeep('members'),
  ...on(['PROJECT_REMOVE_REQUESTED', 'PROJECT_REMOVE_SOCKET'], projectRemoval),
});
