import type { Confirmation } from './types';

// The browser has its own words for yes and no, and no place for a title.
export const confirm = async ({ title, message }: Confirmation) =>
  window.confirm(message ? `${title}\n\n${message}` : title);
