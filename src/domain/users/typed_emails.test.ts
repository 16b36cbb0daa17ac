import { findTypedEmail, makeEmailInvitee } from './typed_emails';

const ana = { id: 'ana', email: 'Ana@tidewater.test', name: 'Ana' };

it('gives one entry for an address, however it is written, and the member who has it already', () => {
  const typed = findTypedEmail('new@tidewater.test ', 'client', [ana]);
  expect(typed).toMatchObject({ type: 'email', email: 'new@tidewater.test', role: 'client', initials: 'n' });
  expect(makeEmailInvitee('New@Tidewater.test', 'regular').id).toBe(typed!.id);
  expect(findTypedEmail('other@tidewater.test', 'client')!.id).not.toBe(typed!.id);
  expect(findTypedEmail('ana@tidewater.test', 'client', [ana])).toBe(ana);
  expect(findTypedEmail('ana@tidewater', 'client', [ana])).toBeUndefined();
});
