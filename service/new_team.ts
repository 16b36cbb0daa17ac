import { blank } from './blank';
import type { Row, Team, World } from './world';

const builtInLabels = [
  ['High Priority', '#d64545'],
  ['Medium Priority', '#e08e1b'],
  ['Low Priority', '#3f8f5b'],
  ['Blocked', '#5f6b7a'],
] as const;

/** The notes that members write to themselves. */
export function addSelfChat(team: Team, member: Row): Row {
  const members = [blank.chat_member(member.id, true)];
  const chat = blank.chat({ type: 'direct', is_self: true, color: member.color, members });
  team.chats.set(chat.id, chat);
  return chat;
}

export function addMember(team: Team, account: Row, given: Record<string, any> = {}): Row {
  const member = blank.member(account, given);
  team.members.set(member.id, member);
  if (!member.pending) addSelfChat(team, member);
  return member;
}

/** A team with its owner, the built-in roles and the built-in labels. */
export function addTeam(
  world: World,
  owner: Row,
  given: Record<string, any>,
  member: Record<string, any> = {},
): Team {
  const team = world.newTeam(blank.team(given));
  const me = addMember(team, owner, { role: 'owner', ...member });
  team.record.owner = me.id;
  for (const name of ['owner', 'manager', 'regular', 'client']) {
    const role = blank.role({ name, default: true });
    team.roles.set(role.id, role);
  }
  for (const [name, color] of builtInLabels) {
    const label = blank.label({ name, color, default: true, created_by: me.id });
    team.labels.set(label.id, label);
  }
  return team;
}
