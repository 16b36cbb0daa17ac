import { createContext, useContext, useMemo, type ReactNode } from 'react';
import { themes, type Theme, type ThemeName } from './tokens';

const ThemeNameContext = createContext<{ theme?: ThemeName }>({});

export function ThemeProvider({ theme, children }: { theme?: ThemeName; children?: ReactNode }) {
  const value = useMemo(() => ({ theme }), [theme]);
  return <ThemeNameContext value={value}>{children}</ThemeNameContext>;
}

/** The scheme's name; nothing while the system reports none, which counts as light. */
export function useThemeName(): ThemeName | undefined {
  return useContext(ThemeNameContext).theme;
}

export function useTheme(): Theme {
  return themes[useThemeName() === 'dark' ? 'dark' : 'light'];
}
