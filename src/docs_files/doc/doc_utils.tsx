import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { trackEvent } from '@/core/tracking';
import { buildAppUrl, copyUrlToClipboard } from '@/domain/app_urls';
import { createDoc, removeDoc, updateDoc } from '@/domain/docs/actions';
import { getDocPermission } from '@/domain/docs/members';
import { makeGetDoc } from '@/domain/docs/selectors';
import { useCurrentUserId } from '@/domain/users/hooks';
import { labelPicker } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { DocRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TopBarMenu } from '@/ui/top_bar_menu';
import { noteOwnDeed } from '../use_closing';
import { isOutsideDoc } from './external_doc';

export interface DocUtilsProps {
  docId: Id;
  /** the page that is open; none, or the doc's own id: the doc itself */
  pageId?: Id;
  onPageChange?: (pageId: Id) => void;
}

const getDoc = makeGetDoc();
const PLACE = { via: 'Doc Single', pageName: 'Doc Single' };

/** What can be done to a doc as a whole. The doc's screen closes by itself when its doc is gone. */
export function DocUtils({ docId, pageId, onPageChange }: DocUtilsProps) {
  const doc = useSelector(({ docs }: RootState) => getDoc(docs.items, docId));
  const userId = useCurrentUserId();
  const canEdit = !!doc?.members && getDocPermission(doc.members, userId) === 'edit';
  const openPage = pageId && pageId !== docId && pageId !== doc?.id ? pageId : undefined;

  async function createPage({ id, project }: DocRecord) {
    updateDoc(id, { multipage: true }).catch(alreadyTold);
    const page = await createDoc({ project, parent_doc_id: id, order: 0 });
    onPageChange?.(page.doc_id);
  }
  const archive = ({ id }: DocRecord) => {
    noteOwnDeed(id);
    updateDoc(id, { archived: true }).catch(alreadyTold);
    void trackEvent('DOC.ARCHIVE', PLACE);
  };
  const remove = (id: Id) => {
    noteOwnDeed(id);
    removeDoc(id).catch(alreadyTold);
    void trackEvent('DOC.REMOVE', PLACE);
  };

  if (!doc?.type) return null;
  return (
    <TopBarMenu
      label="Doc menu"
      entries={[
        {
          id: 'copyUrl',
          text: 'Copy Url',
          onPress: () => void copyUrlToClipboard(buildAppUrl(`/document/${doc.public_token}`)),
        },
        canEdit &&
          !doc.multipage &&
          !isOutsideDoc(doc) && {
            id: 'createPage',
            text: 'Create A Page',
            onPress: () => void createPage(doc).catch(alreadyTold),
          },
        canEdit && {
          id: 'tags',
          text: 'Manage Tags',
          onPress: () => showModal(labelPicker({ docId: doc.id, title: 'Manage Doc Tags' })),
        },
        canEdit && { id: 'archive', text: 'Archive', onPress: () => archive(doc) },
        canEdit &&
          openPage !== undefined && {
            id: 'deletePage',
            text: 'Delete Page',
            onPress: () => {
              onPageChange?.(doc.id);
              remove(openPage);
            },
          },
        canEdit && {
          id: 'delete',
          text: openPage ? 'Delete Doc' : 'Delete',
          destructive: true,
          onPress: () => remove(doc.id),
        },
      ]}
    />
  );
}
