// The design tokens, by name, in light and dark. A value that begins with "$" names another token of its set.
// Styles take colours by their use ("text-basic-color"); the numbered scales only feed those names.

const scales = {
  'color-primary-100': '#80fff5',
  'color-primary-200': '#4dfff0',
  'color-primary-300': '#1affec',
  'color-primary-400': '#00e6d3',
  'color-primary-500': '#00B8A9',
  'color-primary-600': '#00b3a4',
  'color-primary-700': '#008075',
  'color-primary-800': '#004d46',
  'color-primary-900': '#001a17',
  'color-success-100': '#009084',
  'color-success-200': '#4dfff0',
  'color-success-300': '#1affec',
  'color-success-400': '#00e6d3',
  'color-success-500': '#00B8A9',
  'color-success-600': '#00b3a4',
  'color-success-700': '#008075',
  'color-success-800': '#004d46',
  'color-success-900': '#001a17',
  'color-danger-100': '#BF1616',
  'color-danger-500': '#D92D20',
  'color-danger-300': '#FF8A80',
  'color-warning-500': '#F57D2C',
  'color-basic-700': '#545455',
  'color-basic-800': '#2D2D2D',
  'color-basic-900': '#1F1F20',
  'color-basic-1000': '#1E1E1E',
  'color-basic-1100': '#131415',
};

const light = {
  ...scales,
  'color-basic-100': '#FFFFFF',
  'color-basic-200': '#F7F9FC',
  'color-basic-300': '#EDF1F7',
  'color-basic-400': '#E4E9F2',
  'color-basic-500': '#C5CEE0',
  'color-basic-600': '#8F9BB3',
  'background-basic-color-1': '$color-basic-100',
  'background-basic-color-2': '$color-basic-200',
  'background-basic-color-3': '$color-basic-300',
  'background-basic-color-4': '$color-basic-400',
  'border-basic-color-1': '$color-basic-100',
  'border-basic-color-2': '$color-basic-200',
  'border-basic-color-3': '$color-basic-300',
  'border-basic-color-4': '$color-basic-400',
  'border-basic-color-5': '$color-basic-500',
  'text-basic-color': '$color-basic-900',
  'text-hint-color': '#5D667A',
  'text-disabled-color': '$color-basic-600',
  'text-primary-color': '$color-primary-700',
  'text-danger-color': '$color-danger-100',
  'text-warning-color': '#B8530A',
  // the edge of a field or a button: lines between rows may be fainter
  'border-control-color': '#8A95AB',
  // a filled control in the accent colour, and what is written on it
  'background-primary-color': '$color-primary-700',
  'text-control-color': '$color-basic-100',
  'background-danger-color': '$color-danger-100',
  'backdrop-color': 'rgba(19, 20, 21, 0.45)',
  // a surface that holds cards, and the cards, which lie higher in the dark too
  'background-board-color': '$color-basic-200',
  'background-card-color': '$color-basic-100',
};

const dark: Record<keyof typeof light, string> = {
  ...scales,
  'color-basic-100': '#FBFCFC',
  'color-basic-200': '#DBDBDB',
  'color-basic-300': '#C4C8D0',
  'color-basic-400': '#AEB4BF',
  'color-basic-500': '#98A0AE',
  'color-basic-600': '#7E8797',
  'background-basic-color-1': '$color-basic-1100',
  'background-basic-color-2': '$color-basic-1000',
  'background-basic-color-3': '$color-basic-900',
  'background-basic-color-4': '$color-basic-800',
  'border-basic-color-1': '$color-basic-1100',
  'border-basic-color-2': '$color-basic-1000',
  'border-basic-color-3': '$color-basic-900',
  'border-basic-color-4': '$color-basic-800',
  'border-basic-color-5': '$color-basic-800',
  'text-basic-color': '$color-basic-100',
  'text-hint-color': '$color-basic-400',
  'text-disabled-color': '$color-basic-600',
  'text-primary-color': '$color-primary-500',
  'text-danger-color': '$color-danger-300',
  'text-warning-color': '$color-warning-500',
  'border-control-color': '#626466',
  'background-primary-color': '$color-primary-500',
  'text-control-color': '$color-basic-1100',
  'background-danger-color': '$color-danger-300',
  'backdrop-color': 'rgba(0, 0, 0, 0.6)',
  'background-board-color': '$color-basic-1100',
  'background-card-color': '$color-basic-900',
};

export type ThemeToken = keyof typeof light;
export type ThemeName = 'light' | 'dark';

/** Colour values by token name, references already followed. */
export type Theme = Readonly<Record<ThemeToken, string>>;

function resolve(tokens: Record<string, string>, token: string): string | undefined {
  const value = tokens[token];
  return value?.startsWith('$') ? resolve(tokens, value.slice(1)) : value;
}

/** The colour behind a token, for code outside the components; every scheme but "dark" counts as light. */
export function getThemeColor(scheme: string | null | undefined, token: ThemeToken): string;
export function getThemeColor(scheme: string | null | undefined, token: string): string | undefined;
export function getThemeColor(scheme: string | null | undefined, token: string) {
  return resolve(scheme === 'dark' ? dark : light, token);
}

function resolveAll(name: ThemeName): Theme {
  const tokens = Object.keys(light) as ThemeToken[];
  return Object.fromEntries(tokens.map((token) => [token, getThemeColor(name, token)])) as Theme;
}

export const themes: Readonly<Record<ThemeName, Theme>> = {
  light: resolveAll('light'),
  dark: resolveAll('dark'),
};
