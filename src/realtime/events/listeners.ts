import type { Listeners } from './hub';

/** All that the app answers of what the service tells. Each type of event has one listener. */
export const socketListeners: readonly Listeners[] = [];
