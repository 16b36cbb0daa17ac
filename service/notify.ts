import { chatPeople, everyone, messagePeople, peopleOf, seenBy } from './access';
import type { TeamCall } from './call';
import { isoNow, newId, type Row, type Team, type World } from './world';

const cardOf = ({ id, name, email, role, color, secondary_color, initials, avatar }: Row) => ({
  id,
  name,
  email,
  role,
  color,
  secondary_color,
  initials,
  ...(avatar ? { avatar } : {}),
});

const badgeOf = ({ id, name, color, secondary_color, initials, logo }: Row) => ({
  id,
  name,
  color,
  secondary_color,
  initials,
  ...(logo ? { logo } : {}),
});

interface Occasion {
  type: string;
  action: string;
  by: Row;
  /** The record that it is about. */
  about: { id: string; type: 'Chat' | 'Message' | 'Task'; name: string; [place: string]: unknown };
  project?: string | null;
  text?: string;
}

export function notificationFor(
  team: Team,
  receiver: Row,
  { type, action, by, about, ...rest }: Occasion,
): Row {
  const project = team.projects.get(rest.project ?? '');
  return {
    id: newId(),
    created_at: isoNow(),
    type,
    action,
    is_read: false,
    title: about.name,
    message: rest.text ?? about.name,
    detailed_message: rest.text ?? '',
    triggered_by: cardOf(by),
    ...(type === 'project' && action === 'invite' ? { user_in_question: cardOf(receiver) } : {}),
    association: about,
    ...(project ? { project: badgeOf(project) } : {}),
    receiver: { id: receiver.id, name: receiver.name, email: receiver.email },
    team: { ...badgeOf(team.record), url: team.record.url },
  };
}

const aboutWhich = (team: Team, about?: { id: string; task_id?: unknown }) =>
  team.tasks.get(String(about?.id)) ?? team.tasks.get(String(about?.task_id));

/** None about a task that the member may not see any more, or from a project or chat that they have no more. */
export function notificationsOf(team: Team, member: Row): Row[] {
  const isSeen = seenBy(team, member);
  const isInChat = (chat?: Row) => !!chat && chatPeople(team, chat).includes(member.id);
  return [...team.notifications.values()].filter(({ receiver, association, project }) => {
    if (receiver.id !== member.id) return false;
    const place = aboutWhich(team, association) ?? (project && { id: '', project: project.id });
    const { chat_id } = association;
    return (!place || isSeen(place)) && (!chat_id || isInChat(team.chats.get(chat_id)));
  });
}

export const unreadOf = (team: Team, member: Row) =>
  notificationsOf(team, member).filter(({ is_read }) => !is_read).length;

export function tellUnread(world: World, team: Team, member: Row): void {
  const payload = { team_id: team.id, count: unreadOf(team, member) };
  world.tellAccounts([member.user_id], 'notifications_count_updated', payload);
}

/** A task as the notifications about it name it. */
export const nameTask = ({ id, name, task }: Row): Occasion['about'] => ({
  id,
  type: 'Task',
  name,
  ...(task ? { task_id: task } : {}),
});

function notifyOne(world: World, team: Team, receiver: Row, occasion: Occasion): void {
  const notification = notificationFor(team, receiver, occasion);
  team.notifications.set(notification.id, notification);
  world.tellAccounts([receiver.user_id], 'new_notification', notification);
  tellUnread(world, team, receiver);
}

/** Notifies the given members, except who did it, and those who may not see the task. */
export function notify(
  { world, team, me }: TeamCall,
  members: string[],
  occasion: Omit<Occasion, 'by'>,
): void {
  const task = aboutWhich(team, occasion.about);
  const people = task && peopleOf(team, task);
  for (const id of new Set(members)) {
    const receiver = team.members.get(id);
    if (!receiver || id === me.id || (people && !people.includes(id))) continue;
    notifyOne(world, team, receiver, { ...occasion, by: me });
  }
}

/** Reminds whoever works on a task, or has noted it for themselves. Nobody else has done it. */
export function remind(world: World, team: Team, task: Row, action: 'alert' | 'overdue'): void {
  const about = nameTask(task);
  for (const id of peopleOf(team, task)) {
    const by = team.members.get(id);
    if (!by || (task.project && !task.assignees.includes(id))) continue;
    notifyOne(world, team, by, { type: 'task', action, by, about, project: task.project });
  }
}

/** The members that a text mentions: by name, by a tag for people, or all who follow the conversation. */
export function mentionedIn(team: Team, message: Row): string[] {
  const people = messagePeople(team, message);
  const wanted = new Set<string>();
  for (const [, sign, id] of String(message.text).matchAll(/<([@~])(\w+)>/g)) {
    if (sign === '@' && ['everyone', 'here', 'subscribers'].includes(id!))
      people.forEach((one) => wanted.add(one));
    else if (sign === '@') wanted.add(id!);
    else
      everyone(team)
        .filter((one) => team.members.get(one)!.labels.includes(id))
        .forEach((one) => wanted.add(one));
  }
  return people.filter((id) => wanted.has(id));
}
