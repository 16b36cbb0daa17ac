import { blank } from '../blank';
import { addProject } from '../calls/projects';
import { notificationFor } from '../notify';
import type { Row, Team } from '../world';
import { daysAgo } from './dates';

export interface HomeSize {
  /** the user's older notifications, 300 without a word on them */
  notifications?: number;
  /** one in so many of them is unread, 60 without a word */
  unreadEvery?: number;
  /** shortcuts to projects of their own */
  favorites?: number;
}

const byName = (table: Map<string, Row>, name: string) =>
  [...table.values()].find((row) => row.name === name)!;

/** Shortcuts of every kind, and news that reaches back for months. */
export function addHome(
  team: Team,
  { notifications = 300, unreadEvery = 60, favorites = 0 }: HomeSize,
): void {
  const created_by = team.record.owner;
  const website = 'p_website';
  const relaunch = byName(team.favorite_folders, 'Relaunch').id;
  const [embed] = team.embeds.values();
  const [hall] = [...team.files.values()].filter(({ project }) => project === 'p_roastery');
  const ofProjects = Array.from({ length: favorites }, (_, index) => {
    const name = `Shortcut ${index + 1}`;
    return {
      type: 'module',
      project_id: addProject(team, { name, owner: created_by }).id,
      resource_id: 'tasks',
    };
  });
  [
    { type: 'projectEmbed', project_id: website, resource_id: embed!.id, folder_id: relaunch },
    { type: 'docFolder', project_id: website, resource_id: byName(team.folders, 'Launch').id },
    { type: 'fileFolder', project_id: website, resource_id: byName(team.folders, 'Photos').id },
    { type: 'file', project_id: 'p_roastery', resource_id: hall!.id, name: 'The empty hall' },
    { type: 'personalNotes' },
    ...ofProjects,
  ].forEach((favorite, index) => {
    const row = blank.favorite({ ...favorite, order: 3 + index, created_by });
    team.favorites.set(row.id, row);
  });

  const me = team.members.get(created_by)!;
  const jonas = team.members.get('m_jonas_demo')!;
  const tasks = [...team.tasks.values()].filter(({ project, task }) => project && !task);
  for (let index = 0; index < notifications; index++) {
    const task = tasks[index % tasks.length]!;
    const occasion = {
      type: 'task',
      action: 'complete',
      by: jonas,
      about: { id: task.id, type: 'Task' as const, name: task.name, due_date: task.due_date },
      project: task.project,
    };
    const row = {
      ...notificationFor(team, me, occasion),
      is_read: (index + 1) % unreadEvery > 0,
      created_at: daysAgo(6 + index / 2),
    };
    team.notifications.set(row.id, row);
  }
}
