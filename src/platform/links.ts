import * as Linking from 'expo-linking';
import { checkLink } from './safe_link';
import type { LinksDoor } from './types';

export const links: LinksDoor = {
  async open(url) {
    checkLink(url);
    await Linking.openURL(url);
  },
  getInitial: () => Linking.getInitialURL(),
  subscribe(listener) {
    const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => subscription.remove();
  },
};
