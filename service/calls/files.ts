import { docPeople, filePeople, projectPeople } from '../access';
import { blank } from '../blank';
import { done, keepFileAt, page, take, type Calls, type TeamCall, type Upload } from '../call';
import { takeStep } from '../doc_steps';
import { kinds } from '../kinds';
import { notify } from '../notify';
import { takeAway } from '../removal';
import { add, edit, idList, listed, target } from '../resource';
import { demand } from '../rights';
import { show, showOne } from '../show';
import type { Row, Team } from '../world';

// Files

export function keepFile(call: TeamCall, upload: Upload, place: Record<string, any>): Row {
  const url = keepFileAt(call.world, upload.name, upload.type, upload.bytes);
  const thumbnail = upload.type.startsWith('image/') ? url : '';
  const addresses = { url, download: url, original_download: url, thumbnail };
  const file = blank.file({
    name: upload.name,
    size: upload.bytes.length,
    ...addresses,
    uploader: call.me.id,
    ...place,
  });
  call.team.files.set(file.id, file);
  return file;
}

/** What lies in no folder of its project lies in the top one; personal notes and attachments lie in none. */
function folderIn(
  team: Team,
  id: string | null | undefined,
  project: string | null,
  kind: 'doc' | 'file',
): string | null {
  if (id && id !== 'root') return id;
  return (project && team.projects.get(project)?.[`${kind}_root_folder`]) || null;
}

function targetOf(call: TeamCall, given: Record<string, any>): Record<string, any> {
  const { project_id, task_id, doc_id, folder_id } = given;
  const task = task_id ? target(call, kinds.tasks, task_id) : null;
  const doc = doc_id ? target(call, kinds.docs, doc_id) : null;
  const own = project_id ? target(call, kinds.projects, project_id).id : null;
  const project = task?.project ?? doc?.project ?? own;
  return {
    project,
    folder: task || doc ? null : folderIn(call.team, folder_id, project, 'file'),
    ...(task ? { task: task.id } : {}),
    ...(doc ? { document: doc.id } : {}),
  };
}

function tellAdded(call: TeamCall, file: Row): void {
  const people = filePeople(call.team, file);
  const whole = showOne(call.team, 'files', file);
  call.world.tell(call.team, people, 'file_added', whole);
  call.world.tell(call.team, people, 'file_processed', whole);
}

function listFiles(call: TeamCall) {
  const { task_id, folder_id, user_id, type } = call.query;
  const rows = listed(call, kinds.files).filter(
    (file) =>
      (!task_id || file.task === task_id) &&
      (!folder_id || file.folder === folder_id) &&
      (!user_id || file.uploader === user_id) &&
      (!type || !!file[type]),
  );
  rows.sort((a, b) => b.created_at.localeCompare(a.created_at));
  return page(call, 'files', show(call.team, 'files', rows), 15);
}

// Docs

function createDoc(call: TeamCall, isPersonal: boolean) {
  const { team, me, body } = call;
  const given = take(body, kinds.docs.fields);
  const project = isPersonal ? null : target(call, kinds.projects, given.project);
  const people = project && !body.private ? projectPeople(team, project) : [me.id];
  const template = team.templates.get(body.template_id);
  const parent = given.parent_doc_id ? target(call, kinds.docs, given.parent_doc_id) : null;
  if (parent) parent.multipage = true;
  const doc = add(call, kinds.docs, {
    ...given,
    name: given.name || 'Untitled',
    content: given.content || template?.json?.content || '<p></p>',
    project: project?.id ?? null,
    folder: parent ? null : folderIn(team, given.folder, project?.id ?? null, 'doc'),
    ...(isPersonal ? { access_type: 'personal' } : {}),
    author: me.id,
    members: people.map((id) => ({ id, permission: 'edit' })),
  });
  return { ...showOne(team, 'docs', doc), doc_id: doc.id };
}

