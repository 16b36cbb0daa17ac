import { checkLink } from './safe_link';
import type { LinksDoor } from './types';

/** Paths that hold the account's token. */
const SECRET = /^(login-token\/|signup\/team)/;

/**
 * The page's path, as a link of the app's own scheme; it may also stand behind "#", where no server needs it. A token
 * doesn't stay in the address, for whoever looks at the screen or copies it.
 */
function readAddress(): string | null {
  const { hash, pathname, search } = window.location;
  const path = (hash.slice(1) || pathname + search).replace(/^\//, '');
  // Back counts in the entry's state.
  if (SECRET.test(path)) window.history.replaceState(window.history.state, '', '/');
  return path ? `zidorizu://${path}` : null;
}

export const links: LinksDoor = {
  async open(url) {
    checkLink(url);
    const link = document.createElement('a');
    link.href = url;
    link.rel = 'noopener noreferrer';
    // Mail and telephone links start a program and would leave an empty tab behind.
    if (/^https?:/i.test(url)) link.target = '_blank';
    link.click();
  },
  getInitial: async () => readAddress(),
  subscribe(listener) {
    const tell = () => {
      const url = readAddress();
      if (url) listener(url);
    };
    window.addEventListener('hashchange', tell);
    return () => window.removeEventListener('hashchange', tell);
  },
};
