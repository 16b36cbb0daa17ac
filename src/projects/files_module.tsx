import { useCallback, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { fetchFiles } from '@/domain/files/actions';
import { makeGetActiveFolderAllFiles } from '@/domain/files/selectors';
import { useUnreadProjectFlagNotifications } from '@/domain/notifications';
import { useProject } from '@/domain/projects/hooks';
import { fileSingle } from '@/navigation/layouts';
import { push } from '@/navigation/openers';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { FileActions } from '@/shared/files/file_actions';
import { FileUploadProgress } from '@/shared/files/upload_progress';
import { List } from '@/ui/list';
import type { MenuController } from '@/ui/menu';
import { NoEntries } from '@/ui/no_entries';
import { FolderModule, type FolderContentsProps } from './folders/folder_module';
import { useFileRows } from './folders/file_rows';
import { useFolderContents } from './folders/use_folder_contents';
import type { ProjectModuleProps } from './project_screen';
import { useModuleStar } from './use_module_star';

/** The project's files in their folders. */
export function ProjectFilesScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'files');
  return (
    <View style={styles.fill}>
      <FolderModule
        projectId={projectId}
        componentId={componentId}
        rootFolderId={useProject(projectId)?.file_root_folder}
        rootFolderName="Files"
        createButton="FilesHeaderButton"
        Contents={FilesAndFolders}
      />
      <FileUploadProgress />
    </View>
  );
}

const getFiles = makeGetActiveFolderAllFiles();

function FilesAndFolders({
  projectId,
  folderId,
  searchTerm,
  headerHeight,
  onFolderPress,
  onMount,
  componentId,
}: FolderContentsProps) {
  const { data: notifications } = useUnreadProjectFlagNotifications(projectId);
  const files = useSelector((state: RootState) => getFiles(state.files.items, folderId, notifications));
  const { folders, found, progress, refresh } = useFolderContents({
    projectId,
    folderId,
    searchTerm,
    type: 'file',
    items: files,
    findProgress: (state) => state.files.fetchInfo.folder?.[folderId],
    fetchItems: () => fetchFiles({ projectId, folderId }),
  });
  const rows = useFileRows(notifications);
  const menu = useRef<MenuController>(null);
  const [selected, setSelected] = useState<Id>();

  const isFolder = (id: Id) => folders.some((folder) => folder.id === id);
  const open = (id: Id) => {
    if (isFolder(id)) onFolderPress(id);
    else push(componentId, fileSingle({ fileId: id })).catch(() => undefined); // the screen has closed
  };
  const showActions = useCallback(
    (id: Id) => {
      if (folders.some((folder) => folder.id === id)) return;
      setSelected(id);
      menu.current?.show();
    },
    [folders],
  );

  return (
    <>
      <List
        {...rows}
        items={found}
        searchTerm={searchTerm}
        progress={progress}
        what="files"
        empty={<NoEntries regularFontSize text="Upload a new file…" />}
        textKey="name"
        headerHeight={headerHeight}
        onMount={onMount}
        onItemPress={open}
        onItemLongPress={showActions}
        refresh={() => refresh().catch(alreadyTold)}
      />
      <FileActions id={selected} provideController={menu} />
    </>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
