import { remind } from './notify';
import type { World } from './world';

/** Notifies of the reminders and due dates that lie after `from` and not after `to`. */
export function tellWhatIsDue(world: World, from: Date, to: Date): void {
  const hasCome = (date: string | null) => !!date && new Date(date) > from && new Date(date) <= to;
  for (const team of world.teams.values()) {
    for (const task of team.tasks.values()) {
      if (task.completed || task.archived || team.projects.get(task.project)?.archived) continue;
      if (hasCome(task.reminder)) remind(world, team, task, 'alert');
      if (hasCome(task.due_date)) remind(world, team, task, 'overdue');
    }
  }
}

/** Looks once a minute, and gives what ends it. */
export function watchTheClock(world: World): () => void {
  let last = new Date();
  const timer = setInterval(() => {
    const now = new Date();
    tellWhatIsDue(world, last, now);
    last = now;
  }, 60_000);
  return () => clearInterval(timer);
}
