import type { KeyValueStorage } from './types';

export const storage: KeyValueStorage = {
  getItem: async (key) => localStorage.getItem(key),
  setItem: async (key, value) => localStorage.setItem(key, value),
  removeItem: async (key) => localStorage.removeItem(key),
};

/** A browser has no protected store for a page, so tokens lie beside the other values. */
export const secureStorage = storage;
