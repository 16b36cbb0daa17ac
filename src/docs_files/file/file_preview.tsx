import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { encodeAddress, previewFile } from '@/domain/files/saving';
import { getFileExtension, isAudio, isFileImage, isMedia } from '@/domain/files/types';
import type { FileRecord } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { FileIcons } from '@/shared/files/file_icons';
import { Player } from '@/ui/player';
import { ZoomableImage } from '@/ui/zoom';

interface FilePreviewProps {
  file: FileRecord;
  onLongPress: () => void;
}

export const getAddress = ({ download, url, original_download }: FileRecord) =>
  download || url || original_download || '';

/** A picture, a clip or a sound; of any other file its type, and a way into the system's viewer. */
export function FilePreview({ file, onLongPress }: FilePreviewProps) {
  const { name = '', size, download, original_download, thumbnail } = file;
  const [canPlay, setCanPlay] = useState(true);
  const address = getAddress(file);
  const extension = getFileExtension(address);
  if (isFileImage(address)) {
    return <ZoomableImage key={address} uri={encodeAddress(address)} thumbnail={thumbnail} label={name} />;
  }
  if (isMedia(extension) && canPlay) {
    const onError = () => setCanPlay(false);
    return (
      <Player
        key={address}
        uri={encodeAddress(address)}
        isSound={isAudio(extension)}
        label={name}
        onError={onError}
      />
    );
  }
  const preview = () => void previewFile({ url: download || original_download || address, name, size });
  return (
    // A control around the button would hide it from screen readers; the top bar has the same menu.
    <Pressable accessible={false} tabIndex={-1} onLongPress={onLongPress} style={styles.place}>
      <FileIcons type={extension} size={96} />
      {address !== '' && <BusyButton onPress={preview}>Preview</BusyButton>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24 },
});
