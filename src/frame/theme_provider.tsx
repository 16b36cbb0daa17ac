import type { ReactNode } from 'react';
import { ThemeProvider } from '@/core/theme';
import { useColorScheme } from '@/platform/color_scheme';

/** Light or dark, as the system has it. */
export function AppThemeProvider({ children }: { children: ReactNode }) {
  return <ThemeProvider theme={useColorScheme()}>{children}</ThemeProvider>;
}
