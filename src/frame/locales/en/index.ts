import chat from './chat.json';
import common from './common.json';
import date from './date.json';
import errors from './errors.json';
import favorite from './favorite.json';
import milestone from './milestone.json';
import notifications from './notifications.json';
import onboarding from './onboarding.json';
import recurring from './recurring.json';
import task from './task.json';
import template from './template.json';
import user from './user.json';

/**
 * The English texts by namespace. Most keys end in their own English text and need none; here are those with values
 * to fill in, or with a name in place of the text.
 */
export const texts: Record<string, object> = {
  chat,
  common,
  date,
  errors,
  favorite,
  milestone,
  notifications,
  onboarding,
  recurring,
  task,
  template,
  user,
};
