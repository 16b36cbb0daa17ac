import type { ShareIntakeDoor } from './types';

/** Nothing can be shared into a page. */
export const shareIntake: ShareIntakeDoor = { take: async () => [] };
