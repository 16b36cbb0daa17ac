import type { AppleAccountDoor } from './types';

/** Browsers have no such account. */
export const appleAccount: AppleAccountDoor = { isAvailable: () => false, signIn: async () => null };
