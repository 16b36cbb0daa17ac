import { everyone, messagePeople, seenBy } from '../access';
import { blank } from '../blank';
import { done, page, take, type Calls, type TeamCall } from '../call';
import { kinds } from '../kinds';
import { notificationsOf, tellUnread, unreadOf } from '../notify';
import { add, edit, hiding, listed, remove, target } from '../resource';
import { find, newId, Refusal, type Row, type Team } from '../world';

// Labels and custom fields

/** Merged labels and fields live on as the one that they were merged into. */
function replaceLabels(team: Team, ids: string[], by?: string): void {
  for (const table of [team.tasks, team.docs, team.files, team.members]) {
    for (const row of table.values()) {
      if (!row.labels.some((id: string) => ids.includes(id))) continue;
      const others = row.labels.filter((id: string) => !ids.includes(id) && id !== by);
      row.labels = by ? [...others, by] : others;
    }
  }
}

/** One value is left: the field's own, or the first that one of the merged fields has. */
function mergeValues(values: Row[], id: string, merged: string[]): Row[] {
  const found = [id, ...merged].flatMap((one) => values.filter((value) => value.id === one));
  const filled = found.find(({ value }) => value != null && value !== '') ?? found[0];
  const others = values.filter((value) => !found.includes(value));
  return filled ? [...others, { ...filled, id }] : others;
}

/** Options get their ids here; texts and records are both taken. */
const optionsOf = (options: any[] = []): Row[] =>
  options.map((option) => ({
    id: option.id ?? newId(),
    value: typeof option === 'string' ? option : (option.value ?? ''),
    color: option.color ?? '#93a8bb',
  }));

const editOptions = (change: (options: Row[], call: TeamCall) => Row[]) => (call: TeamCall) => {
  const field = target(call, kinds.fields);
  edit(call, kinds.fields, field, { options: change(field.options ?? [], call) });
  return done;
};

function attachField(call: TeamCall) {
  const field = target(call, kinds.fields);
  const { association, project_id } = call.body;
  field.associations = [...new Set([...field.associations, ...(association ? [association] : [])])];
  field.projects = [...new Set([...field.projects, ...(project_id ? [project_id] : [])])];
  const { id, associations, projects, options = [] } = field;
  const payload = { fieldId: id, association, associations, projects };
  call.world.tell(call.team, everyone(call.team), 'custom_field_added', payload);
  return { id, options };
}

