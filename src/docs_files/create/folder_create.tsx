import { useRef } from 'react';
import { createFolder } from '@/domain/folders/actions';
import type { ScreenProps } from '@/navigation/layouts';
import type { FOLDER_CREATE } from '@/navigation/screens';
import { AddForm } from '@/ui/add_form';
import { ModalDefaultV2Screen, type SheetHandle } from '@/ui/screen';
import { useSubmit } from '@/ui/use_submit';
import { findPlace } from './place';

/** Names a new folder within the open one. */
export function FolderCreateScreen({
  componentId,
  projectId,
  folderId,
  folderStack,
  type,
}: ScreenProps<typeof FOLDER_CREATE>) {
  const sheet = useRef<SheetHandle>(null);
  const { loading, submit } = useSubmit();
  const add = (name: string) =>
    submit(async () => {
      const place = findPlace({ folderId, folderStack });
      await createFolder({
        project_id: projectId,
        parent_folder: place.folderId,
        folder_stack: place.folderStack,
        name,
        type,
      });
      sheet.current?.close();
    });
  return (
    <ModalDefaultV2Screen ref={sheet} autoOpen componentId={componentId} title="New Folder">
      <AddForm btnText="Add Folder" loading={loading} onSubmit={(name) => void add(name)} />
    </ModalDefaultV2Screen>
  );
}
