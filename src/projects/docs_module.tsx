import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { fetchDocs } from '@/domain/docs/actions';
import { makeGetActiveFolderDocs } from '@/domain/docs/selectors';
import { useUnreadProjectFlagNotifications } from '@/domain/notifications';
import { useProject } from '@/domain/projects/hooks';
import { docSingle } from '@/navigation/layouts';
import { push } from '@/navigation/openers';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { DocsList } from '@/shared/docs/docs_list';
import { NoEntries } from '@/ui/no_entries';
import { FolderModule, type FolderContentsProps } from './folders/folder_module';
import { useFolderContents } from './folders/use_folder_contents';
import type { ProjectModuleProps } from './project_screen';
import { useModuleStar } from './use_module_star';

/** The project's docs in their folders. */
export function ProjectDocsScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'documents');
  return (
    <FolderModule
      projectId={projectId}
      componentId={componentId}
      rootFolderId={useProject(projectId)?.doc_root_folder}
      rootFolderName="Docs"
      createButton="DocsHeaderButton"
      Contents={DocsAndFolders}
    />
  );
}

const getDocs = makeGetActiveFolderDocs();

function DocsAndFolders({
  projectId,
  folderId,
  searchTerm,
  headerHeight,
  onFolderPress,
  onMount,
  componentId,
}: FolderContentsProps) {
  const { data: notifications } = useUnreadProjectFlagNotifications(projectId);
  const docs = useSelector((state: RootState) => getDocs(state.docs.items, folderId, notifications));
  const { folders, found, progress, refresh } = useFolderContents({
    projectId,
    folderId,
    searchTerm,
    type: 'doc',
    items: docs,
    findProgress: (state) => state.docs.fetchInfo.folder[folderId],
    fetchItems: () => fetchDocs({ projectId, folderId }),
  });
  const open = useCallback(
    (id: Id) => {
      if (folders.some((folder) => folder.id === id)) onFolderPress(id);
      else push(componentId, docSingle({ docId: id })).catch(() => undefined); // the screen has closed
    },
    [folders, onFolderPress, componentId],
  );
  return (
    <DocsList
      items={found}
      searchTerm={searchTerm}
      progress={progress}
      what="docs"
      empty={<NoEntries regularFontSize text="Create a new doc…" />}
      headerHeight={headerHeight}
      notifications={notifications}
      onMount={onMount}
      onItemPress={open}
      onRefresh={() => refresh().catch(alreadyTold)}
    />
  );
}