const ofPage = (call: TeamCall, rows: Row[]) => page(call, 'items', show(call.team, 'docs', rows));

function docOf(call: TeamCall): Row {
  const { id } = call.params;
  const byToken = [...call.team.docs.values()].find((doc) => doc.public_token === id);
  return byToken ?? target(call, kinds.docs);
}

/** The lists tell when the member was there last, and who has changed the doc. */
export function noteVisit(me: Row, doc: Row, times: { last_seen?: number; last_edited?: number }) {
  doc.members = doc.members.map((member: Row) => (member.id === me.id ? { ...member, ...times } : member));
}

const takenSteps = new Set<string>();

const shareDoc = (call: TeamCall) => {
  const doc = target(call, kinds.docs);
  const given = call.body.members as { id: string; permission?: string }[];
  const before = docPeople(doc);
  const others = doc.members.filter(({ id }: Row) => !given.some((one) => one.id === id));
  const added = given.map(({ id, permission = 'edit' }) => ({ id, permission }));
  edit(call, kinds.docs, doc, { members: [...others, ...added] });
  const about = { id: doc.id, type: 'Message' as const, name: doc.name };
  const newcomers = added.map(({ id }) => id).filter((id) => !before.includes(id));
  notify(call, newcomers, { type: 'document', action: 'invite', about, project: doc.project });
  return done;
};

