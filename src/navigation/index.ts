import { host as viewHost } from './host';
import type { NavigationHost } from './types';

export const host: NavigationHost = viewHost;
export type * from './types';
