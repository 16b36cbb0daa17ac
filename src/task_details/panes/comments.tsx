import { useSelector } from 'react-redux';
import { MentionSpecialSuggestion } from '@/core/enums';
import { makeGetProject } from '@/domain/projects/selectors';
import { useTask } from '@/domain/tasks/hooks';
import { makeGetResolvedProjectUsers } from '@/domain/users/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { Discussion } from '@/shared/discussion';

const findProject = makeGetProject();
const getUsers = makeGetResolvedProjectUsers();

/** Comments reach those who follow the task, too. */
const SPECIAL = Object.values(MentionSpecialSuggestion);

/** What is said about a task. */
export function TaskComments({ taskId }: { taskId: Id }) {
  const projectId = useTask(taskId)?.project;
  const users = useSelector((state: RootState) =>
    getUsers(findProject(state.projects.items, projectId), state.users.items),
  );
  return (
    <Discussion
      id={taskId}
      type="task"
      users={users}
      botUseUserName
      placeholderCount={7}
      allowedSpecialSuggestions={SPECIAL}
      inputPlaceholder="Post a comment…"
      emptyText="Don’t let it go unsaid! Post a comment to start a discussion. @Mention someone to notify them."
    />
  );
}
