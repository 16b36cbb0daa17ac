import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '../use_styled';

/** A file by its extension, for one that has no picture of its own. */
export function FileIcons({ type, size = 50 }: { type?: string; size?: number }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={[styles.page, { width: size, height: size * 1.18 }]}>
      <Text numberOfLines={1} style={[styles.text, { fontSize: size / 4 }]}>
        {type}
      </Text>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 6,
      backgroundColor: theme['background-basic-color-3'],
    },
    text: { fontWeight: '600', color: theme['text-hint-color'] },
  });
