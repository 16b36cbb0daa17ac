import type { ViewProps } from 'react-native';

/** Properties that keep screen readers and, in the browser, the keyboard's focus out of what is covered. */
export const offLimits = (isCovered: boolean, isShutOff = isCovered) =>
  (isCovered ? { 'aria-hidden': true, inert: isShutOff } : {}) as Pick<ViewProps, 'aria-hidden'>;
