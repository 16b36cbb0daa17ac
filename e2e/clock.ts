import { clockShift, moveClock } from '../scripts/test_clock';

// The demo team is as old for a test at night as for one in the morning.
process.env.TZ = 'UTC';
moveClock(clockShift);

/** The same clock, for a page or an app. tsx wraps named functions in a helper that they lack. */
export const clockScript = `var __name = (wrapped) => wrapped; (${moveClock})(${clockShift})`;
