import * as Clipboard from 'expo-clipboard';

// Works in browsers as well, also where a page without HTTPS may not use the newer clipboard functions.
export const clipboard = {
  setText: async (text: string) => {
    if (!(await Clipboard.setStringAsync(text))) throw new Error('The clipboard took no text');
  },
  getText: () => Clipboard.getStringAsync(),
};
