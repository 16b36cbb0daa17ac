import { Appearance, useColorScheme as useSystemScheme } from 'react-native';

export type ColorScheme = 'light' | 'dark' | undefined;

const toScheme = (scheme: string | null | undefined): ColorScheme =>
  scheme === 'light' || scheme === 'dark' ? scheme : undefined;

/** The system's scheme, also in a browser; unset while it reports none. */
export const useColorScheme = (): ColorScheme => toScheme(useSystemScheme());

export const colorScheme = {
  get: () => toScheme(Appearance.getColorScheme()),
  subscribe(listener: (scheme: ColorScheme) => void): () => void {
    const subscription = Appearance.addChangeListener((change) => listener(toScheme(change.colorScheme)));
    return () => subscription.remove();
  },
};
