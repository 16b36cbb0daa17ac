import { useEffect, useEffectEvent } from 'react';
import { useAppState } from '@/domain/app_state';
import { shareFile } from '@/navigation/layouts';
import { logError } from '@/core/log';
import { dismissAllModals, showModal } from '@/navigation/openers';
import { uploadFiles } from '@/domain/files/actions';
import { getFileExtension, isFileImage } from '@/domain/files/types';
import { sendMessage } from '@/domain/messages/actions';
import { shareIntake } from '@/platform/share_intake';
import type { LocalFile, SharedItem } from '@/platform/types';
import { store } from '@/store';
import type { Id } from '@/store/records';

/** What the share screen answers. */
export interface ShareTarget {
  association: string;
  associationId: Id;
}

/** Some apps share a picture as the text of its address. */
const isText = ({ mimeType, data }: SharedItem) => mimeType === 'text/plain' && !isFileImage(data);

const toFile = ({ mimeType, data }: SharedItem): LocalFile => ({
  name: data.slice(data.lastIndexOf('/') + 1),
  type: mimeType && mimeType !== 'text/plain' ? mimeType : `image/${getFileExtension(data)}`,
  uri: data,
});

/** Asks where shared texts and files are to go, and sends them there. */
export function shareFromOutside(items: readonly SharedItem[]): void {
  if (!items.some(({ data }) => data)) return;
  const files = items.filter((item) => !isText(item)).map(toFile);
  const text = items
    .filter(isText)
    .map(({ data }) => data)
    .join('');
  const onSuccess = (target: ShareTarget) => send(target, files, text).catch(() => {}); // shown where it was sent
  showModal(shareFile({ onSuccess }));
}

async function send({ association, associationId }: ShareTarget, files: LocalFile[], text: string) {
  if (association === 'discussion') {
    await sendMessage({ type: 'text', chat: associationId, text, files });
    return;
  }
  if (association !== 'project' && association !== 'task') return;
  if (files.length) await uploadFiles(files, { [association]: associationId });
  if (!text) return;
  // A project has no messages of its own: they go to its chat.
  const { items } = store.getState().projects;
  const chat = items.find(({ id }) => id === associationId)?.general_discussion;
  await sendMessage({ type: 'text', text, ...(association === 'task' ? { task: associationId } : { chat }) });
}

/**
 * Takes in what other apps share. The system holds a share until it is taken, also the one that started the app, so
 * nothing is lost while nobody is signed in.
 */
export function useShareIntake(): void {
  const appState = useAppState();
  const takeShare = useEffectEvent(async () => {
    const items = await shareIntake.take();
    if (!items.length) return;
    // The modals of signing in are on their way out, and would take the share screen along.
    await dismissAllModals();
    shareFromOutside(items);
  });
  useEffect(() => {
    if (appState === 'active') takeShare().catch((error) => logError('share', error));
  }, [appState]);
}
