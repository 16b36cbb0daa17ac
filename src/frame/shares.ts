import { useEffect, useEffectEvent } from 'react';
import { useAppState } from '@/domain/app_state';
import { shareFile, type ShareAssociation } from '@/navigation/layouts';
import { logError } from '@/core/log';
import { dismissModalsOf, showModal } from '@/navigation/openers';
import { FORGOT_PASSWORD, SIGNUP, TEAM_CHOOSER, TEAM_POLICY_RESTRICTED } from '@/navigation/screens';
import { uploadFiles } from '@/domain/files/actions';
import { getFileExtension, isFileImage } from '@/domain/files/types';
import { sendMessage } from '@/domain/messages/actions';
import { shareIntake } from '@/platform/share_intake';
import type { LocalFile, SharedItem } from '@/platform/types';
import { store } from '@/store';

const SIGN_IN_SCREENS = [SIGNUP, TEAM_CHOOSER, FORGOT_PASSWORD, TEAM_POLICY_RESTRICTED];

const ADDRESS = /^(\/|content:|https?:)\S+$/i;

/** A text file comes as the text of its address, from some apps a picture, too. A sentence may end like one. */
const isText = ({ mimeType, data }: SharedItem) =>
  mimeType === 'text/plain' && !data.startsWith('file://') && !(isFileImage(data) && ADDRESS.test(data));

function readName(address: string): string {
  const name = address.slice(address.lastIndexOf('/') + 1);
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

const toFile = ({ mimeType, data }: SharedItem): LocalFile => ({
  name: readName(data),
  type:
    mimeType && (mimeType !== 'text/plain' || !isFileImage(data))
      ? mimeType
      : `image/${getFileExtension(data)}`,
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
  const onSuccess = (target: ShareAssociation) => send(target, files, text).catch(() => {}); // shown where it was sent
  showModal(shareFile({ onSuccess }));
}

async function send({ association, associationId }: ShareAssociation, files: LocalFile[], text: string) {
  if (association === 'discussion') {
    await sendMessage({ type: 'text', chat: associationId, text, files });
    return;
  }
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
    await dismissModalsOf(SIGN_IN_SCREENS);
    shareFromOutside(items);
  });
  useEffect(() => {
    if (appState === 'active') takeShare().catch((error) => logError('share', error));
  }, [appState]);
}
