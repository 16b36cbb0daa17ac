import { blank } from '../blank';
import { addMember } from '../new_team';
import type { Team, World } from '../world';

/** What few teams have, and screens forget easily: a role of the team's own, and a milestone without dates. */
export function addRareCases(world: World, team: Team): void {
  const role = [...team.roles.values()].find(({ name }) => name === 'Bookkeeper')!;
  const account = blank.account({ email: 'lea@zidorizu.test', name: 'Lea Brandt', password: 'demo' });
  world.accounts.set(account.id, account);
  const lea = addMember(team, account, { id: 'm_lea_demo', role: 'custom', role_id: role.id });

  const wholesale = team.projects.get('p_wholesale')!;
  wholesale.members.push(lea.id);
  const someday = blank.milestone({
    id: 'ms_someday',
    name: 'A second delivery van',
    project: wholesale.id,
    order: team.milestones.size,
    created_by: wholesale.owner,
  });
  team.milestones.set(someday.id, someday);
}
