import { dropFileAt, type TeamCall } from './call';
import type { Row, TableName } from './world';

// The app does most of this by itself when it hears of a removed record. It must not come back with the next start.

type Names = Partial<Record<TableName, (readonly [table: TableName, field: string])[]>>;

/** What belongs to a record and goes with it, by the field that names the record. Tracked time stays. */
const parts: Names = {
  projects: [
    ['tasks', 'project'],
    ['task_groups', 'project'],
    ['milestones', 'project'],
    ['chats', 'project'],
    ['files', 'project'],
    ['docs', 'project'],
    ['folders', 'project_id'],
    ['embeds', 'project_id'],
    ['rules', 'project'],
    ['tasks_layouts', 'project_id'],
    ['favorites', 'project_id'],
    ['notifications', 'project'],
  ],
  tasks: [
    ['checklists', 'task_id'],
    ['rules', 'source_task'],
    ['files', 'task'],
    ['messages', 'task'],
  ],
  milestones: [['rules', 'source_milestone']],
  chats: [['messages', 'chat']],
  messages: [
    ['messages', 'thread'],
    ['files', 'message'],
  ],
  folders: [
    ['folders', 'parent_folder'],
    ['files', 'folder'],
    ['docs', 'folder'],
    ['favorites', 'resource_id'],
  ],
  docs: [
    ['docs', 'parent_doc_id'],
    ['files', 'document'],
    ['messages', 'document'],
    ['favorites', 'resource_id'],
  ],
  files: [
    ['annotations', 'file_id'],
    ['messages', 'file'],
    ['favorites', 'resource_id'],
  ],
  embeds: [['favorites', 'resource_id']],
  favorite_folders: [['favorites', 'folder_id']],
};

/** What goes on without the record that it names. */
const mentions: Names = {
  docs: [['tasks', 'documents']],
  milestones: [
    ['tasks', 'milestone'],
    ['task_groups', 'milestone'],
    ['milestones', 'dependency'],
  ],
  tasks: [
    ['tasks', 'dependency'],
    ['tasks', 'linked_tasks'],
  ],
};

/** Takes records out with all that is theirs, also where others name them. Tells nobody. */
export function takeAway(call: Pick<TeamCall, 'team' | 'world'>, table: TableName, rows: Row[]): void {
  if (rows.length === 0) return;
  const { team } = call;
  const ids = new Set(rows.map(({ id }) => id));
  for (const id of ids) team[table].delete(id);
  if (table === 'files') forgetFiles(call, rows);

  for (const [part, field] of parts[table] ?? []) {
    const isTheirs = (row: Row) => ids.has(row[field]?.id ?? row[field]);
    takeAway(call, part, [...team[part].values()].filter(isTheirs));
  }
  for (const [other, field] of mentions[table] ?? []) {
    for (const row of team[other].values()) {
      if (Array.isArray(row[field])) row[field] = row[field].filter((id) => !ids.has(id));
      else if (ids.has(row[field])) row[field] = null;
    }
  }
}

/** Messages keep a file's name but no address, and that leads nowhere any more, unless a copy of the file needs it. */
function forgetFiles({ team, world }: Pick<TeamCall, 'team' | 'world'>, files: Row[]): void {
  const ids = new Set(files.map(({ id }) => id));
  const gone = { thumbnail: '', uri: '', url: '', download: '' };
  for (const { attachments } of team.messages.values())
    for (const attachment of attachments) if (ids.has(attachment.id)) Object.assign(attachment, gone);
  const needed = new Set([...team.files.values()].map(({ url }) => url));
  for (const { url } of files) if (!needed.has(url)) dropFileAt(world, url);
}
