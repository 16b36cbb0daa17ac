import {
  createContext,
  useContext,
  useEffect,
  useId,
  useRef,
  type Dispatch,
  type SetStateAction,
} from 'react';
import { Platform, StyleSheet, View, type TextInput } from 'react-native';
import { SIDEBAR_ELEMENT } from '@/navigation/screens';
import { ThemeProvider, type Theme } from '@/core/theme';
import { host } from '@/navigation';
import { CloseIcon, SearchIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { getSidebarColors } from './colors';
import { leaveKeyboard } from './keyboard';

interface SidebarSearchProps {
  value?: string;
  placeholder?: string;
  onChange: (text: string) => void;
}

/** Tells what holds the pages which field one of them is being searched with. */
export const SearchingContext = createContext<Dispatch<SetStateAction<string | undefined>>>(() => undefined);

// The tap on what has been found takes the focus first: it must not move away under the finger.
const TAP_LANDS_MS = 300;

/** What is found needs the room below the field. Phones tell the menu of their keyboard, browsers don't. */
const scrollToTop = (input: unknown) =>
  (input as HTMLElement | null)?.scrollIntoView({ block: 'start', inline: 'nearest' });

/** Filters a page of the side menu. */
export function SidebarSearch({ value = '', placeholder = 'Search…', onChange }: SidebarSearchProps) {
  const styles = useStyled(makeStyles);
  const setSearching = useContext(SearchingContext);
  const input = useRef<TextInput>(null);
  const id = useId();

  // The user may have gone to the field of the other page.
  function leave() {
    if (!input.current?.isFocused()) setSearching((current) => (current === id ? undefined : current));
  }

  // The menu stays there while it is closed, and with it the field that the keyboard writes to.
  useEffect(
    () =>
      host.on('didDisappear', ({ componentId }) => {
        if (componentId === SIDEBAR_ELEMENT) input.current?.blur();
      }),
    [],
  );

  return (
    <View style={styles.box}>
      <ThemeProvider theme="dark">
        <TextField
          ref={input}
          plain
          size="small"
          value={value}
          placeholder={placeholder}
          autoCapitalize="none"
          autoCorrect={false}
          onChangeText={onChange}
          onFocus={() => {
            leaveKeyboard();
            setSearching(id);
            if (Platform.OS === 'web') requestAnimationFrame(() => scrollToTop(input.current));
          }}
          onBlur={() => setTimeout(leave, TAP_LANDS_MS)}
          textStyle={styles.text}
          accessoryLeft={<SearchIcon size={16} color={styles.icon.color} />}
          accessoryRight={
            value ? (
              <IconButton label="Clear" onPress={() => onChange('')} style={styles.clear}>
                <CloseIcon size={16} color={styles.icon.color} />
              </IconButton>
            ) : null
          }
        />
      </ThemeProvider>
    </View>
  );
}

const makeStyles = (theme: Theme) => {
  const colors = getSidebarColors(theme);
  return StyleSheet.create({
    box: { flex: 1, paddingHorizontal: 10, borderRadius: 8, backgroundColor: colors.highlight },
    text: { color: colors.activeText },
    icon: { color: colors.text },
    clear: { width: 36, marginRight: -10 },
  });
};
