import {
  CAPTION_KEYS,
  makeGetScreenGroups,
  type ScreenGroupsInput,
  sortForBoard,
} from '@/tasks/screen_groups';
import type { TaskRecord } from '@/store/records';

// How long a board of 5,000 open tasks in 20 columns takes to sort and group, at first and after one task has changed.

const TASKS = 5_000;
const COLUMNS = 20;
const ROUNDS = 100;
const DAY = 24 * 60 * 60 * 1000;

const tasks: TaskRecord[] = Array.from({ length: TASKS }, (_, index) => ({
  id: `task${index}`,
  nice_id: `WEB-${index}`,
  name: `Task ${index}`,
  project: `project${index % COLUMNS}`,
  task_group: index % 10 === 9 ? null : `group${index % COLUMNS}`,
  task: index % 10 === 9 ? `task${index - 1}` : null,
  milestone: `list${index % COLUMNS}`,
  order: (index * 7919) % TASKS,
  order_milestone: (index * 104_729) % TASKS,
  assignees: [`user${index % COLUMNS}`],
  labels: index % 3 ? [`label${index % COLUMNS}`] : [],
  due_date: index % 5 ? new Date(Date.now() + ((index % 90) - 10) * DAY).toISOString() : null,
}));

const columns = Array.from({ length: COLUMNS }, (_, index) => index);
const input: Omit<ScreenGroupsInput, 'groupBy' | 'tasks' | 'screenTasks'> = {
  tasksScreenType: 'team',
  users: columns.map((index) => ({ id: `user${index}`, name: `User ${index}` })),
  milestones: columns.map((index) => ({ id: `list${index}`, name: `List ${index}` })),
  taskGroups: columns.map((index) => ({ id: `group${index}`, name: `Status ${index}` })),
  labels: [],
  customFields: [],
  projects: columns.map((index) => ({ id: `project${index}`, name: `Project ${index}` })),
  selectedProjects: [],
  captions: CAPTION_KEYS,
  formatDate: String,
  quarterHour: 0,
};

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1]!;

function time(work: () => unknown) {
  const start = performance.now();
  work();
  return performance.now() - start;
}

console.log(`\nA board of ${TASKS} tasks in ${COLUMNS} columns, sorted and grouped: milliseconds`);
for (const groupBy of ['taskGroup', 'milestone', 'dueDate', 'assignees', 'labels', 'project']) {
  const getScreenGroups = makeGetScreenGroups();
  const group = (screenTasks: readonly TaskRecord[]) => {
    const sorted = sortForBoard(screenTasks, groupBy);
    getScreenGroups({ ...input, groupBy, tasks: sorted, screenTasks });
  };
  const first = Array.from({ length: 20 }, () => {
    const unknown = tasks.map((task) => ({ ...task }));
    return time(() => group(unknown));
  });
  const measureChanges = (getFields: (round: number) => Partial<TaskRecord>) => {
    let changing: readonly TaskRecord[] = tasks;
    group(changing);
    return median(
      Array.from({ length: ROUNDS }, (_, round) => {
        changing = changing.with(1234, { ...changing[1234]!, ...getFields(round) });
        return time(() => group(changing));
      }),
    );
  };
  const renamed = measureChanges((round) => ({ name: `Renamed ${round}` }));
  const moved = measureChanges((round) => ({ labels: [`label${round % COLUMNS}`] }));
  console.log(
    `  by ${groupBy.padEnd(10)} at first ${median(first).toFixed(2)}, a task renamed ${renamed.toFixed(2)}, ` +
      `tagged anew ${moved.toFixed(2)}`,
  );
}
