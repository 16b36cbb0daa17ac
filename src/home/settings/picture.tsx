import { StyleSheet, View } from 'react-native';
import { createAlert, hideAlert } from '@/core/alerts';
import type { Theme } from '@/core/theme';
import { processFile, selectImage, toPickedFile, type PickedMedia } from '@/domain/files/picking';
import type { LocalFile } from '@/platform/types';
import { AvatarBase, type AvatarBaseProps } from '@/ui/avatar_base';
import { EditIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';

export interface ChosenPicture {
  file: LocalFile;
  /** its content as a data address, to show it at once */
  base64: string;
}

/** A photo of the gallery. Nothing when there is none to send; the user then knows why. */
export async function choosePicture(): Promise<ChosenPicture | undefined> {
  hideAlert(); // of the last try
  const chosen = await selectImage().catch((): PickedMedia[] => []);
  const photo = chosen.find(({ type }) => type.startsWith('image/'));
  if (!photo) {
    if (chosen.length) createAlert('info', 'Please choose a photo.');
    return undefined;
  }
  try {
    return { file: toPickedFile(photo), base64: (await processFile(photo)).base64 };
  } catch {
    createAlert('error', 'This photo could not be read.');
    return undefined;
  }
}

const SIZE = 120;

/** A large round picture with a button that changes it. */
export function EditablePicture({
  label,
  onEdit,
  ...face
}: AvatarBaseProps & { label: string; onEdit: () => void }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.picture}>
      <AvatarBase {...face} circle size={SIZE} />
      <IconButton label={label} onPress={onEdit} style={styles.edit}>
        <EditIcon size={18} color={styles.icon.color} />
      </IconButton>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    picture: { alignSelf: 'center', width: SIZE, height: SIZE, marginVertical: 16 },
    edit: {
      position: 'absolute',
      right: -8,
      bottom: -8,
      borderWidth: 3,
      borderRadius: 22,
      borderColor: theme['background-basic-color-1'],
      backgroundColor: theme['background-primary-color'],
    },
    icon: { color: theme['text-control-color'] },
  });
