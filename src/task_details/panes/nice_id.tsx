import { Pressable, StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { copyToClipboard } from '@/core/utils';
import { LinkIcon } from '@/ui/icon';
import { TouchMargin } from '@/ui/touch_margin';
import { useStyled } from '@/ui/use_styled';

/** A task's short number, which a tap copies. */
export function TaskNiceId({ niceId, withIcon }: { niceId: string; withIcon?: boolean }) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="button"
      aria-label={`Copy ${niceId}`}
      onPress={() => copyToClipboard(niceId)}
      style={({ pressed }) => [styles.tag, pressed && styles.pressed]}
    >
      <TouchMargin size={10} high={14} />
      {withIcon && <LinkIcon size={13} color={styles.text.color} />}
      <Text style={styles.text}>{niceId}</Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    tag: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      paddingHorizontal: 5,
      paddingVertical: 1,
      borderWidth: 1,
      borderRadius: 4,
      borderColor: theme['border-control-color'],
    },
    pressed: { opacity: 0.5 },
    text: { fontSize: 13, fontWeight: '600', color: theme['text-hint-color'] },
  });
