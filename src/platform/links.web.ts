import { checkLink } from './safe_link';
import type { LinksDoor } from './types';

/** Paths that hold the account's token. */
const SECRET = /^(login-token\/|signup\/team)/;

/**
 * What stands behind "#" is a link that still has to be followed. Reading takes it out of the address: Back, and what
 * opens later, may come past the same entry again.
 */
function takeHash(): string {
  const { hash, pathname, search } = window.location;
  // Back counts in the entry's state.
  if (hash) window.history.replaceState(window.history.state, '', pathname + search);
  return hash.slice(1);
}

/** The page's path. A token doesn't stay in the address, for whoever looks at the screen or copies it. */
function readPath(): string {
  const { pathname, search } = window.location;
  const path = (pathname + search).slice(1);
  if (SECRET.test(path)) window.history.replaceState(window.history.state, '', '/');
  return path;
}

const toLink = (path: string) => (path ? `zidorizu://${path.replace(/^\//, '')}` : null);

/** A link that came while nobody listened. */
let waiting = '';
let follow = (path: string): void => {
  waiting = path;
};

// Not only while somebody listens: the entry of the link is left as soon as the screen is drawn.
window.addEventListener('popstate', () => {
  const path = takeHash();
  if (path) follow(path);
});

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
  getInitial: async () => toLink(takeHash() || readPath()),
  subscribe(listener) {
    const keep = follow;
    follow = (path) => listener(toLink(path)!);
    if (waiting) follow(waiting);
    waiting = '';
    return () => {
      follow = keep;
    };
  },
};