export const fileCalls: Calls<TeamCall> = {
  'GET files': listFiles,
  'POST files': (call) => {
    const place = { ...targetOf(call, call.query), folder_stack: call.body.folder_stack ?? [] };
    const files = call.uploads.map((upload) => keepFile(call, upload, place));
    for (const file of files) tellAdded(call, file);
    return { files: show(call.team, 'files', files) };
  },
  'DELETE files': (call) => {
    const files = (call.body.file_ids as string[]).map((id) => target(call, kinds.files, id));
    for (const file of files) demand(call, 'removeFile', file.uploader);
    const people = [...new Set(files.flatMap((file) => filePeople(call.team, file)))];
    takeAway(call, 'files', files);
    call.world.tell(call.team, people, 'files_removed', { file_ids: call.body.file_ids });
    return done;
  },
  'POST files/archive_download': () => done,
  'POST files/import': (call) => {
    for (const { name, url, size = 0 } of call.body.files) {
      const addresses = { url, download: url, original_download: url };
      const file = blank.file({
        name,
        size,
        ...addresses,
        uploader: call.me.id,
        ...targetOf(call, call.body),
      });
      call.team.files.set(file.id, file);
      tellAdded(call, file);
    }
    return done;
  },
  'PUT files/{id}': (call) => {
    const { folder, ...given } = take(call.body, kinds.files.fields) as Row;
    const stored = target(call, kinds.files);
    const place = folder === undefined ? {} : { folder: folderIn(call.team, folder, stored.project, 'file') };
    const file = edit(call, kinds.files, stored, { ...given, ...place });
    return { data: showOne(call.team, 'files', file) };
  },
  'DELETE files/{id}': (call) => {
    const file = target(call, kinds.files);
    takeAway(call, 'files', [file]);
    call.world.tell(call.team, filePeople(call.team, file), 'file_removed', { file_id: file.id });
    return done;
  },
  'POST files/{id}/copy': (call) => {
    const {
      id: _id,
      task: _task,
      message: _message,
      document: _document,
      ...rest
    } = target(call, kinds.files);
    const copy = blank.file({ ...rest, ...targetOf(call, call.body), uploader: call.me.id });
    call.team.files.set(copy.id, copy);
    tellAdded(call, copy);
    return done;
  },
  ...idList('files/{id}/labels', kinds.files, 'labels'),

  'GET folders': (call) => {
    const { folder_id, type } = call.query;
    const rows = listed(call, kinds.folders).filter(
      (folder) =>
        folder.parent_folder === folderIn(call.team, folder_id, folder.project_id, folder.type) &&
        (!type || folder.type === type),
    );
    return page(call, 'items', rows);
  },
  'POST folders': (call) => {
    const given = take(call.body, kinds.folders.fields);
    const parent = folderIn(call.team, given.parent_folder, given.project_id, given.type);
    return add(call, kinds.folders, { ...given, parent_folder: parent });
  },

  'GET docs': (call) => {
    const { folder_id, parent_doc_id } = call.query;
    const rows = listed(call, kinds.docs).filter(
      (doc) =>
        doc.project &&
        doc.parent_doc_id === (parent_doc_id ?? null) &&
        (!folder_id || parent_doc_id || doc.folder === folder_id),
    );
    return ofPage(call, rows);
  },
  'POST docs': (call) => createDoc(call, false),
  'GET docs/personal': (call) => {
    const rows = listed(call, kinds.docs).filter((doc) => !doc.project);
    return ofPage(
      call,
      rows.filter((doc) => doc.parent_doc_id === (call.query.parent_doc_id ?? null)),
    );
  },
  'POST docs/personal': (call) => createDoc(call, true),
  'GET docs/{id}': (call) => {
    const doc = docOf(call);
    const items = [...call.team.messages.values()].filter(
      ({ document, is_deleted }) => document === doc.id && !is_deleted,
    );
    return { ...doc, project: doc.project && { id: doc.project }, comments: { items } };
  },
  'PUT docs/{id}': (call) => {
    const doc = target(call, kinds.docs);
    const { archived } = call.body;
    const given = take(call.body, 'name content folder_id:folder folder_stack multipage order access_type');
    if (given.folder !== undefined) given.folder = folderIn(call.team, given.folder, doc.project, 'doc');
    // Whoever writes in it meanwhile goes on from there.
    if (given.content !== undefined) takeStep(doc, { content: given.content as string });
    edit(call, kinds.docs, doc, given);
    if (archived !== undefined && archived !== doc.archived) {
      doc.archived = archived;
      const event = archived ? 'document_archived' : 'document_unarchived';
      call.world.tell(call.team, docPeople(doc), event, { id: doc.id });
    }
    return done;
  },
  'POST docs/{id}/change': (call) => {
    const doc = target(call, kinds.docs);
    const permission = doc.members.find(({ id }: Row) => id === call.me.id)?.permission ?? 'edit';
    if (permission !== 'edit') return { success: false };
    const { changes, changes_id } = call.body;
    // A step whose answer got lost comes again.
    if (takenSteps.has(changes_id)) return { success: true };
    takenSteps.add(changes_id);
    const step = takeStep(doc, changes);
    doc.content = step.content;
    noteVisit(call.me, doc, { last_edited: Date.now() });
    call.world.tellNow(call.team, [doc.id], 'doc_change', { id: doc.id, changes: step, changes_id });
    return { success: true };
  },
  ...idList('docs/{id}/labels', kinds.docs, 'labels'),
  'PUT docs/{id}/members': shareDoc,
  'DELETE docs/{id}/members': (call) => {
    const doc = target(call, kinds.docs);
    const ids: string[] = call.body.members;
    edit(call, kinds.docs, doc, { members: doc.members.filter(({ id }: Row) => !ids.includes(id)) });
    return done;
  },
  'PUT docs/{id}/move_to_project': (call) => {
    const project = target(call, kinds.projects, call.body.project_id);
    const members = projectPeople(call.team, project).map((id) => ({ id, permission: 'edit' }));
    const place = {
      folder: folderIn(call.team, call.body.folder_id, project.id, 'doc'),
      folder_stack: call.body.folder_stack ?? [],
    };
    edit(call, kinds.docs, target(call, kinds.docs), { project: project.id, members, ...place });
    return done;
  },
  'GET docs/{id}/share_url': (call) => ({
    url: `${call.address}/doc-share?token=${target(call, kinds.docs).public_token}`,
  }),
};
