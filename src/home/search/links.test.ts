import { getDocLink, getFileLink, getMessageLink, getTaskLink, type MessagePlace } from './links';

const inProject: any = { id: 'x', project: 'p' };
const outside: any = { id: 'x', project: null };

it.each<[what: string, link: string | undefined, expected: string | undefined]>([
  ['a task', getTaskLink(inProject), '/p/task/x'],
  ['a to-do', getTaskLink(outside), '//task/x'],
  ['a subtask', getTaskLink(outside, { id: 'parent', project: 'p' } as any), '/p/task/parent/subtasks'],
  ['a file', getFileLink(inProject), '/p/files/root/x'],
  ['a file of the user', getFileLink(outside), '/my/files/file/x'],
  ['a personal note', getDocLink(outside), '//documents/x'],
])('%s', (_what, link, expected) => expect(link).toBe(expected));

it.each<[what: string, thread: string | undefined, place: MessagePlace, expected: string | undefined]>([
  ['a comment on a task', undefined, { task: inProject }, '/p/task/x'],
  ['a comment on a file', undefined, { file: inProject }, '/p/files/root/x/comments'],
  ['a comment on a doc', undefined, { doc: inProject }, '/p/documents/x'],
  ['a message in a project', undefined, { chat: inProject }, '/p/discussion'],
  ['a direct message', undefined, { chat: outside }, '/chat/x'],
  ['a reply in a project', 'first', { chat: inProject }, '/p/discussion/thread/first'],
  ['a reply in a direct chat', 'first', { chat: outside }, '/chat/x'],
  ['a message whose place is not known yet', undefined, {}, undefined],
])('%s', (_what, thread, place, expected) => expect(getMessageLink({ thread }, place)).toBe(expected));
