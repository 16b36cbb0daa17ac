import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/core/theme';
import { FolderIcon } from '@/ui/icon';

/** The icon of a folder's row. `wide` goes with pictures of files, which are wider than icons. */
export function FolderThumbnail({ wide }: { wide?: boolean }) {
  const theme = useTheme();
  return (
    <View style={[styles.box, wide && styles.wide]}>
      <FolderIcon size={24} color={theme['text-hint-color']} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: 34, height: 32, alignItems: 'center', justifyContent: 'center' },
  wide: { width: 50 },
});
