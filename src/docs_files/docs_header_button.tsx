import { useRef } from 'react';
import { docCreate, folderCreate } from '@/navigation/layouts';
import { dismissModal, showModal, showOverlay } from '@/navigation/openers';
import { CanUser } from '@/domain/permissions/can_user';
import type { Id } from '@/store/records';
import { Menu, type MenuController } from '@/ui/menu';
import { TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';

interface DocsHeaderButtonProps {
  /** without one the new doc is the user's own */
  projectId?: Id;
  folderId?: Id | null;
  folderStack?: readonly Id[];
  /** gets the new doc */
  onSuccess?: (docId: Id) => void;
}

/** Begins a doc or a doc folder from a list of docs. */
export function DocsHeaderButton({ onSuccess, ...place }: DocsHeaderButtonProps) {
  const menu = useRef<MenuController>(null);
  const onComplete = (componentId: string, docId: Id) => {
    dismissModal(componentId);
    onSuccess?.(docId);
  };
  const createInProject = () => showModal(docCreate({ ...place, onComplete }));
  const createFolder = () => showOverlay(folderCreate({ ...place, type: 'doc' }));
  const press = () => {
    if (place.projectId) menu.current?.show();
    else showModal(docCreate({ accessType: 'personal', onComplete }));
  };
  return (
    <CanUser type="createDoc">
      <TopBarButtons>
        <TopBarCreateButton
          label={place.projectId ? 'Create a doc or a folder' : 'Create a doc'}
          onPress={press}
        />
        <Menu
          title="Create"
          provideController={menu}
          entries={[
            { id: 'createDoc', text: 'Create Doc', onPress: createInProject },
            { id: 'createFolder', text: 'Create Folder', onPress: createFolder },
          ]}
        />
      </TopBarButtons>
    </CanUser>
  );
}
