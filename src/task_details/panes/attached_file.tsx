import { Image } from 'expo-image';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { getFileExtension, isFileImage } from '@/domain/files/types';
import type { FileRecord, Id } from '@/store/records';
import { FileIcons } from '@/shared/files/file_icons';
import { getLongPressKeys } from '@/ui/long_press_keys';
import { useStyled } from '@/ui/use_styled';

interface AttachedFileProps {
  file: FileRecord;
  openFilePreview: (fileId: Id) => void;
  /** opens the file's menu */
  onLongPress: (fileId: Id) => void;
}

/** A file of the task as a tile: its picture, or one of its type. */
export function AttachedFile({ file, openFilePreview, onLongPress }: AttachedFileProps) {
  const styles = useStyled(makeStyles);
  const { id, name = '', thumbnail, url, size } = file;
  if (!url) return null;
  return (
    <Pressable
      role="button"
      aria-label={name}
      onPress={() => openFilePreview(id)}
      onLongPress={() => onLongPress(id)}
      {...getLongPressKeys(() => onLongPress(id))}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <View style={styles.picture}>
        {isFileImage(name) ? (
          <Image source={thumbnail || url} contentFit="contain" style={styles.image} />
        ) : (
          <FileIcons type={getFileExtension(name)} size={60} />
        )}
      </View>
      <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
        {name}
        {size === undefined ? '' : ` • ${(size / 1024).toFixed(2)} kB`}
      </Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    tile: { gap: 4 },
    pressed: { opacity: 0.7 },
    picture: {
      height: 160,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 8,
      overflow: 'hidden',
      backgroundColor: theme['background-basic-color-2'],
    },
    image: { width: '100%', height: '100%' },
    name: { fontSize: 13, color: theme['text-hint-color'] },
  });
