/*
 * Adds checklists, an embedded page and missing first lists to tasks and projects that are already
 * there, and can add many labels and subtasks for measurements. It finds its tasks by relation or
 * by name, so addTasks must have run. Changes to the rows it is given reach the team, since the
 * team's map holds the same objects.
 */
import { blank } from '../blank';
import { addFirstList } from '../calls/projects';
import type { Row, Team } from '../world';
import type { Pictures } from './pictures';
import type { DemoTasks } from './tasks';

export interface DetailsSize {
  /** tags of tasks */
  labels?: number;
  /** of the task about the map of the farms */
  subtasks?: number;
}

function addChecklist(team: Team, task: Row, name: string, items: readonly [string, boolean][]): void {
  const checklist = blank.checklist({ name, task_id: task.id });
  checklist.items = items.map(([item, completed], order) =>
    blank.checklist_item({ checklist_id: checklist.id, name: item, completed, order }),
  );
  team.checklists.set(checklist.id, checklist);
}

/** What only subtasks have, a task with a web page, and a list for each project to put its tasks in. */
export function addTaskDetails(team: Team, pictures: Pictures, { photos, launch }: DemoTasks): void {
  // The first open subtask in order of insertion: the one before it is completed, so this is "Pick
  // twelve, then five".
  const selection = [...team.tasks.values()].find(({ task, completed }) => task === photos.id && !completed)!;
  addChecklist(team, selection, 'Each picture', [
    ['Sharp on a small screen', true],
    ['Room for the title', true],
    ['Under 200 KB', false],
  ]);
  addChecklist(team, selection, 'Afterwards', [['Thank Priya', false]]);
  launch.embed_url = pictures.figures.url;

  for (const project of team.projects.values()) {
    // Milestones count as lists here, so the website with its five gets no other, while a project
    // without one does.
    const hasList = [...team.milestones.values()].some((milestone) => milestone.project === project.id);
    if (!hasList) addFirstList(team, project);
  }
}

const COLORS = ['#4682b4', '#008080', '#dd8d31', '#ffee7e', '#7527d3', '#ff735f'];

/** For measurements. */
export function addManyDetails(team: Team, { labels = 0, subtasks = 0 }: DetailsSize): void {
  for (let index = 1; index <= labels; index += 1) {
    // The colours repeat after six, and as index starts at 1, the first tag has the second colour.
    const label = blank.label({ name: `Tag ${index}`, color: COLORS[index % COLORS.length] });
    team.labels.set(label.id, label);
  }
  const parent = [...team.tasks.values()].find(({ name }) => name.startsWith('A map of the farms'))!;
  for (let order = 1; order <= subtasks; order += 1) {
    const { project, created_by } = parent;
    const subtask = blank.task({ name: `Step ${order}`, task: parent.id, project, created_by, order });
    team.tasks.set(subtask.id, subtask);
  }
}
