import { peopleOf, seenBy } from '../access';
import { blank } from '../blank';
import { done, idsIn, page, take, type Calls, type TeamCall } from '../call';
import { kinds } from '../kinds';
import { nameTask, notify } from '../notify';
import { takeAway } from '../removal';
import { add, edit, fieldValues, hiding, idList, target } from '../resource';
import { demand } from '../rights';
import { show, showOne } from '../show';
import { find, isoNow, newId, Refusal, type Row, type Team } from '../world';

const kind = kinds.tasks;

/** A task by its id or by the short name that people see. */
function taskOf(call: TeamCall, id = call.params.id!): Row {
  if (call.team.tasks.has(id)) return target(call, kind, id);
  const task = [...call.team.tasks.values()].find(({ nice_id }) => nice_id === id);
  return target(call, kind, task?.id ?? id);
}

const firstList = (team: Team, project: string) =>
  [...team.task_groups.values()]
    .filter((group) => group.project === project && !group.archived)
    .sort((a, b) => a.order - b.order)[0];

const siblingsIn = (team: Team, field: string, id: unknown) =>
  [...team.tasks.values()].filter((task) => task[field] === id && id);

const lastOrder = (tasks: Row[], field: string) =>
  tasks.reduce((last, task) => Math.max(last, task[field]), 0);

function nextNiceId(team: Team, project: Row): string {
  project.last_task_number = (project.last_task_number ?? 0) + 1;
  return `${project.nice_id}-${project.last_task_number}`;
}

/** The roadmap and the project's progress are drawn from counts of tasks. */
export function tellRoadmap(
  { team, world }: TeamCall,
  milestones: Iterable<string | null | undefined>,
): void {
  const changed = [...new Set(milestones)].flatMap((id) => team.milestones.get(id ?? '') ?? []);
  for (const { id, statistic, project } of show(team, 'milestones', changed)) {
    const milestone = team.milestones.get(id)!;
    world.tell(team, peopleOf(team, milestone), 'milestone_edited', { id, statistic });
    const whole = showOne(team, 'projects', find(team.projects, project));
    const { progress, total_story_points, completed_story_points } = whole;
    world.tell(team, kinds.projects.people(team, whole), 'project_edited', {
      id: project,
      progress,
      total_story_points,
      completed_story_points,
    });
  }
}

const aboutTask = (task: Row) => ({
  about: nameTask(task),
  type: task.task ? 'subtask' : 'task',
  project: task.project,
});

/** `own`: what no body may set. */
export function addTask(call: TeamCall, body: any, isPersonal = false, own: Partial<Row> = {}): Row {
  const { team } = call;
  const given = take(body, kind.fields);
  const parent = given.task ? taskOf(call, given.task) : null;
  const list = given.task_group ? target(call, kinds.task_groups, given.task_group) : null;
  const milestone = given.milestone ? target(call, kinds.milestones, given.milestone) : null;
  const projectId = parent?.project ?? list?.project ?? milestone?.project ?? body.project_id ?? null;
  const project = isPersonal || !projectId ? null : target(call, kinds.projects, projectId);
  const taskGroup = parent || !project ? null : (list ?? firstList(team, project.id))?.id;
  const siblings = siblingsIn(team, parent ? 'task' : 'task_group', parent?.id ?? taskGroup);
  const place = {
    project: project?.id ?? null,
    task_group: taskGroup,
    ...(project ? { nice_id: nextNiceId(team, project) } : {}),
    order: body.add_to_top ? siblings.reduce((top, task) => Math.min(top, task.order), 1) / 2 : given.order,
    order_milestone: given.order_milestone,
  };
  place.order ??= lastOrder(siblings, 'order') + 1;
  place.order_milestone ??= lastOrder(siblingsIn(team, 'milestone', given.milestone), 'order_milestone') + 1;
  const goals = body.goal_id ? [body.goal_id] : [];
  const task = add(call, kind, { ...given, ...place, goals, ...own });
  notify(call, task.assignees, { ...aboutTask(task), action: 'assign' });
  tellRoadmap(call, [task.milestone]);
  return task;
}

