import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { useAnnouncement } from './announce';
import { EmptyIcon } from './icon';
import { useStyled } from './use_styled';

export interface NoEntriesProps {
  text?: string;
  showIcon?: boolean;
  center?: boolean;
  regularFontSize?: boolean;
  /** the next step, such as a button that creates the first entry */
  children?: ReactNode;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    block: { flex: 1, justifyContent: 'center', padding: 16 },
    icon: { alignSelf: 'center', marginBottom: 10, opacity: 0.5 },
    text: { fontSize: 20, color: theme['text-hint-color'] },
    centered: { textAlign: 'center' },
    regular: { fontSize: 15 },
    content: { marginTop: 20 },
    centeredContent: { alignItems: 'center' },
  });

/** Fills a list or a screen that has nothing to show. */
export function NoEntries({
  text,
  showIcon = true,
  center = true,
  regularFontSize,
  children,
}: NoEntriesProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  useAnnouncement(text);
  return (
    <View style={styles.block}>
      {showIcon && <EmptyIcon size={60} color={theme['text-hint-color']} style={styles.icon} />}
      <Text role="status" style={[styles.text, center && styles.centered, regularFontSize && styles.regular]}>
        {text}
      </Text>
      {children && <View style={[styles.content, center && styles.centeredContent]}>{children}</View>}
    </View>
  );
}
