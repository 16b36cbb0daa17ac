import { useContext } from 'react';
import { useTranslation } from 'react-i18next';
import { getListFormatter } from '@/core/utils';
import { LocaleContext } from '@/core/locale';
import type { ActivityKey } from '@/domain/notifications/rules';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { useProject } from '@/domain/projects/hooks';
import { useUser } from '@/domain/users/hooks';
import type { NotificationRecord } from '@/store/records';

import type { AvatarBaseProps } from '@/ui/avatar_base';

const appLogo = require('./app_logo.png');

export interface NotificationProps {
  text?: string;
  /** where it leads within the app; empty when nowhere */
  url: string;
  /** the team in which it leads there */
  teamUrl?: string;
  avatar?: NotificationAvatar;
}

type NotificationAvatar = Pick<
  AvatarBaseProps,
  'imageSource' | 'image' | 'color' | 'secondaryColor' | 'text'
>;

type AvatarField = 'team' | 'project' | 'triggered_by';

interface Presentation {
  /** the text's key in the translations */
  key?: string;
  path?: string;
  avatar?: AvatarField;
}

/** The ids that paths are made of, and what else decides between two texts. */
interface Subject {
  project?: { id: string } | null;
  /** how the project's paths begin: "/" and its id */
  root: string;
  about: Partial<NotificationRecord['association']>;
  hasRole: boolean;
  url?: string;
}

type Present = (subject: Subject) => Presentation | undefined;

/** An id that is missing leaves its place empty. */
const toPath = (...segments: (string | null | undefined)[]) => segments.join('/');

const getTaskPath = ({ root, about: { id, task_id } }: Subject) =>
  task_id ? toPath(root, 'task', task_id, id) : toPath(root, 'task', id);

const getTaskCommentsPath = (subject: Subject) =>
  subject.about.task_id ? getTaskPath(subject) : toPath(getTaskPath(subject), 'comments');

const getDocPath = ({ root, about: { id, parent_doc_id } }: Subject) =>
  toPath(root, 'documents/root', ...(parent_doc_id ? [parent_doc_id, id] : [id, 'head']));

/** For what isn't told of anything outside of projects. */
const inProject =
  (present: Present): Present =>
  (subject) =>
    subject.project ? present(subject) : {};

const task =
  (event: string, getPath: (subject: Subject) => string): Present =>
  (subject) => ({
    key: (subject.about.task_id ? 'subtask' : 'task') + event,
    path: getPath(subject),
  });

const subtask =
  (event: string): Present =>
  ({ root, about }) => ({ key: `subtask${event}`, path: toPath(root, 'task', about.task_id, about.id) });

const taskNews =
  (event: string): Present =>
  ({ root, about }) => ({ key: `task${event}`, path: toPath(root, 'task', about.id), avatar: 'project' });

const docText = (event: string): Present =>
  inProject((subject) => ({
    key: `doc${event}`,
    path: toPath(getDocPath(subject), subject.about.entity_key),
  }));

const file =
  (event: string): Present =>
  ({ project, root, about }) =>
    project
      ? { key: `projectFile${event}`, path: toPath(root, 'files/root/file', about.id, 'comments') }
      : { key: `file${event}`, path: toPath('/my/files/file', about.id, 'comments') };

const message =
  (event: string): Present =>
  ({ project, root, about }) =>
    project
      ? { key: `projectMessage${event}`, path: toPath(root, 'discussion/message', about.message_id) }
      : { key: `directMessage${event}`, path: `#chat=${about.id}` };

const thread =
  (event: string): Present =>
  ({ project, root, about }) =>
    project
      ? { key: `thread${event}`, path: toPath(root, 'discussion/thread', about.id) }
      : { key: `dmThread${event}`, path: about.chat_id ? `#chat=${about.chat_id}` : '' };

