import common from './common.json';
import date from './date.json';
import errors from './errors.json';
import notifications from './notifications.json';
import onboarding from './onboarding.json';
import task from './task.json';
import user from './user.json';

/**
 * The English texts by namespace. Most keys are their own English text and need none; here are those with a point,
 * with values to fill in, or with a name in place of the text.
 */
export const texts: Record<string, object> = { common, date, errors, notifications, onboarding, task, user };
