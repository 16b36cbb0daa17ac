import { StyleSheet, Text, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { FileIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

const KINDS = {
  '#2563c9': 'doc docx txt epub html',
  '#0b7a4b': 'csv xls',
  '#b4480f': 'key ppt pptx',
  '#b3261e': 'pdf',
  '#8a3fa8': 'ai gif jpeg jpg otf png psd sketch tif tiff ttf',
  '#b02a6b': 'aac avi m4a mov mp3 mp4 webm',
  '#4f5b73': 'css java js json php rar tar tgz xmal zip',
};
const COLORS = new Map(
  Object.entries(KINDS).flatMap(([color, types]) => types.split(' ').map((type) => [type, color] as const)),
);

/** A file by its extension, for one that has no picture of its own. */
export function FileIcons({ type, size = 50 }: { type?: string; size?: number }) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const known = type === 'xlsx' ? 'xls' : (type ?? '');
  const backgroundColor = COLORS.get(known);
  return (
    <View style={[styles.page, { width: size, height: size * 1.18, borderRadius: size / 8 }]}>
      {backgroundColor ? (
        // A long extension is drawn smaller rather than cut: it is all that the picture says.
        <View style={[styles.band, { backgroundColor, paddingVertical: size / 14 }]}>
          <Text
            allowFontScaling={false}
            numberOfLines={1}
            style={[styles.text, { fontSize: size / Math.max(3.6, known.length) }]}
          >
            {known.toUpperCase()}
          </Text>
        </View>
      ) : (
        <FileIcon size={size / 2} color={theme['text-hint-color']} />
      )}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: {
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-3'],
    },
    band: { alignSelf: 'stretch', alignItems: 'center' },
    text: { fontWeight: '700', color: '#fff' },
  });
