import type { PermissionsDoor } from './types';

/** A browser asks by itself. */
export const permissions: PermissionsDoor = {
  askForCamera: async () => true,
  askForGallery: async () => true,
  askForStorage: async () => true,
};
