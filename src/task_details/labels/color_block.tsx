import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS } from '@/core/constants';
import { getTextColorOn, useTheme, type Theme } from '@/core/theme';
import { makeGradient } from '@/ui/avatar_base';
import { CheckIcon, EditIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useStyled } from '@/ui/use_styled';
import { COLOR_NAMES } from './color_names';

interface ColorBlockProps {
  /** of the tag; without it the block is a colour to choose */
  id?: string;
  color: string;
  name?: string;
  selected?: boolean;
  editable?: boolean;
  useGradient?: boolean;
  /** gets the id, or the colour */
  onClick?: (key: string) => void;
  onEditClick?: (id: string) => void;
}

/** The two shades of a tag's colour; one that isn't in the palette has only its own. */
function getColor(color: string) {
  const key = color.trim();
  return COLORS[key] ?? { primary: key || 'transparent', secondary: key || 'transparent' };
}

export const ColorBlock = memo(function ColorBlock({
  id,
  color,
  name,
  selected = false,
  editable,
  useGradient = true,
  onClick,
  onEditClick,
}: ColorBlockProps) {
  const hint = useTheme()['text-hint-color'];
  const styles = useStyled(makeStyles);
  const { primary, secondary } = getColor(color);
  const text = primary === 'transparent' ? hint : getTextColorOn(primary, useGradient ? secondary : primary);
  const fill = useGradient ? makeGradient(primary, secondary, 'to bottom') : { backgroundColor: primary };
  return (
    <View style={styles.row}>
      <Pressable
        role={id ? 'checkbox' : 'radio'}
        aria-label={name || (id ? 'Tag without a name' : (COLOR_NAMES[color] ?? color))}
        aria-checked={selected}
        disabled={!onClick}
        onPress={() => onClick?.(id ?? color)}
        style={({ pressed }) => [styles.touch, pressed && styles.pressed]}
      >
        <View style={[styles.block, fill]}>
          <Text numberOfLines={1} style={[styles.name, { color: text }]}>
            {name}
          </Text>
          {selected && <CheckIcon size={16} color={text} />}
        </View>
      </Pressable>
      {id && editable && (
        <IconButton label={`Edit ${name}`} onPress={() => onEditClick?.(id)}>
          <EditIcon size={16} color={hint} />
        </IconButton>
      )}
    </View>
  );
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flex: 1, flexDirection: 'row', alignItems: 'center' },
    touch: { flex: 1, minWidth: 0, minHeight: 44, justifyContent: 'center' },
    pressed: { opacity: 0.7 },
    block: {
      minHeight: 36,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 12,
      borderRadius: 8,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-4'],
    },
    name: { flex: 1, fontSize: 14, fontWeight: '500' },
  });
