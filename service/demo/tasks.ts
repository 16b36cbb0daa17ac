/*
 * Creates the tasks of the demo team with their subtasks, checklists, a repeating rule and time
 * entries. The helpers build on each other: tasks and subtasks work out their number and place,
 * then go through the one that sets the order and stores the row. A task stands before those that
 * depend on it, because references are ids. The projects' counters are raised along the way, so
 * numbers follow the order of the calls. A few rows are returned for the steps that add talk and
 * details.
 */
import { blank } from '../blank';
import type { Row, Team } from '../world';
import { day, daysAgo, minutesAgo } from './dates';
import type { Labels, People } from './people';
import type { Plan } from './projects';

export function addTasks(team: Team, people: People, labels: Labels, { projects, milestones, fields }: Plan) {
  const { mara, ana, jonas, guest } = people;
  const { website, menu, roastery, wholesale, everyday, festival } = projects;
  let order = 0;

  const add = (given: Record<string, unknown>) => {
    // ++order runs first, so order and order_milestone get the same new number. Here, too, given
    // comes last and can replace the defaults.
    const row = blank.task({ order: ++order, order_milestone: order, created_by: mara.id, ...given });
    team.tasks.set(row.id, row);
    return row;
  };
  const task = (project: Row, list: string, name: string, given: Record<string, unknown> = {}) => {
    // The list is looked up by its exact name within the project; with a wrong name there is no
    // group, and reading its id throws.
    const group = [...team.task_groups.values()].find(
      (one) => one.project === project.id && one.name === list,
    )!;
    project.last_task_number = (project.last_task_number ?? 0) + 1;
    const nice_id = `${project.nice_id}-${project.last_task_number}`;
    const place = { project: project.id, task_group: group.id, nice_id };
    // Spreads the creation dates over 6 to 30 days ago: order 1 gives 29, order 24 gives 6 and
    // order 25 gives 30.
    return add({ name, ...place, created_at: daysAgo(30 - (order % 25)), ...given });
  };
  const subtask = (parent: Row, name: string, given: Record<string, unknown> = {}) => {
    const project = team.projects.get(parent.project);
    // No fallback to 0 is needed, as the parent came through task, which has set the number
    // already.
    if (project) project.last_task_number += 1;
    const nice_id = project && `${project.nice_id}-${project.last_task_number}`;
    // A subtask gets the project and its parent but no task_group, and the key nice_id is left out
    // when there is no project.
    return add({ name, project: parent.project, task: parent.id, ...(nice_id ? { nice_id } : {}), ...given });
  };
  const finished = (by: Row, days: number) => ({
    completed: true,
    completed_by: by.id,
    completed_on: daysAgo(days),
    assignees: [by.id],
  });
  const mine = { assignees: [mara.id] };

  // Overdue, today, this week, later, without a date: something in every part of the user's own list.
  const photos = task(website, 'In progress', 'Choose photos for the home page', {
    id: 't_photos_demo',
    assignees: [mara.id, ana.id],
    due_date: day(-2),
    start_date: day(-6, 9),
    labels: [labels.high, labels.design],
    milestone: milestones.design.id,
    description:
      'We need **five pictures** that still look good on a phone:\n\n- the counter in the morning\n- hands and beans\n- one of the hall\n\nPriya sends her selection from the shoot.',
    fields: [
      { id: fields.channel, value: 'Online shop' },
      { id: fields.cost, value: 450 },
      { id: fields.reviewer, value: [ana.id] },
    ],
    story_points: 3,
  });
  const supplier = task(roastery, 'To do', 'Answer the supplier about the grinder', {
    ...mine,
    due_date: day(-1),
    labels: [labels.supplier],
  });
  const launchText = task(website, 'Review', 'Read the launch text once more', {
    id: 't_launch_demo',
    ...mine,
    due_date: day(0, 23),
    labels: [labels.copy, labels.medium],
    milestone: milestones.design.id,
    story_points: 1,
  });
  const order14 = task(everyday, 'To do', 'Order oat milk and paper cups', {
    ...mine,
    due_date: day(0, 23),
  });
  const tasting = task(menu, 'In progress', 'Second tasting: pumpkin or plum?', {
    assignees: [mara.id, jonas.id],
    due_date: day(1, 11),
    labels: [labels.customer],
    milestone: milestones.tasting.id,
  });
  const checkout = task(website, 'To do', 'Sketch the checkout in three steps', {
    ...mine,
    start_date: day(1, 9),
    due_date: day(3),
    labels: [labels.design],
    milestone: milestones.design.id,
    story_points: 5,
  });
  task(wholesale, 'To do', 'Call the café at the old pier', {
    ...mine,
    due_date: day(4, 10),
    reminder: day(4, 9),
  });
  // Depends on the checkout sketch, so that task has to be made first. Day 20 lies within the
  // Building milestone, which runs from day 10 to 38.
  const launch = task(website, 'To do', 'Set up the shop for the first hundred orders', {
    assignees: [mara.id, jonas.id],
    start_date: day(12, 9),
    due_date: day(20),
    milestone: milestones.build.id,
    dependency: checkout.id,
    story_points: 8,
    fields: [{ id: fields.effort, value: 4 }],
  });
  task(roastery, 'To do', 'Invite the neighbours to the first roast', {
    ...mine,
    due_date: day(33),
    milestone: milestones.firstBatch.id,
  });
  task(everyday, 'To do', 'Sort out the old price lists', mine);
  task(website, 'Ideas', 'A map of the farms that we buy from', {
    ...mine,
    milestone: milestones.ideas.id,
    labels: [labels.low],
  });

  // What the others do.
  const { concept, design, build, ideas, tasting: rounds, opening } = milestones;
  // Project, list, name, assignees, due day, milestone and extras. Here rounds is the milestone,
  // as tasting already names a task. addSchedules finds several of these by name, so a new name
  // here needs the same change there.
  const others: [Row, string, string, Row[], number | null, Row?, Record<string, unknown>?][] = [
    [
      website,
      'In progress',
      'Colours and type for small screens',
      [ana],
      2,
      design,
      { labels: [labels.design] },
    ],
    [website, 'To do', 'Product pages: one layout for beans and mugs', [ana], 7, design],
    [website, 'Review', 'Photo shoot: final selection', [guest], 1, design],
    [website, 'Ideas', 'Subscriptions with a pause button', [], null, ideas, { labels: [labels.customer] }],
    [menu, 'To do', 'Recipe cards for the baristas', [ana], 6],
    [menu, 'To do', 'Find a baker for the chestnut cake', [jonas], -3, rounds],
    [menu, 'In progress', 'Cost of each drink', [jonas], 5],
    [roastery, 'In progress', 'Permit for the chimney', [jonas], 8, opening, { labels: [labels.high] }],
    [roastery, 'To do', 'Floor plan with the electrician', [jonas], 10, opening],
    [roastery, 'To do', 'Compare three roasters', [jonas, ana], 14, opening],
    [wholesale, 'In progress', 'Price list for next year', [jonas], 9],
    [everyday, 'To do', 'Descale the big machine', [ana], 2],
  ];
  for (const [project, list, name, assigned, due, milestone, more] of others) {
    // The test is for null and not for falsy values, because 0 is a real due day: today.
    const due_date = due === null ? null : day(due);
    const assignees = assigned.map(({ id }) => id);
    task(project, list, name, {
      created_by: jonas.id,
      assignees,
      due_date,
      milestone: milestone?.id ?? null,
      ...more,
    });
  }
  task(website, 'To do', 'Payment by invoice for cafés', {
    id: 't_invoice_demo',
    assignees: [jonas.id],
    due_date: day(25),
    milestone: build.id,
    labels: [labels.blocked],
    hidden: ['client'],
  });

  const past: [Row, string, Row, number, Row?][] = [
    [website, 'Ask ten regulars what they miss', mara, 30, concept],
    [website, 'Decide on the shop software', jonas, 21, concept],
    [website, 'One sentence that says who we are', mara, 14, concept],
    [website, 'Book the photographer', ana, 9, design],
    [menu, 'First tasting', mara, 5, rounds],
    [roastery, 'Sign the lease', mara, 18, opening],
    [everyday, 'Write the rota for this month', mara, 1],
    [everyday, 'New lamp for the back room', ana, 3],
  ];
  for (const [project, name, by, days, milestone] of past) {
    // Due on the day it was finished. The days fall within the milestones: 30, 21 and 14 days ago
    // lie in Concept, which ran from day -45 to -12.
    const place = { due_date: day(-days), milestone: milestone?.id ?? null };
    task(project, 'Done', name, { ...finished(by, days), ...place });
  }
  task(everyday, 'Done', 'Return the rented tables', {
    ...finished(mara, 40),
    archived: true,
    archived_at: daysAgo(20),
  });
  task(festival, 'Done', 'Thank the volunteers', finished(mara, 70));

  // Details to look at.
  subtask(photos, 'Collect everything from the shoot', finished(guest, 3));
  // The first open subtask of the photos; addTaskDetails picks it by that and gives it checklists.
  subtask(photos, 'Pick twelve, then five', { assignees: [mara.id], due_date: day(1) });
  subtask(photos, 'Ask everyone who can be seen in them', { assignees: [ana.id] });
  subtask(checkout, 'What do we ask for, and why?', mine);
  subtask(checkout, 'Try it with one thumb', mine);
  // Links are written on both sides by hand, which is why they wait until both tasks exist.
  launchText.linked_tasks = [photos.id];
  photos.linked_tasks = [launchText.id];

  const checklist = (of: Row, name: string, items: [string, boolean][]) => {
    const row = blank.checklist({ name, task_id: of.id });
    row.items = items.map(([item, completed], index) =>
      blank.checklist_item({ checklist_id: row.id, name: item, completed, order: index }),
    );
    team.checklists.set(row.id, row);
  };
  checklist(photos, 'Each picture', [
    ['Sharp on a small screen', true],
    ['Room for the title', true],
    ['Under 200 KB', false],
  ]);
  checklist(order14, 'Usual order', [
    ['Oat milk, 24 litres', false],
    ['Cups, 0.2 and 0.3', false],
  ]);

  const rule = blank.rule({
    source_task: order14.id,
    project: everyday.id,
    schedule: { t: [9 * 3600], d: [2] },
    created_by: mara.id,
  });
  team.rules.set(rule.id, rule);

  for (const [name, given] of [
    ['Book the train to Gothenburg', { due_date: day(2) }],
    ['Birthday present for Elin', { due_date: day(5) }],
    ['Read the book that Jonas lent me', {}],
    ['Renew the parking permit', finished(mara, 2)],
  ] as [string, Record<string, unknown>][]) {
    // Mara's private tasks skip the task helper, so they get no project, group or number here. The
    // assignees come last and hold even for the finished one.
    add({ name, created_at: daysAgo(8), ...given, assignees: [mara.id] });
  }

  const entry = (of: Row, by: Row, start: string, minutes: number | null, description = '') => {
    // Null minutes give a null end, and the key is then left out, which is how an entry stays
    // running; 0 minutes would have the same effect.
    const end = minutes && new Date(Date.parse(start) + minutes * 60_000).toISOString();
    const row = blank.time_entry({
      task: of.id,
      project: of.project,
      user: by.id,
      start,
      description,
      ...(end ? { end } : {}),
    });
    team.time.set(row.id, row);
  };
  entry(photos, mara, minutesAgo(25), null, 'Second round');
  [1, 2, 6, 8, 9, 13, 15, 20].forEach((days, index) => {
    // For index 0 Mara works 45 minutes on the photos from 9 o'clock yesterday; for index 7 it is
    // 150 minutes on the launch text from 10 o'clock, 20 days ago. The hour cycles through 9, 10
    // and 11.
    entry(index % 2 ? launchText : photos, mara, day(-days, 9 + (index % 3)), 45 + index * 15);
    entry(index % 2 ? tasting : supplier, index % 2 ? jonas : ana, day(-days, 13), 60 + index * 10);
  });

  // These are the same objects that the map holds, so later steps change the team through them.
  return { photos, supplier, launchText, tasting, checkout, launch };
}

export type DemoTasks = ReturnType<typeof addTasks>;
