import { Platform, StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import { type Theme, themes } from '@/core/theme';

export type StyleOverrides = Readonly<Record<string, StyleProp<TextStyle>>>;
export type MarkdownStyles = Record<keyof ReturnType<typeof makeDefaults>, TextStyle>;

const MONOSPACE = Platform.select({ ios: 'Courier', android: 'monospace', default: 'Courier, monospace' });

const makeHeading = (fontSize: number): TextStyle => ({
  marginTop: 4,
  fontSize,
  lineHeight: Math.ceil(fontSize * 1.3),
  fontWeight: '700',
});

const makeDefaults = (theme: Theme) => {
  const line = { borderColor: theme['border-basic-color-5'] };
  const code = {
    borderColor: theme['border-basic-color-5'],
    backgroundColor: theme['background-basic-color-3'],
  };
  return {
    root: { gap: 8 },
    text: { fontSize: 16, lineHeight: 22, color: theme['text-basic-color'] },
    paragraph: {},
    heading1: makeHeading(32),
    heading2: makeHeading(24),
    heading3: makeHeading(18),
    heading4: makeHeading(16),
    heading5: makeHeading(13),
    heading6: makeHeading(11),
    em: { fontStyle: 'italic' },
    strong: { fontWeight: '700' },
    strikethrough: { textDecorationLine: 'line-through' },
    link: { textDecorationLine: 'underline', color: theme['text-primary-color'] },
    codeInline: { ...code, fontFamily: MONOSPACE, fontSize: 14, color: theme['text-danger-color'] },
    codeBlock: {
      ...code,
      padding: 8,
      borderWidth: 1,
      borderRadius: 6,
      fontFamily: MONOSPACE,
      fontSize: 14,
      lineHeight: 20,
    },
    blockquote: {
      gap: 8,
      paddingLeft: 12,
      borderLeftWidth: 4,
      borderColor: theme['border-control-color'],
    },
    list: { gap: 4 },
    listItem: { flexDirection: 'row', gap: 8 },
    listItemContent: { flex: 1, gap: 4 },
    listUnorderedItemIcon: { fontSize: 30, minWidth: 12, textAlign: 'center' },
    listOrderedItemIcon: { fontWeight: '700' },
    hr: { height: 1, marginVertical: 4, backgroundColor: theme['border-basic-color-5'] },
    table: { borderWidth: 1, borderRadius: 6, ...line },
    tableRow: { flexDirection: 'row', borderTopWidth: 1, ...line },
    tableHeaderCell: { paddingHorizontal: 8, paddingVertical: 6, fontWeight: '700' },
    tableRowCell: { paddingHorizontal: 8, paddingVertical: 6 },
    image: { width: '100%', borderRadius: 6 },
  } satisfies Record<string, TextStyle>;
};

const DEFAULTS = { light: makeDefaults(themes.light), dark: makeDefaults(themes.dark) };

/** The styles by the kind of element, with the given ones laid over them, property by property. */
export function getStyles(themeName: string | undefined, overrides: StyleOverrides = {}): MarkdownStyles {
  const defaults: MarkdownStyles = DEFAULTS[themeName === 'dark' ? 'dark' : 'light'];
  const merged = { ...defaults };
  for (const key of Object.keys(overrides)) {
    // "body" is the text of all elements.
    const name = (key === 'body' ? 'text' : key) as keyof MarkdownStyles;
    merged[name] = StyleSheet.flatten([merged[name], overrides[key]]);
  }
  return merged;
}
