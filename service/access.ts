import type { Row, Team } from './world';

// Who sees a record. Its events go to the same people.

export const everyone = (team: Team) => [...team.members.keys()];

export const projectPeople = (team: Team, project: Row): string[] => [
  ...new Set([project.owner, ...project.members, team.record.owner].filter(Boolean)),
];

const projectIdOf = (row: Row): string | null => row.project ?? row.project_id ?? row.projectId ?? null;
const makerOf = (row: Row): string => row.created_by || row.author || row.uploader;

function isHiddenFrom(team: Team, row: Row, member?: Row): boolean {
  if (row.hidden?.includes(member?.role_id ?? member?.role) && makerOf(row) !== member?.id) return true;
  const parent = team.tasks.get(row.task); // what belongs to a task is hidden with it
  return !!parent && isHiddenFrom(team, parent, member);
}

/** The people of the record's project who may see it; of a personal record its maker alone. */
export function peopleOf(team: Team, row: Row): string[] {
  const project = team.projects.get(projectIdOf(row) ?? '');
  const people = project ? projectPeople(team, project) : [makerOf(row)];
  return people.filter((id) => !isHiddenFrom(team, row, team.members.get(id)));
}

/** The same question for long lists: one look at the projects, then one look-up a record. */
export function seenBy(team: Team, me: Row): (row: Row) => boolean {
  const projects = new Set<string>();
  for (const project of team.projects.values()) {
    if (team.record.owner === me.id || project.owner === me.id || project.members.includes(me.id)) {
      projects.add(project.id);
    }
  }
  return (row) => {
    const project = projectIdOf(row);
    return (project ? projects.has(project) : makerOf(row) === me.id) && !isHiddenFrom(team, row, me);
  };
}

export const chatPeople = (team: Team, chat: Row): string[] =>
  chat.project
    ? projectPeople(team, team.projects.get(chat.project)!)
    : chat.members.map(({ id }: Row) => id);

/** Its author is among its members, unless they have left its project. */
export const docPeople = (doc: Row): string[] => doc.members.map(({ id }: Row) => id);

/** A file that came with a message is seen by those who can read that. */
export function filePeople(team: Team, file: Row): string[] {
  const message = team.messages.get(file.message);
  return message ? messagePeople(team, message) : peopleOf(team, file);
}

/** The people who follow the conversation that a message belongs to. */
export function messagePeople(team: Team, message: Row): string[] {
  const people = placePeople(team, message);
  return people.filter((id) => !isHiddenFrom(team, message, team.members.get(id)));
}

function placePeople(team: Team, message: Row): string[] {
  const { chat, thread, task, file, document, annotation_id } = message;
  const first = team.messages.get(thread);
  if (first) return messagePeople(team, first);
  const place = team.chats.get(chat);
  if (place) return chatPeople(team, place);
  const doc = team.docs.get(document);
  if (doc) return docPeople(doc);
  const row = team.tasks.get(task) ?? team.files.get(file ?? team.annotations.get(annotation_id)?.file_id);
  return row ? peopleOf(team, row) : [message.author];
}
