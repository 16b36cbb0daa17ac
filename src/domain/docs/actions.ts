import type * as api from '@/api/docs';
import { createTempId } from '@/core/utils';
import { makeGetDoc } from '@/domain/docs/selectors';
import { dispatchPromise, fetchResources, store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { DocMember, DocRecord, Id } from '@/store/records';

// The store shows most changes at once; the promises settle when the service has answered.

type DocsQuery = Parameters<typeof api.fetchDocs>[0];
type NewDoc = Parameters<typeof api.createDoc>[0];
type DocProps = Parameters<typeof api.updateDoc>[1];
type DocTarget = Parameters<typeof api.moveDoc>[1];

export function createDoc(props: NewDoc = {}): Promise<{ doc_id: Id }> {
  const userId = getCurrentUserId();
  const now = Date.now();
  return dispatchPromise({
    type: 'DOC_CREATE_REQUESTED',
    payload: {
      doc: {
        type: 'plenor',
        name: 'Untitled',
        content: '',
        ...props,
        project: props.project ?? null, // a personal note: the lists tell it by the null
        id: createTempId(),
        author: userId,
        members: [{ id: userId, permission: 'edit', last_seen: now, last_edited: now }],
        created_at: new Date(now).toISOString(),
      },
    },
  });
}

export const fetchDocs = (params: DocsQuery, fetchAll?: boolean): Promise<any> =>
  fetchResources(
    'DOCS_FETCH_REQUESTED',
    // The store keeps the state of this list under the user, whom the service knows anyway.
    params.accessType === 'personal' ? { ...params, userId: getCurrentUserId() } : { ...params },
    fetchAll,
  );

/** `fromToken`: the doc is named by the token of its public link. */
export const fetchDoc = (docId: Id, fromToken?: boolean): Promise<DocRecord> =>
  dispatchPromise({ type: 'DOC_FETCH_REQUESTED', payload: { docId, fromToken } });

/** With `preventSave` only the store changes. */
export const updateDoc = (docId: Id, docProps: DocProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'DOC_UPDATE_REQUESTED', payload: { docId, docProps }, preventSave });

const findDoc = makeGetDoc();

/** The lists say who changed a doc last. Of the user's own writing the service tells them only when asked again. */
export function docUserEdit(docId: Id): void {
  const userId = getCurrentUserId();
  const members = findDoc(store.getState().docs.items, docId)?.members?.map((member) =>
    member.id === userId ? { ...member, last_edited: Date.now() } : member,
  );
  if (members) void updateDoc(docId, { members }, true);
}

export const removeDoc = (docId: Id): Promise<any> =>
  dispatchPromise({ type: 'DOC_REMOVE_REQUESTED', payload: { docId } });

export const addDocMembers = (
  docId: Id,
  members: readonly Pick<DocMember, 'id' | 'permission'>[],
): Promise<any> =>
  dispatchPromise({
    type: 'DOC_ADD_MEMBERS_REQUESTED',
    payload: { docId, members: members.map(({ id, permission }) => ({ id, permission })) },
  });

export const removeDocMembers = (docId: Id, members: Id[]): Promise<any> =>
  dispatchPromise({ type: 'DOC_REMOVE_MEMBERS_REQUESTED', payload: { docId, members } });

export const addDocLabels = (docId: Id, labels: Id[]): Promise<any> =>
  dispatchPromise({ type: 'DOC_LABELS_ADD_REQUESTED', payload: { docId, labels } });

export const addDocLabel = (docId: Id, labelId: Id) => addDocLabels(docId, [labelId]);

export const removeDocLabels = (docId: Id, labels: Id[]): Promise<any> =>
  dispatchPromise({ type: 'DOC_LABELS_REMOVE_REQUESTED', payload: { docId, labels } });

export const removeDocLabel = (docId: Id, labelId: Id) => removeDocLabels(docId, [labelId]);

export const moveDoc = (docId: Id, moveProps: DocTarget): Promise<any> =>
  dispatchPromise({ type: 'DOC_MOVE_REQUESTED', payload: { docId, moveProps } });
