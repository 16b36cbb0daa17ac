import { everyone, peopleOf, projectPeople, seenBy } from '../access';
import { blank, initialsOf, moduleNames } from '../blank';
import { done, page, pictureIn, take, type Calls, type TeamCall } from '../call';
import { invite } from '../invite';
import { kinds } from '../kinds';
import { notify, tellUnread } from '../notify';
import { takeAway } from '../removal';
import { add, edit, fieldValues, hiding, idList, remove, target } from '../resource';
import { show, showOne } from '../show';
import { find, newId, Refusal, type Row, type Team } from '../world';
import { addTask, archiveTasks, copyTask, editTask, tellRoadmap } from './tasks';

const kind = kinds.projects;

function freeNiceId(team: Team, name: string): string {
  const start = (name.replace(/[^a-z0-9]/gi, '') || 'P').slice(0, 3).toUpperCase();
  const taken = new Set([...team.projects.values()].map(({ nice_id }) => nice_id));
  for (let number = 1; ; number++) {
    const niceId = number === 1 ? start : `${start}${number}`;
    if (!taken.has(niceId)) return niceId;
  }
}

/** A project with its chat and its lists, ready to work in. */
export function addProject(
  team: Team,
  given: Record<string, any>,
  lists = ['To do', 'In progress', 'Done'],
): Row {
  const project = blank.project({ nice_id: freeNiceId(team, given.name ?? ''), ...given });
  team.projects.set(project.id, project);
  const chat = blank.chat({ id: project.general_discussion, name: project.name, project: project.id });
  team.chats.set(chat.id, chat);
  lists.forEach((name, order) => {
    const group = blank.task_group({ name, order, project: project.id });
    team.task_groups.set(group.id, group);
  });
  return project;
}

/** A task always belongs to a list or a milestone of its project. */
export function addFirstList(team: Team, project: Row): void {
  const list = blank.milestone({
    name: 'General',
    is_list: true,
    project: project.id,
    created_by: project.owner,
  });
  team.milestones.set(list.id, list);
}

const tellAdded = ({ team, world }: TeamCall, project: Row) =>
  world.tell(team, projectPeople(team, project), 'project_added', showOne(team, 'projects', project));

/** Names out of a list that may hold texts or records. */
const namesIn = (list: any): string[] =>
  [list ?? []].flat().map((entry: any) => entry?.name ?? String(entry));

/** A template also says after how many days it begins and ends, and what is to be done for it. */
function addMilestone(call: TeamCall, project: Row, wanted: any): void {
  const { start, end, tasks = [] } = wanted;
  const after = (days?: number) =>
    days === undefined ? null : new Date(Date.now() + days * 86_400_000).toISOString();
  const [name] = namesIn(wanted);
  const dates = { start: after(start), end: after(end) };
  const milestone = add(call, kinds.milestones, { name, project: project.id, ...dates, order: start ?? 0 });
  for (const task of tasks) addTask(call, { name: task, milestone_id: milestone.id });
}

function createProject(call: TeamCall) {
  const { team, me, body, world } = call;
  if (!body.name?.trim()) throw new Refusal(400, 'A project needs a name');
  const given = { ...take(body, kind.fields), ...pictureIn(call, 'logo') };
  const disabled_modules = body.disabled ?? [];
  const template = team.templates.get(body.template_id) ?? team.project_templates.get(body.template_id);
  const build = () => {
    const { task_groups, milestones } = { ...template?.json, ...body };
    const lists = task_groups?.length ? namesIn(task_groups) : undefined;
    const project = addProject(team, { ...given, disabled_modules, owner: me.id }, lists);
    if (!namesIn(milestones).length) addFirstList(team, project);
    team.record.start_passed = true;
    tellAdded(call, project);
    for (const wanted of [milestones ?? []].flat()) addMilestone(call, project, wanted);
    return showOne(team, 'projects', project, me);
  };
  if (!template?.json?.takes_seconds) {
    const project = build();
    return { ...project, project_id: project.id };
  }
  // A large template goes on after the answer; the app hears of the project when it is ready.
  const job = { id: newId(), name: given.name };
  world.tell(team, [me.id], 'background_task_start', { ...job, progress: 0 });
  setTimeout(() => {
    build();
    world.tell(team, [me.id], 'background_task_finish', { ...job, progress: 1 });
  }, template.json.takes_seconds * 1000).unref();
  return { name: given.name };
}