const presentations: { [Kind in ActivityKey]?: Present } = {
  'system.alert': ({ url, root, about }) => ({
    path: url ? `/${url}` : about.type === 'Task' ? toPath(root, 'task', about.id) : '',
  }),
  'team.join': ({ hasRole }) => ({ key: hasRole ? 'teamJoinWithRole' : 'teamJoin', avatar: 'team' }),
  'team.leave': () => ({ key: 'teamLeave', avatar: 'team' }),
  'team.invite': () => ({ key: 'teamInvite', avatar: 'team' }),
  'project.join': ({ project, root }) =>
    project ? { key: 'projectJoin', path: root, avatar: 'project' } : undefined,
  'project.invite': ({ project, root }) =>
    project ? { key: 'projectInvite', path: root, avatar: 'project' } : undefined,
  'project.leave': ({ project }) => (project ? { key: 'projectLeave', avatar: 'project' } : undefined),
  'project.archive': inProject(({ root }) => ({
    key: 'projectArchive',
    path: `/settings/project${root}`,
    avatar: 'project',
  })),
  'document.invite': inProject((subject) => ({ key: 'docInvite', path: getDocPath(subject) })),
  'document.tag': docText('Tag'),
  'document.comment': docText('Comment'),
  'file.tag': file('Tag'),
  'file.comment': file('Comment'),
  'task.assign': task('Assign', getTaskPath),
  'task.tag': task('Tag', getTaskCommentsPath),
  'task.comment': inProject(task('Comment', getTaskCommentsPath)),
  'task.complete': inProject(task('Complete', getTaskPath)),
  'task.move': ({ root, about }) => ({ key: 'taskMove', path: toPath(root, 'task', about.id) }),
  'task.archive': () => ({ key: 'taskArchive', avatar: 'project' }),
  'task.alert': taskNews('Alert'),
  'task.overdue': taskNews('Overdue'),
  'task.dependency_unlocked': taskNews('DependencyUnlocked'),
  'subtask.assign': subtask('Assign'),
  'subtask.complete': subtask('Complete'),
  'message.tag': message('Tag'),
  'message.create': message('Create'),
  'message.audio': message('Voice'),
  'message.upload': message('Upload'),
  'message.doc': message('Doc'),
  'thread.tag': thread('Tag'),
  'thread.comment': thread('Comment'),
  'thread.upload': thread('Upload'),
};

/** What a notification says, whose picture it shows and where it leads; nothing for kinds that aren't shown. */
export function useNotificationProps(record?: NotificationRecord | null): NotificationProps | undefined {
  const { t } = useTranslation('notifications');
  const locale = useContext(LocaleContext);
  const permissions = useContext(RolesAndPermissionsContext);
  const storedProject = useProject(record?.project?.id);
  const person = record?.user_in_question ?? record?.triggered_by;
  const member = useUser(person?.id);
  if (!record) return undefined;

  const project = storedProject ?? record.project;
  const { association, team, receiver } = record;
  const kind: ActivityKey = `${record.type}.${record.action}`;
  // Of a role that the team has made, the record knows only that it is one.
  const role =
    person?.role === 'custom'
      ? permissions?.getRoleName(permissions.getRoleId(member))
      : person?.role && (permissions?.getRoleLabel(person.role) || person.role);
  const shown = presentations[kind]?.({
    project,
    root: `/${project?.id ?? ''}`,
    about: association ?? {},
    hasRole: !!role,
    url: record.url,
  });
  if (!shown) return undefined;

  const { key, path = '', avatar = 'triggered_by' } = shown;
  const teamUrl = team?.url;
  const text = record.detailed_message || record.message;
  if (kind === 'system.alert') {
    return { text: markTaskName(text), url: path, teamUrl, avatar: { imageSource: appLogo } };
  }

  const name = asPlainText(association?.name);
  const values = {
    user: asPlainText(joinNames(record, locale?.getLocale().code ?? 'en')),
    team: asPlainText(team?.name),
    role: asPlainText(role),
    project: asPlainText(project?.name) || (record.type === 'message' && name) || 'removed',
    doc: name,
    file: name,
    task: name,
    subtask: name,
    message: text,
    receiver: asPlainText(receiver?.name),
    // Some texts have another form that names no project.
    context: project ? undefined : 'personal',
  };
  return {
    text: key && t(`notifications:activities.${key}.regular`, values),
    url: path,
    teamUrl,
    avatar: getAvatar(record[avatar]),
  };
}

/** The row draws its text as markdown. A name isn't meant as such: "__init__.py" would lose its lines. */
const asPlainText = (name?: string | null) => name?.replace(/[!-/:-@[-`{-~]/g, '\\$&');

const markTaskName = (text = '') =>
  text.replace(/^(Overdue\sTask:\s)(.+)$/, (_, start, name) => `${start}**${asPlainText(name)}**`);

/** Whom it is about, else everyone who caused it. */
function joinNames(record: NotificationRecord, language: string): string {
  const { user_in_question, triggered_by_items, triggered_by, type, action } = record;
  const people = user_in_question ? [user_in_question] : (triggered_by_items ?? [triggered_by]);
  const names = people.flatMap((person) => person?.name || []);
  if (names.length) return getListFormatter(language).format(names);
  return type === 'task' && action === 'alert' ? '' : (triggered_by?.name ?? '');
}

interface Pictured {
  avatar?: string;
  logo?: string;
  color: string;
  secondary_color: string;
  initials: string;
}

function getAvatar(shown?: Pictured): NotificationAvatar | undefined {
  if (!shown) return undefined;
  const { avatar, logo, color, secondary_color, initials } = shown;
  return { image: 'avatar' in shown ? avatar : logo, color, secondaryColor: secondary_color, text: initials };
}
