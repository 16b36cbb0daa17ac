import { Platform } from 'react-native';

/** Marks the present one among buttons; browsers and phones know it under different names. */
export const CURRENT = Platform.OS === 'web' ? { 'aria-current': true } : { 'aria-selected': true };
