import { useRef, useState } from 'react';
import { makeGetFile } from '@/domain/files/selectors';
import { fetchFile } from '@/domain/files/actions';
import { store } from '@/store';
import type { Id } from '@/store/records';
import { FileActions } from '../files/file_actions';
import type { MenuController } from '@/ui/menu';

const findFile = makeGetFile();

/** What can be done to a message's file: one menu for a whole list. */
export function useFileMenu() {
  const controller = useRef<MenuController>(null);
  const [fileId, setFileId] = useState<Id>();
  const [show] = useState(() => (id: Id) => {
    // The menu reads the file's own record, which messages don't bring.
    const file = findFile(store.getState().files.items, id);
    if (!file || file.error) fetchFile(id).catch(() => undefined);
    setFileId(id);
    controller.current?.show();
  });
  return { show, menu: <FileActions id={fileId} withComments provideController={controller} /> };
}