function takeOut(call: TeamCall, project: Row, memberId: string): void {
  const { team, world } = call;
  const people = projectPeople(team, project);
  const wasOwner = project.owner === memberId;
  if (wasOwner) project.owner = team.record.owner;
  project.members = project.members.filter((id: string) => id !== memberId && id !== project.owner);
  // The app learns all this, but for the new owner, from the one event.
  for (const table of [team.tasks, team.milestones, team.task_groups]) {
    for (const row of table.values()) {
      if (row.project === project.id) row.assignees = row.assignees.filter((id: string) => id !== memberId);
    }
  }
  if (!projectPeople(team, project).includes(memberId)) {
    for (const doc of team.docs.values()) {
      if (doc.project === project.id) doc.members = doc.members.filter(({ id }: Row) => id !== memberId);
    }
  }
  world.tell(team, people, 'member_removed', { member_id: memberId, project_id: project.id });
  if (wasOwner) {
    const { id, owner, members } = project;
    world.tell(team, projectPeople(team, project), 'project_edited', { id, owner, members });
  }
  world.tell(team, [memberId], 'project_kicked', { project_id: project.id });
  tellUnread(world, team, team.members.get(memberId)!);
}

export const leaveProjects = (call: TeamCall, memberId: string, projectId?: string) => {
  for (const project of call.team.projects.values()) {
    const isIn = project.members.includes(memberId) || project.owner === memberId;
    if (isIn && (!projectId || project.id === projectId)) takeOut(call, project, memberId);
  }
};

function removeProject(call: TeamCall, project: Row): void {
  const { team, world } = call;
  const people = projectPeople(team, project);
  takeAway(call, 'projects', [project]);
  world.tell(team, people, 'project_removed', { project_id: project.id });
  for (const id of people) tellUnread(world, team, team.members.get(id)!);
}

const switchModule = (isOn: boolean) => (call: TeamCall) => {
  const project = target(call, kind);
  const name = call.body.module as keyof typeof moduleNames;
  const module = project.project_modules.find(({ module_id }: Row) => module_id === moduleNames[name]);
  if (!module) throw new Refusal(400, 'No such module');
  module.disabled = !isOn;
  const others = project.disabled_modules.filter((one: string) => one !== name);
  edit(call, kind, project, { disabled_modules: isOn ? others : [...others, name] });
  const change = { id: module.id, project_id: project.id, disabled: !isOn };
  call.world.tell(call.team, projectPeople(call.team, project), 'project_module_updated', change);
  return done;
};

const editIntegrations = (change: (integrations: Row[], body: any) => Row[]) => (call: TeamCall) => {
  const project = target(call, kind);
  edit(call, kind, project, { integrations: change(project.integrations, call.body) });
  return done;
};
const withoutProvider = (integrations: Row[], { provider }: any) =>
  integrations.filter((one) => one.provider !== provider);

const inviteIntoProject = (call: TeamCall) => {
  const project = target(call, kind);
  const invited = invite(call, call.body.invitees ?? []);
  const members = [...new Set([...project.members, ...invited])].filter((id) => id !== project.owner);
  edit(call, kind, project, { members }, { owner: project.owner });
  const about = { id: project.id, type: 'Chat' as const, name: project.name };
  notify(call, invited, { type: 'project', action: 'invite', project: project.id, about });
  return { invited };
};

function addEmbed(call: TeamCall) {
  const embed = add(call, kinds.embeds, take(call.body, kinds.embeds.fields));
  const project = target(call, kind, embed.project_id);
  const order = project.project_modules.length;
  const name = embed.title ?? embed.url;
  const module = blank.module({ project_id: project.id, embed_id: embed.id, name, order });
  project.project_modules.push(module);
  call.world.tell(call.team, projectPeople(call.team, project), 'project_module_added', module);
  return embed;
}

const moduleOf = (team: Team, test: (module: Row) => boolean) => {
  for (const project of team.projects.values()) {
    const module = project.project_modules.find(test);
    if (module) return { project, module };
  }
  throw new Refusal(404, 'Not found');
};

/** The tasks that a copy takes along. Whoever makes it will see them all. */
function openTasksOf({ team, me }: TeamCall, place: string, id: string): Row[] {
  const isSeen = seenBy(team, me);
  return [...team.tasks.values()].filter(
    (task) => task[place] === id && !task.task && !task.completed && !task.archived && isSeen(task),
  );
}

