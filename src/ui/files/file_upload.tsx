import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';
import { createAlert } from '@/core/alerts';
import type { LocalFile } from '@/platform/types';
import type { FileRecord, Id } from '@/store/records';
import { type ProvideController, useController } from '../use_controller';

export interface FileUploadProps {
  projectId?: Id | null;
  taskId?: Id;
  docId?: Id;
  folderId?: Id | null;
  folderStack?: readonly Id[];
  /** sends the chosen files to the service; otherwise they are only handed on */
  upload?: boolean;
  /** says that the files are being prepared */
  showProcessing?: boolean;
  withEmbed?: boolean;
  withCreateFolder?: boolean;
  /** before the menu opens */
  onPress?: () => void;
  /** what the user has chosen; in a browser each has its `file` */
  onChange?: (files: LocalFile[]) => void;
  /** what the service has stored */
  onUpload?: (files: FileRecord[]) => void;
  provideController?: ProvideController<{ showDialog: () => void }>;
  /** names the button */
  label?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** TODO: the menu of places to take files from. A button that adds files. */
export function FileUpload({ label, onPress, provideController, style, children }: FileUploadProps) {
  const showDialog = () => createAlert('info', "Files can't be added here yet.");
  useController(provideController, { showDialog });
  const press = () => {
    onPress?.();
    showDialog();
  };
  return (
    <Pressable role="button" aria-label={label} onPress={press} style={style}>
      {children}
    </Pressable>
  );
}
