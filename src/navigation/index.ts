import { host as viewHost } from './host';
import type { NavigationHost } from './types';

export const host: NavigationHost = viewHost;

/** False lets everything come and go at once, without waiting for animations. */
export const setMotion = viewHost.motion.set;

export type * from './types';
