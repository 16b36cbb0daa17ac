import { logError } from '@/core/log';
import { refuseSteps } from '@/domain/docs/steps';
import type { DocMember, Id } from '@/store/records';
import type { Listeners } from './hub';

const includes = (members?: readonly DocMember[], userId?: Id | null) =>
  !!members?.some(({ id }) => id === userId);

export const docListeners: Listeners = {
  document_created: (doc, { currentUserId }) => {
    if (includes(doc.members, currentUserId)) return { type: 'DOC_ADD_SOCKET', payload: { doc } };
  },
  // It comes whole, also to those who have just lost the doc.
  document_edited: (doc, { currentUserId }) =>
    includes(doc.members, currentUserId)
      ? { type: 'DOC_UPDATE_SOCKET', payload: { docId: doc.id, doc } }
      : { type: 'DOC_REMOVE_SOCKET', payload: { docId: doc.id } },
  document_archived: ({ id }) => ({ type: 'DOC_ARCHIVE_SOCKET', payload: { docId: id } }),
  document_unarchived: ({ id }) => ({ type: 'DOC_UNARCHIVE_SOCKET', payload: { docId: id } }),
  document_removed: ({ id }) => ({ type: 'DOC_REMOVE_SOCKET', payload: { docId: id } }),
  doc_change_error: ({ id, error }) => {
    logError('doc', new Error('doc change error'), { error });
    refuseSteps(id);
  },
};
