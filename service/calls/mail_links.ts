import { browserPage, escapeHtml, linksToApp } from '../browser_page';
import type { Call, Calls, Page } from '../call';
import { Refusal } from '../world';
import { invitedBy, openCalls } from './session';

const NAME = '<label>Full name<input name="name" autocomplete="name" required></label>';
const PASSWORD =
  '<label>New password<input name="password" type="password" autocomplete="new-password" minlength="8" required>' +
  '</label>';

/** A form that sends what it is given along with what is filled in. */
function form(title: string, given: Record<string, unknown>, fields: string, button: string): Page {
  const hidden = Object.entries(given).map(
    ([name, value]) => `<input type="hidden" name="${name}" value="${escapeHtml(value)}">`,
  );
  return browserPage(
    title,
    `<form method="post">${hidden.join('')}${fields}<button>${button}</button></form>`,
  );
}

const getApp = ({ world, address }: Call) => world.appAddress ?? address;

/** A mail may be opened again when its link has done its work. */
const orExpired = (show: (call: Call) => Page) => (call: Call) => {
  try {
    return show(call);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return browserPage(error.message, `<a href="${getApp(call)}">Go to the app</a>`);
  }
};

/** The pages behind the links of mails, which the app itself doesn't have. */
export const mailLinkCalls: Calls<Call> = {
  'GET auth/invite': orExpired(({ world, query: { token } }) => {
    const { team, member } = invitedBy(world, token);
    const isNew = !world.accounts.get(member.user_id)!.password;
    return form(`Join ${team.record.name}`, { token }, isNew ? NAME + PASSWORD : '', 'Join');
  }),
  'POST auth/invite': orExpired((call) => {
    const { world, body } = call;
    const { team, member } = invitedBy(world, body.token);
    const account = world.accounts.get(member.user_id)!;
    const isNew = !account.password;
    openCalls['POST auth/invite/accept']!(isNew ? call : { ...call, body: { token: body.token } });
    // Somebody else may have opened the mail: whoever has a password signs in with it.
    const link = isNew
      ? linksToApp(getApp(call), world.accountToken(account))
      : `<a href="${getApp(call)}">Go to the app</a>`;
    return browserPage(`Welcome to ${team.record.name}`, link);
  }),
  'GET auth/reset': orExpired(({ query: { email, token } }) =>
    form('Choose a new password', { email, token }, PASSWORD, 'Save'),
  ),
  'POST auth/reset': orExpired((call) => {
    openCalls['POST auth/password/reset']!(call);
    return browserPage('Your password is changed', `<a href="${getApp(call)}">Log in</a>`);
  }),
};
