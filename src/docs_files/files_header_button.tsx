import { StyleSheet } from 'react-native';
import { useTheme } from '@/core/theme';
import { CanUser } from '@/domain/permissions/can_user';
import type { Id } from '@/store/records';
import { FileUpload } from '@/shared/files/file_upload';
import { PlusIcon } from '@/ui/icon';

export interface FilesHeaderButtonProps {
  projectId?: Id;
  folderId?: Id | null;
  folderStack?: readonly Id[];
}

/** Adds files and folders to a list of files. */
export function FilesHeaderButton(place: FilesHeaderButtonProps) {
  const theme = useTheme();
  return (
    <CanUser type="addFile">
      <FileUpload {...place} upload withCreateFolder label="Add files or a folder" style={styles.button}>
        <PlusIcon size={22} color={theme['text-primary-color']} />
      </FileUpload>
    </CanUser>
  );
}

const styles = StyleSheet.create({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
