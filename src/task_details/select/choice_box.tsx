import { useRef, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { DownIcon } from '@/ui/icon';
import type { MenuController } from '@/ui/menu';
import type { ProvideController } from '@/ui/use_controller';
import { useStyled } from '@/ui/use_styled';

interface ChoiceBoxProps {
  title: string;
  placeholder: string;
  /** the name of what has been chosen */
  children?: ReactNode;
  /** draws the menu that the box opens */
  renderMenu: (provideController: ProvideController<MenuController>) => ReactNode;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    field: { gap: 4 },
    title: { fontSize: 14, color: theme['text-hint-color'] },
    box: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    text: { flex: 1, fontSize: 16, color: theme['text-basic-color'] },
    placeholder: { color: theme['text-hint-color'] },
  });

export function ChoiceBox({ title, placeholder, children, renderMenu }: ChoiceBoxProps) {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  return (
    <>
      {/* The title is part of the button: a name alone doesn't say what it was chosen for. */}
      <Pressable role="button" onPress={() => menu.current?.show()} style={styles.field}>
        {({ pressed }) => (
          <>
            <Text style={styles.title}>{title}</Text>
            <View style={[styles.box, pressed && styles.pressed]}>
              <Text numberOfLines={1} style={[styles.text, !children && styles.placeholder]}>
                {children || placeholder}
              </Text>
              <DownIcon size={16} />
            </View>
          </>
        )}
      </Pressable>
      {renderMenu(menu)}
    </>
  );
}