/** A copy is open, and hidden from the same roles. `given` is what else it doesn't share with the task. */
export function copyTask(call: TeamCall, task: Row, given: Record<string, any>): Row {
  const { id: _id, nice_id: _niceId, project, task_group, milestone, hidden, ...fields } = task;
  const list = call.team.task_groups.get(given.task_group_id ?? task_group);
  // People and milestones belong to the project that the copy leaves.
  const left = list && list.project !== project ? { milestone_id: null, assignees: [] } : {};
  const place = { project_id: project, task_group_id: task_group, milestone_id: milestone };
  const changes = { completed: false, archived: false, ...place, ...left, ...given };
  return addTask(call, { ...fields, ...changes }, !project, { hidden });
}

/** The list of a task may go while the task is in the archive. Then it comes back into the first one. */
const listAfterArchive = (team: Team, { task_group, project }: Row) =>
  !task_group || team.task_groups.has(task_group) ? task_group : (firstList(team, project)?.id ?? null);

function setArchived(call: TeamCall, task: Row, archived: boolean): void {
  Object.assign(task, { archived, archived_at: archived ? isoNow() : null });
  if (!archived) edit(call, kind, task, { task_group: listAfterArchive(call.team, task) });
}

/** What follows from a change: moments of completion, and the place that a task leaves when it takes another. */
function withConsequences(
  { team, me }: TeamCall,
  task: Row,
  given: Record<string, any>,
): Record<string, any> {
  const changes = { ...given };
  if (typeof given.completed === 'boolean' && given.completed !== task.completed) {
    changes.completed_on = given.completed ? isoNow() : null;
    changes.completed_by = given.completed ? me.id : null;
  }
  if (typeof given.archived === 'boolean' && given.archived !== task.archived) {
    changes.archived_at = given.archived ? isoNow() : null;
    if (!given.archived) changes.task_group ??= listAfterArchive(team, task);
  }
  if (given.task_group) {
    changes.task = null;
    changes.project = find(team.task_groups, given.task_group).project;
  } else if (given.task) {
    changes.task_group = null;
    changes.project = find(team.tasks, given.task).project;
  }
  const project = team.projects.get(changes.project);
  if (!project || project.id === task.project) return changes;
  // People and lists belong to the project that the task leaves.
  return { milestone: null, assignees: [], ...changes, nice_id: nextNiceId(team, project) };
}

const ruleOf = (team: Team, task: Row) =>
  [...team.rules.values()].find(({ source_task }) => source_task === task.id);

export function editTask(call: TeamCall, task: Row, given: Record<string, any>): Row {
  const before = { ...task } as Row;
  const { task: parent, milestone, assignees, completed, due_date } = before;
  const changes = withConsequences(call, task, given);
  const newParent = changes.task === undefined ? parent : changes.task;
  edit(call, kind, task, changes, {
    ...(changes.completed !== undefined && changes.completed !== completed && newParent
      ? { task: newParent }
      : {}),
    ...(parent && newParent !== parent ? { other: { prev_task: parent } } : {}),
  });
  if (changes.project) {
    for (const below of siblingsIn(call.team, 'task', task.id))
      edit(call, kind, below, withConsequences(call, below, { task: task.id }));
    const rule = ruleOf(call.team, task);
    if (rule) edit(call, kinds.rules, rule, { project: task.project });
  }
  const newcomers = task.assignees.filter((id: string) => !assignees.includes(id));
  notify(call, newcomers, { ...aboutTask(task), action: 'assign' });
  if (task.completed && !completed) {
    notify(call, [task.created_by, ...task.assignees], { ...aboutTask(task), action: 'complete' });
  }
  if (task.due_date !== due_date && task.due_date) noteDueDate(call, task, due_date);
  if (['completed', 'archived', 'milestone', 'due_date'].some((field) => field in changes)) {
    tellRoadmap(call, [milestone, task.milestone]);
  }
  repeat(call, task, before);
  return task;
}

/**
 * Makes the next task when one that repeats is completed or reaches the rule's status; the rule goes on to it. What
 * repeats by date, only the hosted service makes.
 */
