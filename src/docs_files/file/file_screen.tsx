import { Image } from 'expo-image';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { alreadyTold } from '@/core/errors';
import { trackEvent } from '@/core/tracking';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { fetchFile } from '@/domain/files/actions';
import { encodeAddress } from '@/domain/files/saving';
import { makeGetFile } from '@/domain/files/selectors';
import { isFileImage } from '@/domain/files/types';
import { NotificationsReader } from '@/domain/notifications/notifications_reader';
import type { ScreenProps } from '@/navigation/layouts';
import type { FILE_SINGLE } from '@/navigation/screens';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Failed } from '@/ui/failed';
import { NoEntries } from '@/ui/no_entries';
import { FileActions, showFileComments } from '@/shared/files/file_actions';
import type { MenuController } from '@/ui/menu';
import { noteOwnDeed, useClosing } from '../use_closing';
import { FilePreview, getAddress } from './file_preview';
import { GlobalProgressBar } from './global_progress_bar';

const getFile = makeGetFile();
const findFile = ({ files }: RootState, id: Id) => getFile(files.items, id);

const OPENING_MS = 360;

/** True once the screen has come to rest: a large picture would make it stumble on its way. */
function useIsAtRest(): boolean {
  const [isAtRest, setAtRest] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setAtRest(true), OPENING_MS);
    return () => clearTimeout(timer);
  }, []);
  return isAtRest;
}

/** One stored file at full size. */
export function FileSingleScreen({ fileId, tab, standalone, componentId }: ScreenProps<typeof FILE_SINGLE>) {
  const file = useFetchedRecord(fileId, findFile, fetchFile);
  const menu = useRef<MenuController>(null);
  const isAtRest = useIsAtRest();
  const isKnown = !!file?.name && !file.removed;
  const address = isKnown ? getAddress(file) : '';

  useClosing({
    componentId,
    recordId: fileId,
    standalone,
    isGone: !!file?.removed,
    goneText: 'This file has been removed.',
  });
  useEffect(() => void trackEvent('FILE.VIEW'), []);
  useEffect(() => {
    // On its way the screen can fetch the picture that it shows once it is there.
    if (isFileImage(address)) Image.prefetch(encodeAddress(address)).catch(() => {});
  }, [address]);
  const openComments = useEffectEvent(() => {
    if (file && tab === 'comments') showFileComments(file);
  });
  useEffect(() => {
    if (isKnown) openComments();
  }, [isKnown]);

  return (
    <View style={styles.screen}>
      <NotificationsReader associationId={fileId} />
      <GlobalProgressBar />
      <SafeAreaView edges={['bottom']} style={styles.screen}>
        {isKnown && isAtRest && <FilePreview file={file} onLongPress={() => menu.current?.show()} />}
        {file?.refused && (
          <NoEntries text="This file is no longer available, or you may not have access to it." />
        )}
        {file?.error && !file.refused && (
          <Failed
            text="This file could not be loaded."
            tryAgain={() => void fetchFile(fileId).catch(alreadyTold)}
          />
        )}
        <FileActions id={fileId} withComments provideController={menu} onRemove={() => noteOwnDeed(fileId)} />
      </SafeAreaView>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
