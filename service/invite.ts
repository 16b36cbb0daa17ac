import { everyone } from './access';
import { blank } from './blank';
import type { TeamCall } from './call';
import { newId, type Row } from './world';

interface Invitee {
  email: string;
  role?: string;
  name?: string;
}

/** Makes people members of the team, pending until they accept, and mails them. Gives their member ids. */
export function invite(call: TeamCall, invitees: Invitee[]): string[] {
  return invitees.map((invitee) => {
    const email = invitee.email.toLowerCase();
    const known = [...call.team.members.values()].find((member) => member.email.toLowerCase() === email);
    const member = known ?? addPending(call, invitee);
    call.world.tell(call.team, everyone(call.team), 'user_updated', member);
    return member.id;
  });
}

function addPending({ world, team, address }: TeamCall, { email, role = 'regular', name }: Invitee): Row {
  const account = world.findAccount(email) ?? blank.account({ email, name: name || email.split('@')[0] });
  world.accounts.set(account.id, account);
  const isBuiltIn = ['owner', 'manager', 'regular', 'client'].includes(role);
  const place = isBuiltIn ? { role } : { role: 'custom', role_id: role };
  const member = blank.member(account, { ...place, pending: true, invite_token: newId() });
  team.members.set(member.id, member);
  mailInvitation({ world, team, address }, member);
  return member;
}

export function mailInvitation(
  { world, team, address }: Pick<TeamCall, 'world' | 'team' | 'address'>,
  member: Row,
) {
  const link = `${address}/auth/invite?token=${member.invite_token}`;
  world.mail({ to: member.email, subject: `Join ${team.record.name}`, link });
}
