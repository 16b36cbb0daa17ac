/*
 * Gives the demo team repeating tasks and outside calendars, and can add large numbers of tasks,
 * events and time entries for measurements. Rules are attached to tasks found by name, so the
 * tasks must be in the team first. Calendars are stored in the world, while a member's settings
 * hold references to them by provider and id. Dates are offsets from today.
 */
import { blank } from '../blank';
import type { Row, Team, World } from '../world';
import { day, daysAgo } from './dates';
import type { People } from './people';

// What repeats in every way that a rule knows, and outside calendars with all forms that their events have.

const NINE = 9 * 3600;
const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

/**
 * The names must match those in addTasks letter for letter. A name without a match would make
 * addRule fail when it reads the task's id.
 */
const RULES: [task: string, rule: Record<string, unknown>][] = [
  ['Descale the big machine', { type: 'completion' }],
  ['Recipe cards for the baristas', { schedule: { M: upTo(12), D: [1, 15], t: [NINE] } }],
  ['Cost of each drink', { cron: '30 7 1 */3 *', tz_offset: -60, tz_iana: 'Europe/Stockholm' }],
  ['Price list for next year', { cron: '0 9 * * 4', bi_weekly: 1 }],
];

/** A day of the calendar, "2026-12-24", so many days from now. */
const date = (days: number) => {
  // Noon keeps well away from midnight, where a small shift in time would change the date. The
  // parts are read in local time, and getMonth counts from 0, hence the + 1 below.
  const at = new Date(day(days, 12));
  const pad = (value: number) => String(value).padStart(2, '0');
  return `${at.getFullYear()}-${pad(at.getMonth() + 1)}-${pad(at.getDate())}`;
};

function addCalendar(world: World, provider: string, calendarId: string, summary: string, events: Row[]) {
  const id = `${provider}/${calendarId}`;
  world.calendars.set(id, { id, calendarId, provider, summary, events });
  return { provider, calendarId, type: 'view' };
}

export function addSchedules(world: World, team: Team, { mara, ana }: People): void {
  const tasks = [...team.tasks.values()];
  const addRule = (task: Row, given: Record<string, unknown>) => {
    const rule = blank.rule({ source_task: task.id, project: task.project, created_by: ana.id, ...given });
    team.rules.set(rule.id, rule);
  };
  for (const [name, given] of RULES)
    addRule(
      tasks.find((task) => task.name === name)!,
      given,
    );
  const permit = tasks.find(({ name }) => name === 'Permit for the chimney')!;
  // The trigger is the id of the group that the task is in now, known at run time, so this rule
  // cannot stand in RULES.
  addRule(permit, { type: 'status', trigger: permit.task_group });

  // Ids of shared calendars hold a "#". Their events fill more than one page.
  const shifts = upTo(12).map((number) => ({
    id: `shift${number}`,
    summary: `Early shift at the counter, week ${number}`,
    start: { dateTime: `${date(number * 7 - 21)}T06:30:00`, timeZone: 'Europe/Stockholm' },
    end: { dateTime: `${date(number * 7 - 21)}T10:00:00`, timeZone: 'Europe/Stockholm' },
  }));
  // An end given as a bare date is exclusive in Google Calendar: from day 2 to day 5 the fair
  // covers days 2, 3 and 4.
  const fair: Row = {
    id: 'fair',
    summary: 'Coffee fair in Gothenburg',
    start: { date: date(2) },
    end: { date: date(5) },
  };
  // The day ends with the midnight after it.
  const stocktaking = {
    id: 'stocktaking',
    summary: 'Stocktaking',
    isAllDay: true,
    start: { dateTime: `${date(1)}T00:00:00.0000000`, timeZone: 'UTC' },
    end: { dateTime: `${date(2)}T00:00:00.0000000`, timeZone: 'UTC' },
  };
  const review = {
    id: 'review',
    summary: 'Numbers of the week',
    start: { dateTime: `${date(0)}T14:00:00.0000000`, timeZone: 'UTC' },
    end: { dateTime: `${date(0)}T14:45:00.0000000`, timeZone: 'UTC' },
  };
  const views = [
    addCalendar(world, 'google', 'counter#shifts', 'Shifts', [fair, ...shifts]),
    addCalendar(world, 'microsoft', 'office', 'Office', [stocktaking, review]),
  ];
  // Accounts are found by user_id and calendar settings by member id; both entries must exist
  // already.
  world.accounts.get(mara.user_id)!.outside.push(blank.external_account({ provider: 'microsoft' }));
  team.calendars.get(mara.id)!.calendars.push(...views);
}

export interface ScheduleSize {
  /** open tasks of the user's, spread over three months */
  ownTasks?: number;
  /** in the user's outside calendar, spread over three years */
  events?: number;
  /** of all members */
  timeEntries?: number;
}

/** Large numbers, for measurements. */
export function addManySchedules(world: World, team: Team, size: ScheduleSize): void {
  const { ownTasks = 0, events = 0, timeEntries = 0 } = size;
  const owner = team.record.owner;
  const members = [...team.members.keys()];
  const [first] = team.tasks.values();
  for (let index = 0; index < ownTasks; index++) {
    // The due dates run from 45 days ago to 44 days ahead and then start over. One task in ten
    // also gets a start, 15 days before its due date: index 0 starts at -60 and is due at -45.
    const task = blank.task({
      name: `Own task ${index + 1}`,
      project: first!.project,
      task_group: first!.task_group,
      nice_id: `O-${index + 1}`,
      order: 5000 + index,
      assignees: [owner],
      due_date: day((index % 90) - 45, 8 + (index % 10)),
      start_date: index % 10 ? null : day((index % 90) - 60, 9),
      created_by: owner,
    });
    team.tasks.set(task.id, task);
  }
  // Read even when no events are asked for, so this calendar must exist in the world.
  const held = world.calendars.get('google/primary')!.events;
  for (let index = 0; index < events; index++) {
    // Days run from -547 to 547. Index 1095 is back at day -547, but at 10 o'clock, as 1095 % 12
    // is 3.
    const [days, hour] = [(index % 1095) - 547, 7 + (index % 12)];
    held.push({
      id: `many${index}`,
      summary: `Event ${index + 1}`,
      start: { dateTime: day(days, hour) },
      end: { dateTime: day(days, hour + 1) },
    });
  }
  for (let index = 0; index < timeEntries; index++) {
    const start = daysAgo((index % 700) + 1);
    const entry = blank.time_entry({
      task: first!.id,
      project: first!.project,
      user: members[index % members.length],
      start,
      end: new Date(Date.parse(start) + 1_800_000).toISOString(),
    });
    team.time.set(entry.id, entry);
  }
}