/** Copies a list or a milestone with its open tasks. */
const cloneWithTasks =
  (ofKind: typeof kinds.task_groups | typeof kinds.milestones, place: string) => (call: TeamCall) => {
    const { id, created_at: _at, ...rest } = target(call, ofKind);
    const copy = add(call, ofKind, { ...rest, name: `${rest.name} (copy)`, order: rest.order + 0.5 });
    for (const task of openTasksOf(call, place, id)) copyTask(call, task, { [`${place}_id`]: copy.id });
    return done;
  };

const tasksOf = (call: TeamCall, field: string) =>
  [...call.team.tasks.values()].filter((task) => task[field] === call.params.id);

export const projectCalls: Calls<TeamCall> = {
  'GET projects': (call) => {
    const { team, me, query } = call;
    const rows = [...team.projects.values()].filter(
      (project) =>
        projectPeople(team, project).includes(me.id) &&
        (query.archived === undefined || String(project.archived) === query.archived),
    );
    const answer = page(call, 'projects', rows);
    return { ...answer, projects: show(team, 'projects', answer.projects as Row[], me) };
  },
  'POST projects': createProject,
  'PUT projects/{id}': (call) => {
    const project = target(call, kind);
    const { archived, ...given } = { ...take(call.body, kind.fields), ...pictureIn(call, 'logo') } as Row;
    const isTaken = [...call.team.projects.values()].some(
      ({ id, nice_id }) => nice_id === given.nice_id && id !== project.id,
    );
    if (given.nice_id && isTaken) throw new Refusal(400, 'Project already have niceID');
    if (given.name) (given as Row).initials = initialsOf(given.name);
    edit(call, kind, project, given);
    if (given.nice_id) {
      for (const task of call.team.tasks.values()) {
        if (task.project === project.id) task.nice_id = `${given.nice_id}-${task.nice_id.split('-').pop()}`;
      }
    }
    if (archived !== undefined && archived !== project.archived) {
      project.archived = archived;
      const event = archived ? 'project_archived' : 'project_unarchived';
      call.world.tell(call.team, projectPeople(call.team, project), event, { id: project.id });
    }
    return done;
  },
  'PUT projects/{id}/custom_field_order': (call) => {
    const orders = 'custom_fields_order task_custom_fields_order milestone_custom_fields_order';
    edit(call, kind, target(call, kind), take(call.body, orders));
    return done;
  },
  'DELETE projects/{id}': (call) => {
    removeProject(call, target(call, kind));
    return done;
  },
  'GET projects/{id}/activity': (call) => page(call, 'activities', []),
  'POST projects/{id}/clone': (call) => {
    const { team, me, body } = call;
    const {
      id,
      general_discussion: _chat,
      project_modules: _modules,
      nice_id: _niceId,
      ...rest
    } = target(call, kind);
    const { doc_root_folder: _docs, file_root_folder: _files, last_task_number: _number, ...fields } = rest;
    const members = body.cloneMembers === false ? [] : fields.members.filter((one: string) => one !== me.id);
    const name = body.name ?? `${fields.name} (copy)`;
    const groups = [...team.task_groups.values()]
      .filter(({ project }) => project === id)
      .sort((a, b) => a.order - b.order);
    const copy = addProject(
      team,
      { ...fields, name, initials: initialsOf(name), members, owner: me.id },
      groups.map((group) => group.name),
    );
    tellAdded(call, copy);
    if (body.cloneTasks !== false) {
      const copies = [...team.task_groups.values()].filter(({ project }) => project === copy.id);
      for (const task of openTasksOf(call, 'project', id)) {
        const index = groups.findIndex((group) => group.id === task.task_group);
        const { name: taskName, description, labels, due_date, hidden } = task;
        const given = { name: taskName, description, labels, due_date, task_group_id: copies[index]?.id };
        addTask(call, given, false, { hidden });
      }
    }
    return { project: showOne(team, 'projects', copy, me) };
  },
  'POST projects/{id}/invite': inviteIntoProject,
  'POST projects/{id}/invite_existing': inviteIntoProject,
  'POST projects/{id}/join': (call) => {
    const project = find(call.team.projects, call.params.id);
    const members = [...new Set([...project.members, call.me.id])];
    edit(call, kind, project, { members }, { owner: project.owner });
    return done;
  },
  'POST projects/{id}/leave': (call) => {
    takeOut(call, target(call, kind), call.me.id);
    return done;
  },
  'POST projects/{id}/start': ({ team, world }) => {
    team.record.start_passed = true;
    world.tell(team, everyone(team), 'project_start', {});
    return done;
  },
  'PUT projects/{id}/transfer': (call) => {
    const project = target(call, kind);
    const { member_id } = call.body;
    const others = [...project.members, project.owner].filter((id) => id && id !== member_id);
    edit(call, kind, project, { owner: member_id, members: others });
    return done;
  },
  'PUT projects/{id}/modules': switchModule(true),
  'DELETE projects/{id}/modules': switchModule(false),
  'PUT projects/{id}/rollup': (call) => {
    edit(call, kind, target(call, kind), { rollups: call.body.rollups });
    return done;
  },
  'DELETE projects/{id}/rollup': (call) => {
    edit(call, kind, target(call, kind), { rollups: [] });
    return done;
  },
  'POST projects/{id}/integration': editIntegrations((all, body) => [...withoutProvider(all, body), body]),
  'PUT projects/{id}/integration': editIntegrations((all, body) => [...withoutProvider(all, body), body]),
  'DELETE projects/{id}/integration': editIntegrations(withoutProvider),
  ...fieldValues('projects', kind),

  'PUT project-resource/{id}': (call) => {
    const { project, module } = moduleOf(call.team, ({ id }) => id === call.params.id);
    const changes = take(call.body, 'order name hidden_for disabled');
    Object.assign(module, changes);
    const payload = { id: module.id, project_id: project.id, ...changes };
    call.world.tell(call.team, projectPeople(call.team, project), 'project_module_updated', payload);
    return done;
  },
  'POST embeds': addEmbed,
  'PUT embeds/{id}': (call) => {
    const embed = edit(call, kinds.embeds, target(call, kinds.embeds), take(call.body, 'url title'));
    const { project, module } = moduleOf(call.team, ({ embed_id }) => embed_id === embed.id);
    module.name = embed.title ?? embed.url;
    const payload = { id: module.id, project_id: project.id, name: module.name };
    call.world.tell(call.team, projectPeople(call.team, project), 'project_module_updated', payload);
    return done;
  },
  'DELETE embeds/{id}': (call) => {
    const embed = target(call, kinds.embeds);
    const { project, module } = moduleOf(call.team, ({ embed_id }) => embed_id === embed.id);
    project.project_modules = project.project_modules.filter((one: Row) => one !== module);
    remove(call, kinds.embeds, embed);
    call.world.tell(call.team, projectPeople(call.team, project), 'project_module_removed', {
      id: module.id,
    });
    return done;
  },

  // Portfolios
  'POST subteams': (call) => {
    const given = {
      ...take(call.body, kinds.subteams.fields),
      ...pictureIn(call, 'logo'),
      owner: call.me.id,
    };
    return add(call, kinds.subteams, given);
  },
  'PUT subteams/{id}': (call) => {
    const given = { ...take(call.body, 'name owner logo'), ...pictureIn(call, 'logo') };
    edit(call, kinds.subteams, target(call, kinds.subteams), given);
    return done;
  },
  'DELETE subteams/{id}': (call) => {
    const subteam = target(call, kinds.subteams);
    for (const project of [...call.team.projects.values()].filter((one) => one.subteam === subteam.id)) {
      if (call.query.projects === 'true') removeProject(call, project);
      else edit(call, kind, project, { subteam: null });
    }
    remove(call, kinds.subteams, subteam);
    return done;
  },
  'POST subteams/{id}/leave': (call) => {
    leaveSubteam(call, [call.me.id]);
    return done;
  },
  'PUT subteams/{id}/members': (call) => {
    const subteam = target(call, kinds.subteams);
    edit(call, kinds.subteams, subteam, {
      members: [...new Set([...subteam.members, ...call.body.members_ids])],
    });
    return done;
  },
  'DELETE subteams/{id}/members': (call) => {
    leaveSubteam(call, call.body.members_ids);
    return done;
  },
  'POST subteams/{id}/transfer': (call) => {
    const subteam = target(call, kinds.subteams);
    const { member_id } = call.body;
    const members = [...subteam.members, subteam.owner].filter((id) => id !== member_id);
    edit(call, kinds.subteams, subteam, { owner: member_id, members });
    return done;
  },

  // Task lists and milestones
  'POST task_groups': (call) => {
    const given = take(call.body, kinds.task_groups.fields);
    const others = [...call.team.task_groups.values()].filter(({ project }) => project === given.project);
    const order = given.order ?? Math.max(-1, ...others.map((group) => group.order)) + 1;
    return { task_group: add(call, kinds.task_groups, { ...given, order }) };
  },
  'PUT task_groups/{id}': (call) => {
    const { order, ...given } = take(call.body, kinds.task_groups.fields);
    const group = edit(call, kinds.task_groups, target(call, kinds.task_groups), given);
    if (order === undefined || order === group.order) return done;
    // The list takes its new place; the others close up around it.
    group.order = order;
    const groups = [...call.team.task_groups.values()].filter(({ project }) => project === group.project);
    groups.sort((a, b) => a.order - b.order || (a === group ? -1 : b === group ? 1 : 0));
    groups.forEach((one, index) => (one.order = index));
    const task_groups = groups.map((one) => ({ id: one.id, order: one.order }));
    call.world.tell(call.team, peopleOf(call.team, group), 'task_groups_reorder', { task_groups });
    return done;
  },
  'DELETE task_groups/{id}': (call) => {
    const group = target(call, kinds.task_groups);
    archiveTasks(call, tasksOf(call, 'task_group'));
    remove(call, kinds.task_groups, group);
    return done;
  },
  ...idList('task_groups/{id}/assignees', kinds.task_groups, 'assignees'),
  'POST task_groups/{id}/clone': cloneWithTasks(kinds.task_groups, 'task_group'),
  'POST task_groups/{id}/move': (call) => {
    for (const task of tasksOf(call, 'task_group')) editTask(call, task, { task_group: call.body.target });
    return done;
  },
  ...hiding('task_groups', kinds.task_groups),

  'DELETE milestones/{id}': (call) => {
    const milestone = target(call, kinds.milestones);
    archiveTasks(call, tasksOf(call, 'milestone'));
    remove(call, kinds.milestones, milestone);
    return done;
  },
  'POST milestones/{id}/archive': (call) => {
    const milestone = target(call, kinds.milestones);
    milestone.archived = call.body?.archived ?? true;
    for (const group of call.team.task_groups.values()) {
      if (milestone.archived && group.milestone === milestone.id) group.milestone = null;
    }
    const event = milestone.archived ? 'milestone_archived' : 'milestone_unarchived';
    call.world.tell(call.team, peopleOf(call.team, milestone), event, { id: milestone.id });
    return done;
  },
  ...idList('milestones/{id}/assignees', kinds.milestones, 'assignees'),
  'POST milestones/{id}/clone': cloneWithTasks(kinds.milestones, 'milestone'),
  ...fieldValues('milestones', kinds.milestones),
  ...hiding('milestones', kinds.milestones),
  // Due dates follow a milestone that moves, here as in the app; a plain list binds none.
  'PUT milestones/{id}': (call) => {
    const milestone = target(call, kinds.milestones);
    const given = take(call.body, kinds.milestones.fields);
    edit(call, kinds.milestones, milestone, given);
    const { start, end } = given;
    for (const task of tasksOf(call, 'milestone')) {
      if (milestone.is_list || !task.due_date) continue;
      if (start && task.due_date < start) task.due_date = start;
      else if (end && task.due_date > end) task.due_date = end;
    }
    return showOne(call.team, 'milestones', milestone, call.me);
  },
  'PUT milestones/{id}/move_to_project': (call) => {
    edit(call, kinds.milestones, target(call, kinds.milestones), {
      project: call.body.project_id,
      task_group: null,
    });
    return done;
  },
  'PUT milestones/{id}/tasks': (call) => {
    const milestone = target(call, kinds.milestones).id;
    for (const id of call.body.tasks) editTask(call, target(call, kinds.tasks, id), { milestone });
    return done;
  },
  'DELETE milestones/{id}/tasks': (call) => {
    for (const id of call.body.tasks) editTask(call, target(call, kinds.tasks, id), { milestone: null });
    tellRoadmap(call, [call.params.id]);
    return done;
  },
};

function leaveSubteam(call: TeamCall, ids: string[]): void {
  const subteam = target(call, kinds.subteams);
  edit(call, kinds.subteams, subteam, { members: subteam.members.filter((id: string) => !ids.includes(id)) });
  call.world.tell(call.team, ids, 'subteam_kicked', { id: subteam.id });
}