function repeat(call: TeamCall, task: Row, before: Row): void {
  const { team, world } = call;
  const rule = ruleOf(team, task);
  const isCompleted = task.completed && !before.completed;
  const isInNewList = task.task_group !== before.task_group;
  const isDue =
    rule?.type === 'status'
      ? isInNewList && task.task_group === rule.trigger
      : rule?.type === 'completion' && isCompleted;
  if (!rule || !isDue) return;

  const id = newId();
  edit(call, kinds.rules, rule, { source_task: id });
  world.tell(team, peopleOf(team, task), 'task_edited', { id: task.id, rule: null });
  const { project, milestone, hidden } = task;
  // Its dates have passed with it.
  const fields = take(
    task,
    'name description assignees labels fields story_points order_milestone task:task_id',
  );
  addTask(call, { ...fields, project_id: project }, !project, { id, milestone, hidden });
}

/** As the service writes it: month, day and year. The app reads the date out of it. */
export const noteOfDate = (date: string) =>
  `The deadline is ${date.slice(5, 7)}/${date.slice(8, 10)}/${date.slice(0, 4)}`;

/** The conversation of a task also tells when its date was set or moved. */
function noteDueDate({ team, world, me }: TeamCall, task: Row, before: string | null): void {
  const subtype = before ? 'changeTaskDeadline' : 'addTaskDeadline';
  const system_message_data = { date: task.due_date };
  const text = noteOfDate(task.due_date);
  const message = blank.message({ task: task.id, author: me.id, subtype, text, system_message_data });
  team.messages.set(message.id, message);
  world.tell(team, peopleOf(team, task), 'new_system_message', showOne(team, 'messages', message));
}

/** Puts a task into a list, a milestone or under another task, at a place that may lie between two others. */
function moveTask(call: TeamCall, task: Row, to: { type: string; id: string }, order?: number | null): void {
  const { team, world } = call;
  const place = { task_group: 'task_group', milestone: 'milestone', task: 'task' }[to.type];
  if (!place) throw new Refusal(400, 'Tasks move to a list, a milestone or another task');
  const orderField = place === 'milestone' ? 'order_milestone' : 'order';
  const others = siblingsIn(team, place, to.id).filter(({ id }) => id !== task.id);
  editTask(call, task, { [place]: to.id, [orderField]: order ?? lastOrder(others, orderField) + 1 });
  if (place === 'milestone') return;

  let moved = [task];
  if (others.some((other) => other.order === task.order)) {
    moved = [task, ...others].sort((a, b) => a.order - b.order);
    moved.forEach((one, index) => (one.order = index + 1));
  }
  const orders = moved.map((one) => ({ id: one.id, order: one.order }));
  const isBelow = place === 'task';
  world.tell(
    team,
    peopleOf(team, task),
    isBelow ? 'subtasks_reorder' : 'tasks_reorder',
    isBelow ? { subtasks: orders } : { tasks: orders },
  );
}

export function removeTask(call: TeamCall, task: Row): void {
  const { team, world } = call;
  for (const below of siblingsIn(team, 'task', task.id)) removeTask(call, below);
  const { id, task: parent, completed } = task;
  takeAway(call, 'tasks', [task]);
  world.tell(team, peopleOf(team, task), 'task_removed', { id, task: parent, completed });
  tellRoadmap(call, [task.milestone]);
}

export function archiveTasks(call: TeamCall, tasks: Row[], archived = true): void {
  const { team, world } = call;
  if (tasks.length === 0) return;
  for (const task of tasks) setArchived(call, task, archived);
  const task_ids = tasks.map(({ id }) => id);
  world.tell(team, peopleOf(team, tasks[0]!), archived ? 'tasks_archived' : 'tasks_unarchived', { task_ids });
  tellRoadmap(
    call,
    tasks.map(({ milestone }) => milestone),
  );
}

const tasksIn = (call: TeamCall): Row[] =>
  idsIn([call.body?.task_ids ?? []].flat().join()).map((id) => taskOf(call, id));

/** What the caller sees there. */
const seenIn = (call: TeamCall, field: string, id: unknown): Row[] =>
  siblingsIn(call.team, field, id).filter(seenBy(call.team, call.me));

const isTrue = (text?: string) => text === 'true';
const isWithin = (date: string | null, from?: string, to?: string) =>
  (!from && !to) || (!!date && (!from || date >= from) && (!to || date <= to));

