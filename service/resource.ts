import { peopleOf, projectPeople, seenBy } from './access';
import { done, page, take, type Calls, type TeamCall } from './call';
import { takeAway } from './removal';
import { show, showOne } from './show';
import { find, Refusal, type Row, type TableName, type Team } from './world';

/** What the plain calls of a resource need to know: list, add, get, edit and remove. */
export interface Kind {
  table: TableName;
  /** The key of the list in the answer of the list call. */
  list: string;
  /** The key of the record in the answer of the call that adds one; absent: the record itself. */
  one?: string;
  /** What a body may set, as `take` reads it. */
  fields: string;
  blank: (given: Record<string, any>) => Row;
  /** The events for a new, a changed and a removed record. */
  events: [added: string, edited: string, removed: string];
  /** The event for those who come to see an existing record; absent: that for a new one. */
  joined?: string;
  /** Who sees a record and hears of its changes; "project": the people of its project. */
  people: 'project' | ((team: Team, row: Row) => string[]);
  /** The event for a change carries the whole record, not only what changed. */
  wholeEdits?: true;
}

const audience = (team: Team, { people }: Kind, row: Row): string[] =>
  people === 'project' ? peopleOf(team, row) : people(team, row);

function seen({ team, me }: TeamCall, { people }: Kind): (row: Row) => boolean {
  return people === 'project' ? seenBy(team, me) : (row) => people(team, row).includes(me.id);
}

/** The record of the path, if the caller may see it. */
export function target(call: TeamCall, kind: Kind, id = call.params.id): Row {
  const row = find(call.team[kind.table], id);
  return seen(call, kind)(row) ? row : find(new Map(), id);
}

export function add(call: TeamCall, kind: Kind, given: Record<string, any>): Row {
  const project = call.team.projects.get(given.project ?? given.project_id ?? given.projectId);
  if (project && !projectPeople(call.team, project).includes(call.me.id)) throw new Refusal(404, 'Not found');
  const row = kind.blank({ created_by: call.me.id, ...given });
  call.team[kind.table].set(row.id, row);
  call.world.tell(
    call.team,
    audience(call.team, kind, row),
    kind.events[0],
    showOne(call.team, kind.table, row),
  );
  return row;
}

/**
 * Applies what really changes and tells it to those who saw the record before. Whoever sees it only now, in
 * another project or because it was revealed, gets it whole.
 */
export function edit(call: TeamCall, kind: Kind, row: Row, given: Record<string, any>, extra = {}): Row {
  const { team, world } = call;
  const changes = Object.fromEntries(
    Object.entries(given).filter(([field, value]) => JSON.stringify(row[field]) !== JSON.stringify(value)),
  );
  if (Object.keys(changes).length === 0) return row;
  const before = audience(team, kind, row);
  Object.assign(row, changes);
  const newcomers = audience(team, kind, row).filter((id) => !before.includes(id));
  const changed = kind.wholeEdits ? showOne(team, kind.table, row) : { id: row.id, ...changes, ...extra };
  world.tell(team, before, kind.events[1], changed);
  if (newcomers.length)
    world.tell(team, newcomers, kind.joined ?? kind.events[0], showOne(team, kind.table, row));
  return row;
}

export function remove(call: TeamCall, kind: Kind, row: Row): void {
  const people = audience(call.team, kind, row);
  takeAway(call, kind.table, [row]);
  call.world.tell(call.team, people, kind.events[2], { id: row.id });
}

/** The records of a list call: those that the caller sees, of the projects that the query names. */
export function listed(call: TeamCall, kind: Kind): Row[] {
  const { project_id, project_ids } = call.query;
  const projects = project_id || project_ids ? new Set((project_ids || project_id)!.split(',')) : null;
  const isSeen = seen(call, kind);
  return [...call.team[kind.table].values()].filter(
    (row) => (!projects || projects.has(row.project ?? row.project_id ?? row.projectId)) && isSeen(row),
  );
}

export function resource(path: string, kind: Kind): Calls<TeamCall> {
  const whole = (call: TeamCall, row: Row) => showOne(call.team, kind.table, row, call.me);
  return {
    [`GET ${path}`]: (call) => {
      const answer = page(call, kind.list, listed(call, kind));
      return { ...answer, [kind.list]: show(call.team, kind.table, answer[kind.list] as Row[], call.me) };
    },
    [`POST ${path}`]: (call) => {
      const row = whole(call, add(call, kind, take(call.body, kind.fields)));
      return kind.one ? { id: row.id, [kind.one]: row } : row;
    },
    [`GET ${path}/{id}`]: (call) => whole(call, target(call, kind)),
    [`PUT ${path}/{id}`]: (call) =>
      whole(call, edit(call, kind, target(call, kind), take(call.body, kind.fields))),
    [`DELETE ${path}/{id}`]: (call) => {
      remove(call, kind, target(call, kind));
      return done;
    },
  };
}

/** "PUT labels" style calls: adds ids to a list field, or takes them out. */
export function idList(
  path: string,
  kind: Kind,
  field: string,
  inBody = field,
  after: (call: TeamCall, row: Row, added: string[]) => void = () => {},
): Calls<TeamCall> {
  const given = (call: TeamCall): string[] => [call.body?.[inBody] ?? []].flat();
  return {
    [`PUT ${path}`]: (call) => {
      const row = target(call, kind);
      const added = given(call).filter((id) => !row[field].includes(id));
      edit(call, kind, row, { [field]: [...row[field], ...added] });
      after(call, row, added);
      return done;
    },
    [`DELETE ${path}`]: (call) => {
      const row = target(call, kind);
      edit(call, kind, row, { [field]: row[field].filter((id: string) => !given(call).includes(id)) });
      return done;
    },
  };
}

/** Hides a record from roles, and shows it to them again. */
export function hiding(path: string, kind: Kind): Calls<TeamCall> {
  const roles = (call: TeamCall): string[] => call.body?.roles ?? [];
  return {
    [`POST ${path}/{id}/hide`]: (call) => {
      const row = target(call, kind);
      edit(call, kind, row, { hidden: [...new Set([...row.hidden, ...roles(call)])] });
      return done;
    },
    [`POST ${path}/{id}/reveal`]: (call) => {
      const row = target(call, kind);
      edit(call, kind, row, { hidden: row.hidden.filter((role: string) => !roles(call).includes(role)) });
      return done;
    },
  };
}

/** The values of custom fields on a task, a milestone or a project. */
export function fieldValues(path: string, kind: Kind): Calls<TeamCall> {
  return {
    [`GET ${path}/{id}/fields`]: (call) => target(call, kind).fields,
    [`PUT ${path}/{id}/fields/{field_id}`]: (call) => {
      const row = target(call, kind);
      const id = call.params.field_id;
      const others = row.fields.filter((field: Row) => field.id !== id);
      edit(call, kind, row, { fields: [...others, { id, value: call.body?.value ?? null }] });
      return done;
    },
  };
}