export const labelCalls: Calls<TeamCall> = {
  'DELETE labels/{id}': (call) => {
    const label = target(call, kinds.labels);
    replaceLabels(call.team, [label.id]);
    remove(call, kinds.labels, label);
    return done;
  },
  'PUT labels/{id}/merge': ({ team, world, params, body }) => {
    const ids: string[] = body.merge_labels;
    replaceLabels(team, ids, params.id);
    for (const id of ids) team.labels.delete(id);
    const payload = { master_label_id: params.id, merge_labels: ids, updated_props: {} };
    world.tell(team, everyone(team), 'labels_merged', payload);
    return done;
  },

  'POST fields': (call) => {
    const { association, project_id, options } = call.body;
    const field = add(call, kinds.fields, {
      ...take(call.body, kinds.fields.fields),
      ...(options ? { options: optionsOf(options) } : {}),
      associations: association ? [association] : [],
      projects: project_id ? [project_id] : [],
    });
    return { ...field, options: field.options ?? [] };
  },
  'DELETE fields/{id}': (call) => {
    const field = target(call, kinds.fields);
    const { projectId } = call.body ?? {};
    if (projectId) field.projects = field.projects.filter((id: string) => id !== projectId);
    else call.team.fields.delete(field.id);
    call.world.tell(call.team, everyone(call.team), 'custom_field_removed', { id: field.id, projectId });
    return done;
  },
  'POST fields/{id}/attach': attachField,
  ...hiding('fields', kinds.fields),
  'PUT fields/{id}/merge': ({ team, world, params, body }) => {
    const ids: string[] = body.merge_fields;
    for (const table of [team.tasks, team.milestones, team.projects]) {
      for (const row of table.values()) {
        row.fields = mergeValues(row.fields, params.id!, ids);
      }
    }
    for (const id of ids) team.fields.delete(id);
    const payload = { master_field_id: params.id, merge_fields: ids, updated_props: {} };
    world.tell(team, everyone(team), 'custom_fields_merged', payload);
    return done;
  },
  'PUT fields/{id}/options': editOptions((options, { body }) => [...options, ...optionsOf(body.options)]),
  'DELETE fields/{id}/options': editOptions((options, { body }) =>
    options.filter(({ id }) => !body.options.some((one: any) => (one.id ?? one) === id)),
  ),
  'PUT fields/{id}/options/{option_id}': editOptions((options, { body, params }) =>
    options.map((option) =>
      option.id === params.option_id ? { ...option, ...take(body, 'value color') } : option,
    ),
  ),

  // Templates: the older ones of projects, and those of every other kind.
  'GET templates': (call) => page(call, 'templates', [...call.team.project_templates.values()], 15),
  'POST templates': ({ team, world, body }) => {
    const template = blank.template({
      type: 'project',
      ...take(body, 'name description options project_id'),
    });
    team.project_templates.set(template.id, template);
    world.tell(team, everyone(team), 'project_template_added', template);
    return { template };
  },
  'GET templates/v2': (call) => {
    const rows = listed(call, kinds.templates).filter(
      ({ type }) => !call.query.type || type === call.query.type,
    );
    return page(call, 'items', rows);
  },
  'PUT templates/v2/{id}': (call) => {
    edit(call, kinds.templates, target(call, kinds.templates), take(call.body, kinds.templates.fields));
    return done;
  },
  'POST templates/{type}': (call) => {
    const { type } = call.params;
    const source = call.team.tasks.get(call.body.resource_id);
    const json = source && { ...take(source, 'description labels'), custom_fields: source.fields };
    const given = take(call.body, kinds.templates.fields);
    return add(call, kinds.templates, { json: json ?? call.body.fields ?? {}, ...given, type });
  },
  'GET templates/{id}': ({ team, params }) =>
    team.project_templates.get(params.id!) ?? find(team.templates, params.id),
  'GET templates/public/{id}': ({ team, params }) => find(team.templates, params.id),
  'DELETE templates/{id}': (call) => {
    const { team, world, params } = call;
    if (!team.project_templates.delete(params.id!))
      remove(call, kinds.templates, target(call, kinds.templates));
    else world.tell(team, everyone(team), 'project_template_removed', { id: params.id });
    return done;
  },
  'POST templates/addTemplate': () => done,
  'POST templates/migrate/{id}': () => done,
  'GET templates/resource_children': () => ({ resources: [] }),
};

// Favourites, notifications and saved views

const ownOrder = ({ team, me }: TeamCall) =>
  Math.max(
    -1,
    ...[...team.favorites.values(), ...team.favorite_folders.values()]
      .filter(({ created_by }) => created_by === me.id)
      .map(({ order }) => order),
  ) + 1;

const addFavorite = (kind: typeof kinds.favorites | typeof kinds.favorite_folders) => (call: TeamCall) =>
  add(call, kind, { order: ownOrder(call), ...take(call.body, kind.fields) });

const newestNotifications = ({ team, me }: TeamCall) =>
  notificationsOf(team, me).sort((a, b) => b.created_at.localeCompare(a.created_at));

const markNotifications =
  (event: string, change: (team: Team, row: Row) => void, all = false) =>
  (call: TeamCall) => {
    const { team, me, world, body } = call;
    const rows = newestNotifications(call).filter(({ id }) => all || body.notifications_ids.includes(id));
    for (const row of rows) change(team, row);
    world.tell(team, [me.id], event, { ids: rows.map(({ id }) => id) });
    tellUnread(world, team, me);
    return done;
  };

const read = (_team: Team, row: Row) => (row.is_read = true);

export const ownCalls: Calls<TeamCall> = {
  'POST favorites': addFavorite(kinds.favorites),
  'POST favorite_folders': addFavorite(kinds.favorite_folders),

  'GET notifications': (call) => {
    const { unread_only, filters, triggered_by } = call.query;
    const kindsWanted = filters ? (JSON.parse(filters) as Record<string, string[]>) : null;
    const rows = newestNotifications(call).filter(
      ({ type, action, is_read, triggered_by: by }) =>
        (unread_only !== 'true' || !is_read) &&
        (!kindsWanted || kindsWanted[type]?.includes(action)) &&
        (!triggered_by || by.id === triggered_by),
    );
    return page(call, 'items', rows, 100);
  },
  'GET notifications/count': ({ world, account }) =>
    world.membershipsOf(account).map(({ team, me }) => ({ id: team.id, count: unreadOf(team, me) })),
  'DELETE notifications': markNotifications('notification_remove', (team, { id }) =>
    team.notifications.delete(id),
  ),
  'POST notifications/read': markNotifications('notification_read', read),
  'POST notifications/read-all': markNotifications('notification_read', read, true),
  'POST notifications/unread': markNotifications(
    'notification_unread',
    (_team, row) => (row.is_read = false),
  ),

  'GET tasks_layouts': (call) => {
    const rows = listed(call, kinds.tasks_layouts);
    return page(call, 'items', call.query.project_id ? rows : rows.filter(({ project_id }) => !project_id));
  },
};

