import { useEffect, useRef } from 'react';
import { Platform, Pressable, StyleSheet, Text, type View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { CloseIcon, SearchIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';

export interface SearchProps {
  /** the text of the open field; null shows only the button that opens it */
  text: string | null;
  onChange: (text: string | null) => void;
  placeholder?: string;
  /** shows the word "Search" beside the icon */
  labelEnabled?: boolean;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    button: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 13.5 },
    pressed: { opacity: 0.5 },
    label: { fontSize: 15, color: theme['text-basic-color'] },
    field: { flex: 1 },
    clear: { width: 32, marginRight: -8 },
  });

/** In a browser, the button has the focus again after the field that stood in its place. */
function useFocusAfter(isOpen: boolean) {
  const button = useRef<View>(null);
  const wasOpen = useRef(isOpen);
  useEffect(() => {
    const hasClosed = wasOpen.current && !isOpen;
    wasOpen.current = isOpen;
    if (Platform.OS === 'web' && hasClosed && document.activeElement === document.body)
      button.current?.focus();
  }, [isOpen]);
  return button;
}

/** A button that turns into a search field. Left with an empty field, it turns back. */
export function Search({ text, onChange, placeholder = 'Search by name...', labelEnabled }: SearchProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const button = useFocusAfter(text !== null);
  if (text === null)
    return (
      <Pressable
        ref={button}
        role="button"
        aria-label="Search"
        onPress={() => onChange('')}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <SearchIcon size={17} />
        {labelEnabled && <Text style={styles.label}>Search</Text>}
      </Pressable>
    );
  return (
    <TextField
      plain
      size="small"
      autoFocus
      autoCorrect={false}
      returnKeyType="search"
      placeholder={placeholder}
      value={text}
      onChangeText={onChange}
      onBlur={() => text || onChange(null)}
      accessoryLeft={<SearchIcon size={17} color={theme['text-hint-color']} />}
      accessoryRight={
        <IconButton label="Clear search" onPress={() => onChange(null)} style={styles.clear}>
          <CloseIcon color={theme['text-hint-color']} />
        </IconButton>
      }
      style={styles.field}
    />
  );
}
