import { useRef } from 'react';
import { docCreate, folderCreate } from '@/navigation/layouts';
import { dismissModal, showModal, showOverlay } from '@/navigation/openers';
import { CanUser } from '@/domain/permissions/can_user';
import type { Id } from '@/store/records';
import { OptionsSheet, type OptionsSheetController } from '@/ui/options_sheet';
import { TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';

const OPTIONS = [
  { id: null, text: 'Cancel' },
  { id: 'createDoc', text: 'Create Doc' },
  { id: 'createFolder', text: 'Create Folder' },
];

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
  const menu = useRef<OptionsSheetController>(null);
  const onComplete = (componentId: string, docId: Id) => {
    dismissModal(componentId);
    onSuccess?.(docId);
  };
  const create = (id: string | null) => {
    if (id === 'createDoc') showModal(docCreate({ ...place, onComplete }));
    if (id === 'createFolder') showOverlay(folderCreate({ ...place, type: 'doc' }));
  };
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
        <OptionsSheet options={OPTIONS} provideController={menu} onAction={({ id }) => create(id)} />
      </TopBarButtons>
    </CanUser>
  );
}