/** Answers a list call; `isOurs` chooses between the tasks of projects and the user's own to-dos. */
function listTasks(call: TeamCall, isOurs: (task: Row) => boolean) {
  const { query, team, me } = call;
  const projects = idsIn(query.project_ids || query.project_id);
  const all = query.task_id || query.milestone_id;
  const isSeen = seenBy(team, me);
  const equal: [string, string | undefined][] = [
    ['created_by', query.created_by],
    ['completed_by', query.completed_by],
    ['task_group', query.task_group_id],
    ['task', query.task_id],
    ['milestone', query.milestone_id],
  ];
  const conditions = equal.filter(([, value]) => value);
  const withSubtasks = all || isTrue(query.subtasks) || isTrue(query.include_subtasks);
  const tasks = [...team.tasks.values()].filter(
    (task) =>
      isOurs(task) &&
      (projects.length === 0 || projects.includes(task.project)) &&
      conditions.every(([field, value]) => task[field] === value) &&
      (!query.member_id || task.assignees.includes(query.member_id)) &&
      (!query.goal_id || task.goals.includes(query.goal_id)) &&
      (!query.meeting_id || task.meeting_ids.includes(query.meeting_id)) &&
      (withSubtasks || !task.task) &&
      task.archived === isTrue(query.archived) &&
      (query.completed
        ? task.completed === isTrue(query.completed)
        : all || query.archived || !task.completed) &&
      isWithin(task.due_date, query.from, query.to) &&
      isWithin(task.completed_on, query.completed_from, query.completed_to) &&
      isSeen(task),
  );
  const byDueDate = query.order?.toLowerCase().startsWith('duedate');
  if (byDueDate) tasks.sort((a, b) => (a.due_date ?? '9').localeCompare(b.due_date ?? '9'));
  else tasks.sort((a, b) => a.order - b.order);
  const answer = page(call, 'tasks', tasks);
  return { ...answer, tasks: show(team, 'tasks', answer.tasks as Row[]) };
}

const isPersonal = (task: Row) => !task.project;

const linking = (change: (linked: string[], id: string) => string[]) => (call: TeamCall) => {
  const task = taskOf(call);
  for (const id of call.body.tasks as string[]) {
    const other = taskOf(call, id);
    edit(call, kind, task, { linked_tasks: change(task.linked_tasks, id) });
    edit(call, kind, other, { linked_tasks: change(other.linked_tasks, task.id) });
  }
  return done;
};

