import { useRef, type ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';
import { createAlert } from '@/core/alerts';
import { endFilesProcess, startFilesProcess, uploadFiles, type PickedFile } from '@/domain/files/actions';
import {
  selectDocuments,
  selectImage,
  toPickedFile,
  useCamera as takePicture,
  type PickedMedia,
} from '@/domain/files/picking';
import { embedEdit, folderCreate } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import type { FileRecord, Id } from '@/store/records';
import { Menu, type MenuController } from '@/ui/menu';
import { type ProvideController, useController } from '@/ui/use_controller';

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
  onChange?: (files: PickedFile[]) => void;
  /** what the service has stored */
  onUpload?: (files: FileRecord[]) => void;
  provideController?: ProvideController<{ showDialog: () => void }>;
  /** names the button */
  label?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const OPENS_AFTER_MS = 10;
const REOPENS_AFTER_MS = 300;
const PROCESSING_MS = 1000;

/** A button that adds files: its menu lists the places to take them from. */
export function FileUpload({
  projectId,
  taskId,
  docId,
  folderId,
  folderStack,
  upload,
  showProcessing = true,
  withEmbed,
  withCreateFolder,
  onPress,
  onChange,
  onUpload,
  provideController,
  label,
  style,
  children,
}: FileUploadProps) {
  const menu = useRef<MenuController>(null);
  const isOpening = useRef(false);
  const showDialog = () => menu.current?.show();
  useController(provideController, { showDialog });

  const press = () => {
    if (isOpening.current) return;
    isOpening.current = true;
    onPress?.();
    setTimeout(() => {
      showDialog();
      setTimeout(() => (isOpening.current = false), REOPENS_AFTER_MS);
    }, OPENS_AFTER_MS);
  };

  async function send(files: PickedFile[]) {
    const folder_stack = folderStack && [...folderStack];
    const place = { project: projectId, task: taskId, doc: docId, folder: folderId, folder_stack };
    const stored = await uploadFiles(files, place);
    if (stored) onUpload?.(stored);
  }

  function take(files: PickedFile[]) {
    if (showProcessing) {
      startFilesProcess(files);
      setTimeout(() => endFilesProcess(files), PROCESSING_MS);
    }
    onChange?.(files);
    if (upload) void send(files);
  }

  const takeMedia = (pick: () => Promise<PickedMedia[]>) => () =>
    void pick().then(
      (media) => take(media.map(toPickedFile)),
      () => undefined, // nothing chosen, or told already
    );
  const takeDocuments = () =>
    void selectDocuments().then(
      (files) => files.length && take(files),
      (error: Error) => createAlert('error', error.message),
    );

  return (
    <>
      <Pressable role="button" aria-label={label} onPress={press} style={style}>
        {children}
      </Pressable>
      <Menu
        title={label ?? 'Add files'}
        provideController={menu}
        entries={[
          { id: 'camera', text: 'Use Camera', onPress: takeMedia(takePicture) },
          { id: 'photo', text: 'Photo or Video', onPress: takeMedia(selectImage) },
          { id: 'file', text: 'Other files', onPress: takeDocuments },
          withEmbed === true && {
            id: 'embed',
            text: 'Embed',
            onPress: () => showOverlay(embedEdit({ taskId })),
          },
          withCreateFolder === true && {
            id: 'createFolder',
            text: 'Create Folder',
            onPress: () =>
              showOverlay(
                folderCreate({ projectId: projectId ?? undefined, folderId, folderStack, type: 'file' }),
              ),
          },
        ]}
      />
    </>
  );
}
