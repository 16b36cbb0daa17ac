import type { PermissionsDoor } from './types';

/** A browser asks by itself. */
export const permissions: PermissionsDoor = {
  askForCamera: async () => true,
  askForStorage: async () => true,
};