export const taskCalls: Calls<TeamCall> = {
  'GET tasks': (call) => listTasks(call, (task) => !isPersonal(task) || !!call.query.task_id),
  'GET tasks/personal': (call) =>
    listTasks(call, (task) => isPersonal(task) && (!task.task || task.task === call.query.task_id)),
  'GET tasks/{id}': (call) => showOne(call.team, 'tasks', taskOf(call)),
  'POST tasks': (call) => showOne(call.team, 'tasks', addTask(call, call.body)),
  'POST tasks/personal': (call) => showOne(call.team, 'tasks', addTask(call, call.body, true)),
  'POST tasks/batch': (call) => {
    for (const body of call.body)
      addTask(call, body, !body.project_id && !body.task_group_id && !body.task_id);
    return done;
  },
  'PUT tasks/{id}': (call) => {
    editTask(call, taskOf(call), take(call.body, kind.fields));
    return done;
  },
  'DELETE tasks/{id}': (call) => {
    removeTask(call, taskOf(call));
    return done;
  },
  'DELETE tasks': (call) => {
    const { project_id, archived } = call.body;
    const ofProject = seenIn(call, 'project', project_id).filter((task) => task.archived === !!archived);
    const tasks = call.body.task_ids ? tasksIn(call) : ofProject;
    for (const task of tasks) demand(call, 'removeTask', task.created_by);
    for (const task of tasks) removeTask(call, task);
    return done;
  },

  'POST tasks/archive': (call) => {
    const { task_ids, project_id, task_group_id, archived } = call.body;
    const ofList = seenIn(call, 'task_group', task_group_id);
    const ofProject = seenIn(call, 'project', project_id).filter(({ completed }) => completed);
    archiveTasks(call, task_ids ? tasksIn(call) : task_group_id ? ofList : ofProject, archived ?? true);
    return done;
  },
  'POST tasks/{id}/archive': (call) => {
    const task = taskOf(call);
    const archived = call.body?.archived ?? true;
    setArchived(call, task, archived);
    const event = archived ? 'task_archived' : 'task_unarchived';
    call.world.tell(call.team, peopleOf(call.team, task), event, { id: task.id });
    tellRoadmap(call, [task.milestone]);
    return done;
  },
  'POST tasks/complete': (call) => {
    const { completed = true, task_group } = call.body;
    for (const task of tasksIn(call))
      editTask(call, task, { completed, ...(task_group ? { task_group } : {}) });
    return done;
  },
  'POST tasks/{id}/complete': (call) => {
    editTask(call, taskOf(call), { completed: call.body?.completed ?? true });
    return done;
  },
  'POST tasks/move': (call) => {
    tasksIn(call).forEach((task, index) => {
      const { to, order } = call.body;
      moveTask(call, task, to, order == null ? order : order + index / 1000);
    });
    return done;
  },
  'POST tasks/{id}/moveOrder/v2': (call) => {
    const task = taskOf(call);
    moveTask(call, task, call.body.to, call.body.order);
    return showOne(call.team, 'tasks', task);
  },
  'PUT tasks/{id}/milestone': (call) => {
    editTask(call, taskOf(call), { milestone: call.body.milestone_id ?? null });
    return done;
  },
  'POST tasks/{id}/clone': (call) => {
    const task = taskOf(call);
    return copyTask(call, task, { task_id: task.task, order: null, ...take(call.body, 'task_group_id') });
  },

  ...idList('tasks/{id}/assignees', kind, 'assignees', 'assignees', (call, task, added) =>
    notify(call, added, { ...aboutTask(task), action: 'assign' }),
  ),
  ...idList('tasks/{id}/labels', kind, 'labels'),
  ...idList('tasks/{id}/documents', kind, 'documents', 'document_id'),
  'POST tasks/{id}/link_task': linking((linked, id) => [...new Set([...linked, id])]),
  'DELETE tasks/{id}/link_task': linking((linked, id) => linked.filter((one) => one !== id)),
  ...hiding('tasks', kind),
  ...fieldValues('tasks', kind),

  // Checklists. Their items travel inside them and have calls of their own.
  'POST checklists/{id}': (call) => {
    const checklist = target(call, kinds.checklists);
    const items = (call.body as Row[]).map(({ name, completed, order }) =>
      blank.checklist_item({ checklist_id: checklist.id, name, completed: !!completed, order: order ?? 0 }),
    );
    checklist.items.push(...items);
    tellChecklist(call, checklist, 'checklist_item_created', items);
    return items;
  },
  'PUT checklists/{id}/{item_id}': (call) => {
    const checklist = target(call, kinds.checklists);
    const changes = take(call.body, 'name completed order');
    Object.assign(itemOf(call, checklist), changes);
    const ids = { id: call.params.item_id, checklist_id: checklist.id };
    tellChecklist(call, checklist, 'checklist_item_edited', { ...ids, ...changes });
    return done;
  },
  'DELETE checklists/{id}/{item_id}': (call) => {
    const checklist = target(call, kinds.checklists);
    checklist.items.splice(checklist.items.indexOf(itemOf(call, checklist)), 1);
    const ids = { id: call.params.item_id, checklist_id: checklist.id };
    tellChecklist(call, checklist, 'checklist_item_removed', ids);
    return done;
  },

  'POST rules': (call) => {
    const given = take(call.body, kinds.rules.fields);
    const source = given.source_task
      ? taskOf(call, given.source_task)
      : target(call, kinds.milestones, given.source_milestone);
    const { tz_offset, tz_iana } = call.account;
    return add(call, kinds.rules, {
      ...given,
      project: source.project,
      tz_offset: Number(tz_offset),
      tz_iana,
    });
  },
};

function itemOf(call: TeamCall, checklist: Row): Row {
  return find(new Map(checklist.items.map((item: Row) => [item.id, item])), call.params.item_id);
}

function tellChecklist({ team, world }: TeamCall, checklist: Row, type: string, payload: unknown): void {
  world.tell(team, kinds.checklists.people(team, checklist), type, payload);
}
