import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import type { IconProps } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

interface PaneHeadProps {
  icon: ComponentType<IconProps>;
  title: string;
  /** stands at the end of the line */
  children?: ReactNode;
}

/** The line above a list of what a task has. */
export function PaneHead({ icon: PaneIcon, title, children }: PaneHeadProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.head}>
      <PaneIcon size={16} color={styles.title.color} />
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    head: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
    title: { flex: 1, fontSize: 14, color: theme['text-hint-color'] },
  });
