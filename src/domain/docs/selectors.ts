import { weakMapMemoize } from 'reselect';
import { getDocLastSeenByUser, getDocLastUpdate } from '@/domain/docs/members';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { putUnreadFirst } from '@/domain/notifications/unread_first';
import { type Order, sortList } from '@/domain/order';
import { toPosition, toTime } from '@/domain/sorting';
import type { DocRecord, Id, NotificationRecord } from '@/store/records';

type Docs = readonly DocRecord[];
type MaybeId = Id | null | undefined;
type Notifications = readonly NotificationRecord[] | null;

const findDoc = makeFindRecord<DocRecord>((doc, id) => doc.id === id || doc.public_token === id);
/** By its id or by the token of its public link, whatever its state. */
export const makeGetDoc = () => findDoc;

/** Whether the service has refused what was written here. Fetching the doc takes the mark off. */
export const hasRefusedSteps = (doc: (DocRecord & { applyError?: boolean }) | undefined) => !!doc?.applyError;

/** Pages belong to their doc and are in no other list. */
const isListed = ({ removed, parent_doc_id }: DocRecord) => !removed && !parent_doc_id;

const getLastUpdate = ({ members, created_at }: DocRecord) =>
  getDocLastUpdate(members, undefined, created_at).date;

// The docs of a folder: those with more unread notifications first, then what was changed last

const makeGetDocsOfFolder = (isArchived: boolean) => {
  const getDocs = makeListSelector(
    (folderId: MaybeId) => (doc: DocRecord) =>
      folderId && doc.folder === folderId && !!doc.archived === isArchived && isListed(doc),
    { getNumber: (doc) => -getLastUpdate(doc) },
  );
  return (docs: Docs, folderId: MaybeId, notifications?: Notifications) =>
    putUnreadFirst(getDocs(docs, folderId), notifications);
};

const getActiveOfFolder = makeGetDocsOfFolder(false);
const getArchivedOfFolder = makeGetDocsOfFolder(true);
export const makeGetActiveFolderDocs = () => getActiveOfFolder;
export const makeGetArchivedFolderDocs = () => getArchivedOfFolder;

// The docs of a project: those with more unread notifications first, then what the user has seen last, or what was
// changed last where the user has not been yet

const sortBySeen = weakMapMemoize((docs: Docs, userId: MaybeId): Docs => {
  const bySeen: Order<DocRecord> = {
    getNumber: (doc) => -(getDocLastSeenByUser(doc.members, userId) ?? getLastUpdate(doc)),
  };
  return sortList(docs, bySeen);
});

const makeGetDocsOfProject = (withArchived: boolean) => {
  const getDocs = makeListSelector(
    (projectId: MaybeId) => (doc: DocRecord) =>
      projectId !== undefined &&
      doc.project === projectId &&
      (withArchived || !doc.archived) &&
      isListed(doc),
  );
  return (docs: Docs, projectId: MaybeId, notifications?: Notifications, userId?: MaybeId) =>
    putUnreadFirst(sortBySeen(getDocs(docs, projectId), userId), notifications);
};

const getAllOfProject = makeGetDocsOfProject(true);
const getActiveOfProject = makeGetDocsOfProject(false);
/** Archived ones too. */
export const makeGetProjectDocs = () => getAllOfProject;
/** With null as the project: the user's own notes. */
export const makeGetActiveProjectDocs = () => getActiveOfProject;

const getPages = makeListSelector(
  (docId: MaybeId) => (doc: DocRecord) => docId && doc.parent_doc_id === docId && !doc.removed,
  {
    getNumber: ({ order }) => toPosition(order),
    getSecondNumber: ({ created_at }) => -toTime(created_at, 0),
  },
);
/** The pages of a doc in their order; new ones that have no place yet come last. */
export const makeGetDocPages = () => getPages;
