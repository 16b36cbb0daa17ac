// Tasks name records of many other kinds and follow their changes.

import { markUnfetched } from '@/store/fetch_state';
import { changeBuckets, on, onItems, type Reactions } from '@/store/entity_slice';
import { changeRecord, changeRecords, putFirst, withFields, withIds, withoutIds } from '@/store/record_list';
import type { FileRecord, Id, IsoDate, TaskRecord } from '@/store/records';
import {
  commentUpkeep,
  customFieldRemoval,
  customFieldValues,
  labelUpkeep,
  memberUpkeep,
  ruleUpkeep,
} from '@/store/upkeep';

import type { TasksState } from './query_keys';

type Tasks = TaskRecord[];

const onTasks = onItems<TaskRecord>;

export const upkeepReactions: Reactions<TasksState> = {
  TASK_GROUP_MOVE_ALL_TASKS_REQUESTED: onTasks(
    (tasks, { sourceTaskGroupId, targetTaskGroupId, targetProjectId }) =>
      changeRecords(tasks, (task) =>
        task.task_group === sourceTaskGroupId
          ? { ...task, task_group: targetTaskGroupId, project: targetProjectId }
          : task,
      ),
  ),

  MILESTONE_TIE_TASKS_REQUESTED: onTasks((tasks, { milestoneId, tasks: taskIds }) =>
    changeRecords(tasks, (task) =>
      taskIds.includes(task.id) ? withFields(task, { milestone: milestoneId }) : task,
    ),
  ),
  ...on(
    ['MILESTONE_REMOVE_SUCCEEDED', 'MILESTONE_REMOVE_SOCKET'],
    onTasks((tasks, { milestoneId }) =>
      changeRecords(tasks, (task) => (task.milestone === milestoneId ? { ...task, milestone: null } : task)),
    ),
  ),
  MILESTONE_UPDATE_REQUESTED: onTasks((tasks, { milestoneId, milestoneProps }) =>
    keepInMilestone(tasks, milestoneId, milestoneProps),
  ),
  MILESTONE_UPDATE_SOCKET: onTasks((tasks, { milestoneId, milestone }) =>
    keepInMilestone(tasks, milestoneId, milestone),
  ),

  ...commentUpkeep('task', ({ subtype }) => subtype),

  FILE_ADD_SOCKET: onTasks((tasks, { file }) =>
    changeRecord(tasks, file?.task, (task) => ({
      ...task,
      attachments: putFirst<FileRecord>(task.attachments ?? [], file),
    })),
  ),
  FILE_REMOVE_SOCKET: onTasks((tasks, { fileId }) => dropAttachments(tasks, [fileId])),
  FILES_REMOVE_SOCKET: onTasks((tasks, { fileIds }) => dropAttachments(tasks, fileIds)),
  ...on(
    ['DOC_REMOVE_REQUESTED', 'DOC_REMOVE_SOCKET'],
    onTasks((tasks, { docId }) =>
      changeRecords(tasks, (task) => withFields(task, { documents: withoutIds(task.documents, [docId]) })),
    ),
  ),

  ...labelUpkeep,
  ...customFieldValues('task'),
  CUSTOM_FIELD_REMOVE_SOCKET: customFieldRemoval(),
  ...memberUpkeep('assignees'),

  CHECKLIST_ADD_SOCKET: onTasks((tasks, { taskId, checklist }) =>
    changeRecord(tasks, taskId, (task) =>
      withFields(task, { checklists: withIds(task.checklists, [checklist.id]) }),
    ),
  ),
  ...on(
    ['CHECKLIST_REMOVE_REQUESTED', 'CHECKLIST_REMOVE_SOCKET'],
    onTasks((tasks, { checklistId }) =>
      changeRecords(tasks, (task) =>
        withFields(task, { checklists: withoutIds(task.checklists, [checklistId]) }),
      ),
    ),
  ),
  ...ruleUpkeep('source_task'),

  PROJECT_UPDATE_SOCKET: (state, { projectId, project = {} }) => {
    if (project.nice_id) {
      const items = changeRecords(state.items, (task) =>
        task.project === projectId && task.nice_id
          ? withFields(task, { nice_id: `${project.nice_id}-${task.nice_id.split('-').pop()}` })
          : task,
      );
      return items === state.items ? state : { ...state, items };
    }
    if (project.archived) return archiveProject(state, { projectId });
    // Its tasks count again, also in lists that were fetched without them.
    return project.archived === false ? { ...state, fetchInfo: markUnfetched(state.fetchInfo) } : state;
  },
  // The project itself is gone, or the user has lost it.
  ...on(['PROJECT_REMOVE_REQUESTED', 'PROJECT_REMOVE_SOCKET', 'PROJECT_KICK_SOCKET'], archiveProject),
};

type Time = IsoDate | number | Date | null | undefined;

/** Due dates follow a milestone that moves; a plain list of tasks binds none. */
function keepInMilestone(
  tasks: Tasks,
  milestoneId: Id,
  { start, end, is_list }: { start?: Time; end?: Time; is_list?: boolean },
): Tasks {
  if (is_list || (!start && !end)) return tasks;
  return changeRecords(tasks, (task) => {
    if (task.milestone !== milestoneId || !task.due_date) return task;
    const due = new Date(task.due_date);
    const bound = start && due < new Date(start) ? start : end && due > new Date(end) ? end : null;
    return bound ? { ...task, due_date: new Date(bound).toISOString() } : task;
  });
}

/** Addresses of one picture may differ in their query. */
const getPath = (address: string | null | undefined) => address?.split('?')[0];

/** The card's picture is one of the attachments, named by one of its addresses. */
const isPicture = (banner: string, { url, download, original_download, thumbnail }: FileRecord) =>
  [url, download, original_download, thumbnail].some((address) => getPath(address) === getPath(banner));

const dropAttachments = (tasks: Tasks, fileIds: Id[]): Tasks =>
  changeRecords(tasks, (task) => {
    const { attachments = [], banner } = task;
    const removed = attachments.filter(({ id }) => fileIds.includes(id));
    if (!removed.length) return task;
    return {
      ...task,
      attachments: attachments.filter((file) => !removed.includes(file)),
      banner: banner && removed.some((file) => isPicture(banner, file)) ? null : banner,
    };
  });

function archiveProject(state: TasksState, { projectId }: { projectId: Id }): TasksState {
  const isOfProject = ({ project }: TaskRecord) => project === projectId;
  if (!state.items.some(isOfProject)) return state;
  const items = changeRecords(state.items, (task) =>
    isOfProject(task) ? withFields(task, { archived: true }) : task,
  );
  // Its open tasks are fetched again when a screen next asks.
  return changeBuckets({ ...state, items }, [['project', projectId]], () => ({
    loading: false,
    fetched: false,
    error: false,
  }));
}
