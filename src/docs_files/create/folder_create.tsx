import { useRef } from 'react';
import { createFolder } from '@/domain/folders/actions';
import type { ScreenProps } from '@/navigation/layouts';
import type { FOLDER_CREATE } from '@/navigation/screens';
import type { Id } from '@/store/records';
import { AddForm } from '@/ui/add_form';
import { useFormProject } from '@/shared/use_form_project';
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
  const { inProject, question } = useFormProject(projectId);
  const add = (name: string, project: Id | undefined) =>
    submit(async () => {
      const place = findPlace(project === projectId ? { folderId, folderStack } : {});
      await createFolder({
        project_id: project,
        parent_folder: place.folderId,
        folder_stack: place.folderStack,
        name,
        type,
      });
      sheet.current?.close();
    });
  return (
    <ModalDefaultV2Screen ref={sheet} autoOpen componentId={componentId} title="New Folder">
      <AddForm
        btnText="Add Folder"
        loading={loading}
        onSubmit={(name) => inProject((project) => add(name, project))}
      />
      {question}
    </ModalDefaultV2Screen>
  );
}
