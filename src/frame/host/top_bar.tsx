import { useEffect, useRef, useState } from 'react';
import { Platform, Pressable, StyleSheet, Text, View, type TextInput } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MOST_TOP_BAR_GROWTH, useThemeName, type Theme } from '@/core/theme';
import { BackIcon, CloseIcon, RemoveIcon, SearchIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { useCell } from '@/core/utils/cell';
import { host } from '@/navigation/host';
import { pickColor } from '@/navigation/options';
import { RegisteredComponent } from '@/navigation/shown_component';
import type { Shown } from '@/navigation/tree';
import type { Options, TopBarButton, TopBarComponent } from '@/navigation/types';

type TopBarOptions = NonNullable<Options['topBar']>;

/** The status bar above it and a search field below it come on top of this. */
export const TOP_BAR_HEIGHT = Platform.OS === 'android' ? 56 : 48;

/** `below` is the screen to which the back button leads. */
export function TopBar({ screen, below, options }: { screen: Shown; below?: Shown; options: TopBarOptions }) {
  const insets = useSafeAreaInsets();
  const styles = useStyled(makeStyles);
  const isDark = useThemeName() === 'dark';
  const { background, title, leftButtons, rightButtons, backButton, searchBar } = options;
  const hasBackButton = below && !leftButtons && backButton?.visible !== false;

  const drawButton = (button: TopBarButton | TopBarComponent) =>
    'component' in button ? (
      <Part key={button.id} part={button} screenId={screen.id} />
    ) : (
      <PlainButton key={button.id} button={button} screenId={screen.id} />
    );

  return (
    <View
      style={[
        styles.bar,
        { paddingTop: insets.top },
        background?.color && { backgroundColor: pickColor(background.color, isDark) },
      ]}
    >
      <View style={styles.row}>
        {hasBackButton && (
          <IconButton label="Back" onPress={() => host.goBack()}>
            <BackIcon size={22} color={pickColor(backButton?.color, isDark)} />
          </IconButton>
        )}
        {hasBackButton && backButton?.showTitle && <BackTitle screen={below} />}
        {leftButtons?.map(drawButton)}
        <View style={[styles.title, !hasBackButton && !leftButtons?.length && styles.titleAtEdge]}>
          {title && 'component' in title && <Part part={title} screenId={screen.id} />}
          {title && 'text' in title && !!title.text && (
            <Text
              role="heading"
              numberOfLines={1}
              maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH}
              style={[styles.titleText, title.color && { color: pickColor(title.color, isDark) }]}
            >
              {title.text}
            </Text>
          )}
        </View>
        {rightButtons?.map(drawButton)}
      </View>
      {searchBar?.visible && <SearchBar screenId={screen.id} {...searchBar} />}
    </View>
  );
}

function Part({ part, screenId }: { part: TopBarComponent; screenId: string }) {
  const { name, passProps } = part.component;
  return <RegisteredComponent name={name} props={{ ...passProps, componentId: part.id, screenId }} />;
}

function BackTitle({ screen }: { screen: Shown }) {
  const styles = useStyled(makeStyles);
  const title = useCell(screen.options).topBar?.title;
  return title && 'text' in title ? (
    <Text maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH} style={styles.backTitle}>
      {title.text}
    </Text>
  ) : null;
}

function PlainButton({ button, screenId }: { button: TopBarButton; screenId: string }) {
  const styles = useStyled(makeStyles);
  const color = pickColor(button.color, useThemeName() === 'dark');
  const press = () => host.emit('buttonPressed', { componentId: screenId, buttonId: button.id });
  if (button.icon === 'close')
    return (
      <IconButton label={button.text ?? 'Close'} onPress={press}>
        <CloseIcon size={22} color={color} />
      </IconButton>
    );
  return (
    <Pressable
      role="button"
      onPress={press}
      style={({ pressed }) => [styles.textButton, pressed && styles.pressed]}
    >
      <Text
        maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH}
        style={[styles.buttonText, color !== undefined && { color }]}
      >
        {button.text}
      </Text>
    </Pressable>
  );
}

type SearchBarProps = { screenId: string; focus?: boolean; placeholder?: string };

function SearchBar({ screenId, focus, placeholder = 'Search' }: SearchBarProps) {
  const styles = useStyled(makeStyles);
  const input = useRef<TextInput>(null);
  const [text, setText] = useState('');

  // Not by `autoFocus`: a browser would then scroll the bar into view while its screen is still sliding in.
  useEffect(() => {
    if (focus) (input.current as unknown as HTMLElement | null)?.focus({ preventScroll: true });
  }, [focus]);

  const change = (next: string) => {
    setText(next);
    host.emit('searchChanged', { componentId: screenId, text: next });
  };

  return (
    <TextField
      ref={input}
      value={text}
      onChangeText={change}
      inputMode="search"
      autoCorrect={false}
      placeholder={placeholder}
      style={styles.search}
      accessoryLeft={<SearchIcon size={18} color={styles.searchIcon.color} />}
      accessoryRight={
        text !== '' && (
          <IconButton label="Clear" onPress={() => change('')} style={styles.clear}>
            <RemoveIcon size={18} color={styles.searchIcon.color} />
          </IconButton>
        )
      }
    />
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bar: {
      backgroundColor: theme['background-basic-color-1'],
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: TOP_BAR_HEIGHT,
      paddingHorizontal: 4,
    },
    title: { flex: 1, justifyContent: 'center', paddingHorizontal: 4 },
    titleAtEdge: { paddingLeft: 12 },
    titleText: { fontSize: 16, fontWeight: '600', color: theme['text-basic-color'] },
    backTitle: { fontSize: 16, color: theme['text-hint-color'] },
    textButton: { minWidth: 44, height: 44, justifyContent: 'center', paddingHorizontal: 12 },
    pressed: { opacity: 0.5 },
    buttonText: { fontSize: 16, fontWeight: '600', color: theme['text-primary-color'] },
    search: { marginHorizontal: 16, marginBottom: 8 },
    searchIcon: { color: theme['text-hint-color'] },
    clear: { marginRight: -12 },
  });
