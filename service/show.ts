import { chatPeople } from './access';
import { blank } from './blank';
import type { Row, TableName, Team } from './world';

// Some fields are counted from other records. They are worked out when a record is shown, so no call has to
// keep them right. A list costs one pass over those other records, not one for each entry.

function groupBy(rows: Iterable<Row>, field: string): Map<string, Row[]> {
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const key = row[field];
    if (!key) continue;
    const group = groups.get(key);
    if (group) group.push(row);
    else groups.set(key, [row]);
  }
  return groups;
}

const sum = (rows: Row[], value: (row: Row) => number) => rows.reduce((total, row) => total + value(row), 0);
const byOrder = (a: Row, b: Row) => a.order - b.order;
const newestFirst = (a: Row, b: Row) => b.created_at.localeCompare(a.created_at);
/** What the service itself writes under a task is no comment. */
const commentsBy = (team: Team, field: string) =>
  groupBy(
    [...team.messages.values()].filter(({ is_deleted, subtype }) => !is_deleted && !subtype),
    field,
  );

const duration = (entry: Row) => Date.parse(entry.end ?? new Date().toISOString()) - Date.parse(entry.start);

function showTasks(team: Team, tasks: Row[]): Row[] {
  const comments = commentsBy(team, 'task');
  const subtasks = groupBy(team.tasks.values(), 'task');
  const files = groupBy(team.files.values(), 'task');
  const checklists = groupBy(team.checklists.values(), 'task_id');
  const entries = groupBy(team.time.values(), 'task');
  const rules = groupBy(team.rules.values(), 'source_task');
  return tasks.map((task) => {
    const below = subtasks.get(task.id) ?? [];
    return {
      ...task,
      comments: comments.get(task.id)?.length ?? 0,
      total_subtasks: below.length,
      completed_subtasks: below.filter(({ completed }) => completed).length,
      attachments: show(team, 'files', (files.get(task.id) ?? []).sort(newestFirst)),
      checklists: (checklists.get(task.id) ?? []).sort(byOrder).map(({ id }) => id),
      tracked_time: sum(entries.get(task.id) ?? [], duration),
      rule: rules.get(task.id)?.[0]?.id ?? null,
      project_archived: team.projects.get(task.project)?.archived ?? false,
    };
  });
}

function showMilestones(team: Team, milestones: Row[]): Row[] {
  const tasks = groupBy(team.tasks.values(), 'milestone');
  const rules = groupBy(team.rules.values(), 'source_milestone');
  const now = new Date().toISOString();
  return milestones.map((milestone) => {
    const own = (tasks.get(milestone.id) ?? []).filter(({ archived }) => !archived);
    return {
      ...milestone,
      rule: rules.get(milestone.id)?.[0]?.id ?? null,
      statistic: {
        total: own.length,
        completed: own.filter(({ completed }) => completed).length,
        overdue: own.filter(({ completed, due_date }) => !completed && due_date && due_date < now).length,
      },
    };
  });
}

function showProjects(team: Team, projects: Row[], me?: Row): Row[] {
  const tasks = groupBy(team.tasks.values(), 'project');
  return projects.map((project) => {
    const own = (tasks.get(project.id) ?? []).filter(({ archived }) => !archived);
    const finished = own.filter(({ completed }) => completed);
    const planned = own.filter(({ milestone }) => milestone);
    const chat = team.chats.get(project.general_discussion);
    return {
      ...project,
      progress: planned.length ? planned.filter(({ completed }) => completed).length / planned.length : 0,
      total_story_points: sum(own, ({ story_points }) => story_points ?? 0),
      completed_story_points: sum(finished, ({ story_points }) => story_points ?? 0),
      general_discussion_muted: chat?.muted?.includes(me?.id) ?? false,
      pinned_message: chat?.pinned_message ?? null,
      pinned_by: chat?.pinned_by ?? null,
      zoom_join_url: chat?.zoom_join_url ?? null,
      webex_join_url: chat?.webex_join_url ?? null,
    };
  });
}

/** A project's chat has no list of members of its own: it follows the project. */
function showChats(team: Team, chats: Row[]): Row[] {
  return chats.map(({ muted = [], ...chat }) => {
    const owner = team.projects.get(chat.project)?.owner;
    const members = chat.project
      ? chatPeople(team, chat as Row).map((id) => blank.chat_member(id, id === owner))
      : chat.members;
    return {
      ...chat,
      members: members.map((member: Row) => ({ ...member, is_muted: muted.includes(member.id) })),
    } as unknown as Row;
  });
}

function showMessages(team: Team, messages: Row[]): Row[] {
  const replies = commentsBy(team, 'thread');
  return messages.map((message) => {
    const own = replies.get(message.id) ?? [];
    return { ...message, replies: own.length, repliers: [...new Set(own.map(({ author }) => author))] };
  });
}

const withComments = (field: string) => (team: Team, rows: Row[]) => {
  const comments = commentsBy(team, field);
  return rows.map((row) => ({ ...row, comments: comments.get(row.id)?.length ?? 0 }));
};

export const showTeam = (team: Team): Row => ({
  ...team.record,
  members: [...team.members.keys()].filter((id) => id !== team.record.owner), // the invited ones too
});

const shows: Partial<Record<TableName, (team: Team, rows: Row[], me?: Row) => Row[]>> = {
  tasks: showTasks,
  milestones: showMilestones,
  projects: showProjects,
  chats: showChats,
  messages: showMessages,
  docs: withComments('document'),
  files: withComments('file'),
};

/** Records as they go out. `me` matters only to fields that differ from member to member. */
export const show = (team: Team, table: TableName, rows: Row[], me?: Row): Row[] =>
  rows.length ? (shows[table]?.(team, rows, me) ?? rows) : rows;

export const showOne = (team: Team, table: TableName, row: Row, me?: Row): Row =>
  show(team, table, [row], me)[0]!;
