import {
  makeGetNonArchivedTasks,
  makeGetSortedActiveProjectTasksAndSubtasks,
  makeGetSortedCompletedProjectTasksAndSubtasks,
  makeGetSortedCompletedUserTasksAndSubtasksWithPersonal,
  makeGetSortedOpenUserTasksAndSubtasksWithPersonal,
} from '@/domain/tasks/selectors';
import type { TaskRecord } from '@/store/records';

// How long the task selectors take after one task has changed, in a team of 10,000 tasks, 200 projects and 500
// members. The user has a tenth of all tasks, and so has the project: far more than is usual.

const TASKS = 10_000;
const ROUNDS = 300;
const DAY = 24 * 60 * 60 * 1000;
const START = Date.parse('2024-05-01T09:00:00.000Z');

const toIso = (days: number) => new Date(START + days * DAY).toISOString();

const tasks: TaskRecord[] = Array.from({ length: TASKS }, (_, index) => {
  const isBig = index % 10 === 3;
  const isSubtask = index % 5 === 4;
  const completed = index % 4 === 0;
  return {
    id: `task${index}`,
    nice_id: `WEB-${index}`,
    name: `Task ${index}`,
    project: isBig ? 'project0' : `project${index % 200}`,
    task_group: isSubtask ? null : `group${index % 800}`,
    task: isSubtask ? `task${index - 1}` : null,
    order: (index * 7919) % TASKS,
    assignees: [`user${index % 500}`, ...(index % 10 < 2 ? ['me'] : [])],
    due_date: index % 3 ? toIso((index * 31) % 365) : null,
    created_at: toIso(-index / 100),
    created_by: `user${index % 500}`,
    completed,
    completed_on: completed ? toIso(-((index * 17) % 365)) : null,
    completed_by: completed ? (index % 10 < 2 ? 'me' : `user${index % 500}`) : null,
    archived: index % 50 === 7,
    accessible: true,
  };
});

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1]!;

/** In milliseconds, after a change of one task each time. */
function measure(
  read: (items: readonly TaskRecord[]) => unknown,
  changed: number,
  change: Partial<TaskRecord>[],
) {
  let items = tasks;
  read(items);
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    items = items.with(changed, { ...items[changed]!, ...change[round % change.length] });
    const start = performance.now();
    read(items);
    times.push(performance.now() - start);
  }
  return median(times);
}

const pass = measure((items) => items.filter((task) => !task.removed && !task.completed).length, 1, [{}]);

const getMyWork = makeGetSortedOpenUserTasksAndSubtasksWithPersonal();
const getMyCompleted = makeGetSortedCompletedUserTasksAndSubtasksWithPersonal();
const getProjectOpen = makeGetSortedActiveProjectTasksAndSubtasks();
const getProjectCompleted = makeGetSortedCompletedProjectTasksAndSubtasks();
const getAllTasks = makeGetNonArchivedTasks();

const readers: [name: string, read: (items: readonly TaskRecord[]) => readonly TaskRecord[]][] = [
  ['My Work, open', (items) => getMyWork(items, 'me')],
  ['My Work, completed', (items) => getMyCompleted(items, 'me')],
  ['Project, open', (items) => getProjectOpen(items, 'project0')],
  ['Project, completed', (items) => getProjectCompleted(items, 'project0')],
  ['All tasks', (items) => getAllTasks(items)],
];

const passes = (time: number) => `${time.toFixed(3)} ms (${(time / pass).toFixed(1)} passes)`;

console.log(
  `Task selectors after one of ${TASKS} tasks has changed; one plain pass takes ${pass.toFixed(3)} ms`,
);
for (const [name, read] of readers) {
  const result = read(tasks);
  const other = tasks.findIndex((task) => !result.includes(task));
  const shown = tasks.indexOf(result[result.length >> 1]!);
  const moved = [5, 300].map((days) => ({
    due_date: toIso(days),
    completed_on: tasks[shown]!.completed ? toIso(-days) : null,
    order: days,
  }));
  const firstTimes = Array.from({ length: 20 }, () => {
    const unknown = tasks.map((task) => ({ ...task }));
    const start = performance.now();
    read(unknown);
    return performance.now() - start;
  });
  console.log(`  ${name}, ${result.length} tasks`);
  console.log(`    another task changed    ${passes(measure(read, other, [{ name: 'A' }, { name: 'B' }]))}`);
  console.log(
    `    a shown task changed    ${passes(measure(read, shown, [{ labels: [] }, { labels: ['l1'] }]))}`,
  );
  console.log(`    a shown task moved      ${passes(measure(read, shown, moved))}`);
  console.log(`    read for the first time ${passes(median(firstTimes))}`);
}
