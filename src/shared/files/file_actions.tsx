import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createAlert } from '@/core/alerts';
import { isAndroid } from '@/core/config';
import { alreadyTold } from '@/core/errors';
import { trackEvent } from '@/core/tracking';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { copyFile, fetchFile, removeFile } from '@/domain/files/actions';
import { copyFileUrlToClipboard, downloadFile, downloadOrOpenIn, saveImage } from '@/domain/files/saving';
import { makeGetFile } from '@/domain/files/selectors';
import { isFileImage } from '@/domain/files/types';
import { sendMessage } from '@/domain/messages/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { comments, labelPicker, shareFile, type ShareAssociation } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { FileRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Menu, type MenuController, type MenuEntry } from '@/ui/menu';
import { type ProvideController, useController } from '@/ui/use_controller';

export interface FileActionsProps {
  /** the chosen file of a list */
  id?: Id | null;
  withComments?: boolean;
  provideController?: ProvideController<MenuController>;
  /** once the deletion has been asked for */
  onRemove?: () => void;
}

const getFile = makeGetFile();
const findFile = ({ files }: RootState, id: Id) => getFile(files.items, id);

/** What can be done to a file: one menu for a whole list. Choose the file, then call `show`. */
export function FileActions({ id, withComments, provideController, onRemove }: FileActionsProps) {
  const menu = useRef<MenuController>(null);
  const file = useFetchedRecord(id, findFile, fetchFile);
  const entries = useEntries(file, withComments, onRemove);

  // The chosen file is known here only after the next drawing, and perhaps it has to be fetched.
  const [asked, setAsked] = useState<object | null>(null);
  const answered = useRef<object | null>(null);
  const isThere = !!file && !file.loading;
  const open = useEffectEvent(() => {
    if (answered.current === asked) return;
    answered.current = asked;
    if (entries.length) menu.current?.show();
    else if (file?.error) createAlert('error', 'This file could not be loaded.');
    else if (!file?.removed) createAlert('info', "This file isn't ready yet. Please try again in a moment.");
  });
  useEffect(() => {
    if (asked && isThere) open();
  }, [asked, isThere]);
  useController(provideController, { show: () => setAsked({}), hide: () => menu.current?.hide() });

  return <Menu title={file?.name ?? 'File'} provideController={menu} entries={entries} />;
}

/** None for a file that the service is still processing: it has no address yet. */
function useEntries(
  file: FileRecord | undefined,
  withComments = false,
  onRemove?: () => void,
): (MenuEntry | false)[] {
  const canEdit = useCanUser('editFile', file?.uploader);
  const canRemove = useCanUser('removeFile', file?.uploader);
  if (!file?.url) return [];

  const { id, url, name = '', size } = file;
  const isImage = isFileImage(url);
  const save = (to: typeof saveImage) => () => {
    void to({ url: file.download || file.original_download || url, name, size });
    void trackEvent('FILE.DOWNLOAD', { via: 'File' });
  };
  const remove = () => {
    removeFile(id).catch(alreadyTold);
    onRemove?.();
  };
  return [
    withComments && { id: 'comment', text: 'Comments', onPress: () => showFileComments(file) },
    { id: 'copyUrl', text: 'Copy URL', onPress: () => void copyFileUrlToClipboard(id) },
    { id: 'inAppShare', text: 'Share in Plenor', onPress: () => shareInApp(id) },
    isImage && { id: 'saveImage', text: 'Save Image', onPress: save(saveImage) },
    isAndroid && !isImage && { id: 'saveFile', text: 'Save File', onPress: save(downloadFile) },
    {
      id: 'downloadOrOpenIn',
      text: isAndroid ? 'Open in...' : 'Save or Open in...',
      onPress: save(downloadOrOpenIn),
    },
    canEdit && {
      id: 'tags',
      text: 'Manage Tags',
      onPress: () => showModal(labelPicker({ fileId: id, title: 'Manage File Tags' })),
    },
    canRemove && { id: 'remove', text: 'Delete File', destructive: true, onPress: remove },
  ];
}

export const showFileComments = ({ id, name }: FileRecord) =>
  showModal(
    comments({
      type: 'file',
      id,
      title: name,
      inputPlaceholder: 'Post a comment…',
      emptyText: 'Post a comment by typing below.',
    }),
  );

/** A chat gets a message with the file, a project or a task a copy of it. */
function shareInApp(fileId: Id) {
  const send = async ({ association, associationId }: ShareAssociation) => {
    if (association === 'discussion') {
      await sendMessage({ type: 'text', chat: associationId, plenor_files: [fileId] });
    } else {
      await copyFile(fileId, { [`${association}_id`]: associationId });
    }
    createAlert('success', 'File shared.');
  };
  showModal(
    shareFile({
      onSuccess: (target) => void send(target).catch(alreadyTold),
    }),
  );
}
