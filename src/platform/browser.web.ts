import { links } from './links';
import type { BrowserDoor } from './types';

export const browser: BrowserDoor = { open: links.open };
