import { blank } from '../blank';
import { newId, type Team } from '../world';
import { day } from './dates';

export interface LargeProjectSize {
  /** the wholesale project has everybody in it, and so much of everything else */
  milestones?: number;
  milestoneTasks?: number;
  folderFiles?: number;
}

export function addLargeProject(team: Team, size: LargeProjectSize): void {
  const { milestones = 0, milestoneTasks = 0, folderFiles = 0 } = size;
  if (!milestones && !milestoneTasks && !folderFiles) return;
  const project = team.projects.get('p_wholesale')!;
  project.members = [...team.members.keys()].filter((id) => id !== project.owner);
  const list = [...team.task_groups.values()].find((group) => group.project === project.id)!;

  const added = Array.from({ length: milestones }, (_, index) => {
    const name = `Milestone ${index + 1}`;
    const dates = { start: day(index), end: day(index + 7) };
    const milestone = blank.milestone({ id: newId(), name, project: project.id, ...dates, order: index });
    team.milestones.set(milestone.id, milestone);
    return milestone.id;
  });
  for (let index = 0; index < milestoneTasks; index++) {
    const task = blank.task({
      id: newId(),
      name: `Step ${index + 1}`,
      nice_id: `WHO-${1000 + index}`,
      project: project.id,
      task_group: list.id,
      milestone: added[0],
      order: index,
      order_milestone: index,
      created_by: project.owner,
    });
    team.tasks.set(task.id, task);
  }

  if (!folderFiles) return;
  const folder = blank.folder({
    name: 'Archive',
    type: 'file',
    project_id: project.id,
    parent_folder: project.file_root_folder,
  });
  team.folders.set(folder.id, folder);
  for (let index = 0; index < folderFiles; index++) {
    const file = blank.file({
      name: `Invoice ${index + 1}.pdf`,
      url: `/uploads/invoice-${index + 1}.pdf`,
      size: 1000 + index,
      project: project.id,
      folder: folder.id,
      uploader: project.owner,
      created_at: day(-index),
    });
    team.files.set(file.id, file);
  }
}
