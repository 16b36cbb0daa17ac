import { Image } from 'expo-image';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { DocContainer } from '@/domain/containers';
import { getFileExtension, isFileImage } from '@/domain/files/types';
import type { Id, MessageAttachment as AttachmentRecord } from '@/store/records';
import { DocCard } from '../docs/doc_card';
import { FileIcons } from '../files/file_icons';
import { getLongPressKeys } from '@/ui/long_press_keys';
import { useStyled } from '@/ui/use_styled';

/** What the avatar and the gaps beside a message take. */
const BESIDE = 84;

/** A wide window would show a single picture larger than itself. */
const MOST_WIDTH = 480;

const REMOVED_HEIGHT = 80;

interface MessageAttachmentsProps {
  attachments?: readonly AttachmentRecord[];
  /** the id of a doc that the message shares; then only that shows */
  docAttachment?: Id;
  onAttachmentPress?: (fileId: Id) => void;
  onAttachmentLongPress?: (fileId: Id) => void;
}

/** The files of a message, or the doc that it shares. */
export function MessageAttachments({
  attachments = [],
  docAttachment,
  onAttachmentPress,
  onAttachmentLongPress,
}: MessageAttachmentsProps) {
  const styles = useStyled(makeStyles);
  const { width } = useWindowDimensions();
  if (docAttachment)
    return (
      <DocContainer id={docAttachment}>
        <DocCard />
      </DocContainer>
    );
  if (!attachments.length) return null;

  const [first] = attachments;
  const isSingle = attachments.length === 1;
  const columns = isSingle && !isFileImage(first?.name) ? 2 : Math.min(attachments.length, 3);
  const size = Math.floor(Math.min(width - BESIDE, MOST_WIDTH) / columns);
  return (
    <View style={styles.grid}>
      {attachments.map((attachment) => (
        <MessageAttachment
          key={attachment.id}
          attachment={attachment}
          single={isSingle}
          size={size}
          onPress={onAttachmentPress}
          onLongPress={onAttachmentLongPress}
        />
      ))}
    </View>
  );
}

interface MessageAttachmentProps {
  attachment: AttachmentRecord;
  single: boolean;
  /** of each side */
  size: number;
  onPress?: (fileId: Id) => void;
  onLongPress?: (fileId: Id) => void;
}

const MENU = [{ name: 'longpress', label: 'File menu' }];

/** What was removed keeps its name. What is just being shared has only an id so far. */
export const isRemoved = ({ name, thumbnail, uri, download, url }: AttachmentRecord): boolean =>
  !!name && !(thumbnail || uri || download || url);

function MessageAttachment({ attachment, single, size, onPress, onLongPress }: MessageAttachmentProps) {
  const styles = useStyled(makeStyles);
  const { id, name, thumbnail, uri, download, url } = attachment;
  const showMenu = onLongPress && (() => onLongPress(id));
  if (isRemoved(attachment))
    return (
      <View style={[{ width: size, height: Math.min(size, REMOVED_HEIGHT) }, styles.tile]}>
        <View style={styles.file}>
          <Text style={styles.removed}>This file has been removed</Text>
        </View>
      </View>
    );
  return (
    <Pressable
      role="button"
      aria-label={name || 'File'}
      accessibilityActions={showMenu && MENU}
      onAccessibilityAction={showMenu}
      onPress={() => onPress?.(id)}
      onLongPress={showMenu}
      {...getLongPressKeys(showMenu)}
      style={({ pressed }) => [{ width: size, height: size }, styles.tile, pressed && styles.pressed]}
    >
      {isFileImage(name) ? (
        <Image
          source={(!single && thumbnail) || uri || download || url}
          recyclingKey={id}
          cachePolicy="memory-disk"
          contentFit="cover"
          style={styles.picture}
        />
      ) : (
        <View style={styles.file}>
          <FileIcons type={getFileExtension(name)} size={Math.min(70, size * 0.5)} />
          <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
            {name}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -4, paddingVertical: 2 },
    tile: { padding: 4 },
    pressed: { opacity: 0.8 },
    picture: { flex: 1, borderRadius: 8, backgroundColor: theme['background-basic-color-3'] },
    file: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: 8,
      paddingHorizontal: 8,
      borderRadius: 8,
      backgroundColor: theme['background-basic-color-2'],
    },
    removed: { fontSize: 13, textAlign: 'center', color: theme['text-hint-color'] },
    name: { maxWidth: '100%', fontSize: 13, color: theme['text-basic-color'] },
  });
