import type {
  DiscussionRecord,
  DocRecord,
  FileRecord,
  Id,
  MessageRecord,
  MilestoneRecord,
  TaskRecord,
} from '@/store/records';

// Where a hit leads: paths of the web app. What belongs to no project leaves the project's place empty.

type OfProject = { project?: Id | null };

const toPath = ({ project }: OfProject, ...segments: string[]) => ['', project ?? '', ...segments].join('/');

export const getTaskLink = (task: Partial<TaskRecord>, parent?: TaskRecord): string =>
  parent ? toPath(parent, 'task', parent.id, 'subtasks') : toPath(task, 'task', task.id ?? '');

export const getFileLink = ({ id, project }: Pick<FileRecord, 'id' | 'project'>): string =>
  project ? toPath({ project }, 'files/root', id) : `/my/files/file/${id}`;

export const getDocLink = (doc: Pick<DocRecord, 'id' | 'project'>): string =>
  toPath(doc, 'documents', doc.id);

export const getMilestoneLink = (milestone: Pick<MilestoneRecord, 'id' | 'project'>): string =>
  toPath(milestone, 'roadmap', milestone.id);

/** What a message was written about; a reply has the chat of the message that it replies to. */
export interface MessagePlace {
  task?: TaskRecord;
  file?: FileRecord;
  doc?: DocRecord;
  chat?: DiscussionRecord;
}

/** Nothing as long as the place isn't known. */
export function getMessageLink(
  { thread }: Pick<MessageRecord, 'thread'>,
  { task, file, doc, chat }: MessagePlace,
): string | undefined {
  if (task) return getTaskLink(task);
  if (file) return `${getFileLink(file)}/comments`;
  if (doc) return getDocLink(doc);
  if (!chat) return undefined;
  if (!chat.project) return `/chat/${chat.id}`;
  return thread ? toPath(chat, 'discussion/thread', thread) : toPath(chat, 'discussion');
}
