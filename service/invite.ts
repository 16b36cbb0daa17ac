import { everyone } from './access';
import { blank } from './blank';
import type { TeamCall } from './call';
import { newId } from './world';

/** Makes people members of the team, pending until they accept, and mails them. Gives their member ids. */
export function invite(
  { world, team, address }: TeamCall,
  invitees: { email: string; role?: string; name?: string }[],
) {
  return invitees.map(({ email, role = 'regular', name }) => {
    const known = [...team.members.values()].find(
      (member) => member.email.toLowerCase() === email.toLowerCase(),
    );
    if (known) return known.id;
    const account = world.findAccount(email) ?? blank.account({ email, name: name || email.split('@')[0] });
    const isRole = ['owner', 'manager', 'regular', 'client'].includes(role);
    const place = isRole ? { role } : { role: 'custom', role_id: role };
    const member = blank.member(account, { ...place, pending: true, invite_token: newId() });
    world.accounts.set(account.id, account);
    team.members.set(member.id, member);
    const link = `${address}/invite?token=${member.invite_token}`;
    world.mails.push({ to: email, subject: `Join ${team.record.name}`, link });
    world.tell(team, everyone(team), 'user_updated', member);
    return member.id;
  });
}
