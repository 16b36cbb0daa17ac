import * as WebBrowser from 'expo-web-browser';
import { links } from './links';
import type { BrowserDoor } from './types';

export const browser: BrowserDoor = {
  async open(url) {
    const stop = links.subscribe(() => void WebBrowser.dismissBrowser());
    try {
      await WebBrowser.openBrowserAsync(url);
    } finally {
      stop();
    }
  },
};