// Time

const timeKind = kinds.time;
const stopped = ({ end }: Row) => !!end;

function stopTimer(call: TeamCall, entry: Row): void {
  Object.assign(entry, { end: new Date().toISOString(), active: false });
  const { id, end, active } = entry;
  call.world.tell(call.team, everyone(call.team), 'time_tracking_stop', { id, end, active });
}

export function stopTimersOf(call: TeamCall, memberId: string): void {
  for (const entry of call.team.time.values())
    if (entry.user === memberId && !stopped(entry)) stopTimer(call, entry);
}

const newEntry = (call: TeamCall) => {
  const given = take(call.body, timeKind.fields);
  const task = target(call, kinds.tasks, given.task);
  return { ...given, task: task.id, project: task.project ?? '', user: call.me.id };
};

const isSubtaskOf = (team: Team, id: string, parent?: string) => team.tasks.get(id)?.task === parent;

export const timeCalls: Calls<TeamCall> = {
  'GET time': (call) => {
    const { task_id, user_id, start_date, end_date, type, include_subtasks } = call.query;
    const isSeen = seenBy(call.team, call.me);
    const rows = listed(call, timeKind).filter(
      (entry) =>
        isSeen(entry) &&
        (!task_id ||
          entry.task === task_id ||
          (include_subtasks === 'true' && isSubtaskOf(call.team, entry.task, task_id))) &&
        (!user_id || entry.user === user_id) &&
        (type !== 'running' || !stopped(entry)) &&
        (!start_date || !entry.end || entry.end >= start_date) &&
        (!end_date || entry.start <= end_date),
    );
    rows.sort((a, b) => b.start.localeCompare(a.start));
    return page(call, 'records', rows);
  },
  'POST time': (call) => add(call, timeKind, { ...newEntry(call), manual: true }),
  'POST time/start': (call) => {
    const { team, me, world } = call;
    stopTimersOf(call, me.id);
    const entry = blank.time_entry({ ...newEntry(call), created_by: me.id });
    team.time.set(entry.id, entry);
    world.tell(team, everyone(team), 'time_tracking_start', entry);
    return entry;
  },
  'POST time/{id}/stop': (call) => {
    const entry = target(call, timeKind);
    if (stopped(entry)) throw new Refusal(400, 'Timer already stopped');
    stopTimer(call, entry);
    return done;
  },
  'GET time/duration': () => done,
};

// Search

const searched: Record<string, (team: Team, text: string) => Row[]> = {
  task: ({ tasks }, text) => named(tasks, text).filter(({ task }) => !task),
  subtask: ({ tasks }, text) => named(tasks, text).filter(({ task }) => task),
  file: ({ files }, text) => named(files, text),
  document: ({ docs }, text) => named(docs, text),
  milestone: ({ milestones }, text) => named(milestones, text),
  project_message: ({ messages, chats }, text) =>
    named(messages, text, 'text').filter(({ chat }) => chats.get(chat)?.project),
  chat_message: ({ messages, chats }, text) =>
    named(messages, text, 'text').filter(({ chat }) => chat && !chats.get(chat)?.project),
  comment: ({ messages }, text) => named(messages, text, 'text').filter(({ chat }) => !chat),
};

const named = (table: Map<string, Row>, text: string, field = 'name') =>
  [...table.values()].filter((row) => !row.is_deleted && row[field].toLowerCase().includes(text));

export const searchCalls: Calls<TeamCall> = {
  'GET api/search': (call) => {
    const { team, me } = call;
    const { type = '', query = '' } = call.query;
    const found = searched[type]?.(team, query.trim().toLowerCase()) ?? [];
    const kind =
      { file: kinds.files, document: kinds.docs, milestone: kinds.milestones }[type] ?? kinds.tasks;
    const isMessage = type.endsWith('message') || type === 'comment';
    const visible = isMessage ? null : new Set(listed(call, kind));
    const seen = found.filter((row) =>
      visible ? visible.has(row) : messagePeople(team, row).includes(me.id),
    );
    return {
      type,
      ...page(
        call,
        'results',
        seen.map(({ id }) => ({ id })),
        15,
      ),
    };
  },
};
