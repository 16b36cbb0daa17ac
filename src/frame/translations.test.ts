import i18n from '@/frame/translations';

it.each([
  ['date:until', { date: 'Friday' }, 'until Friday'],
  ['date:daysCount', { count: 1 }, '1 day'],
  ['user:roles.Team Members', {}, 'Team Members'],
  ['settings:invite.Sent the invitation.', {}, 'Sent the invitation.'],
  ['Log in', {}, 'Log in'],
])('has a text for %s before anything is loaded', (key, values, text) => {
  expect(i18n.t(key, values)).toBe(text);
});
