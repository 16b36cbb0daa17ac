import { Children, cloneElement, isValidElement, memo, type ReactNode, useMemo } from 'react';
import { extractId } from '@/core/utils';
import { fetchDiscussion } from '@/domain/discussions/actions';
import { makeGetDiscussion } from '@/domain/discussions/selectors';
import { fetchDoc } from '@/domain/docs/actions';
import { makeGetDoc } from '@/domain/docs/selectors';
import { fetchEmbed } from '@/domain/embeds/actions';
import { makeGetEmbed } from '@/domain/embeds/selectors';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { fetchFile } from '@/domain/files/actions';
import { makeGetFile } from '@/domain/files/selectors';
import { fetchFolder } from '@/domain/folders/actions';
import { makeGetFolder } from '@/domain/folders/selectors';
import { makeFindRecord } from '@/domain/list_selector';
import { fetchMessage } from '@/domain/messages/actions';
import { fetchMilestone } from '@/domain/milestones/actions';
import { makeGetMilestone } from '@/domain/milestones/selectors';
import { fetchProject } from '@/domain/projects/actions';
import { makeGetProject } from '@/domain/projects/selectors';
import { fetchSubteam } from '@/domain/subteams/actions';
import { makeGetSubteam } from '@/domain/subteams/selectors';
import { fetchTaskGroup } from '@/domain/task_groups/actions';
import { makeGetTaskGroup } from '@/domain/task_groups/selectors';
import { fetchTask } from '@/domain/tasks/actions';
import { makeGetTask } from '@/domain/tasks/selectors';
import { fetchUser } from '@/domain/users/actions';
import { makeGetUser } from '@/domain/users/selectors';
import { fetchRecursionRule, makeGetRecursionRule } from '@/domain/recursion_rules';
import type { DiscussionRecord, Id, MessageRecord, StoreMarks } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

// A container takes a record's id, fetches the record when the store lacks it, and hands it to its children:
//
//   <TaskContainer id={taskId}>
//     <TaskCard onPress={openTask} />
//   </TaskContainer>
//
// The children get the fields of the record as props, or `id` with a mark: `loading`, `error` (it could not be
// fetched) or `removed`. A function in place of children gets the same.

type Stored = StoreMarks & { id: Id };

/** A record, or the mark that stands for it. */
export type Handed<Item> = Partial<Omit<Item, 'id'>> & StoreMarks & { id: Id | null };

interface ContainerProps<Item> {
  /** the record itself will do */
  id: Id | { id?: Id | null } | null | undefined;
  children?: ReactNode | ((handed: Handed<Item>) => ReactNode);
}

interface Kind<Item> {
  find: (state: RootState, id: Id) => Item | undefined;
  fetch: (id: Id) => Promise<unknown>;
  /** whether there is nothing to show yet; by default while the record is being fetched */
  isLoading?: (record: Item) => unknown;
  /** what stands for a removed record; without it the children get what the store has kept of it */
  removed?: StoreMarks;
  /** Hands on the container's further props too, and under this name the record, whatever its state. */
  recordName?: string;
}

function getHanded<Item extends Stored>(id: Id | null, record: Item | undefined, kind: Kind<Item>) {
  const { isLoading = ({ loading }) => loading, removed } = kind;
  if (!record || isLoading(record)) return { id, loading: true };
  if (record.removed && removed?.error) return { id, ...removed };
  if (record.error) return { id, error: true };
  return record.removed && removed ? { id, ...removed } : record;
}

function makeContainer<Item extends Stored, FurtherProps = unknown>(name: string, kind: Kind<Item>) {
  function Container({ id: given, children, ...others }: ContainerProps<Item> & FurtherProps) {
    const known = extractId(given);
    const id = known && known !== 'undefined' ? known : null; // an address may spell out a missing id
    const record = useFetchedRecord(id, kind.find, kind.fetch);
    const handed = useMemo(() => getHanded(id, record, kind) as Handed<Item>, [id, record]);

    if (typeof children === 'function') return children(handed);
    const props = kind.recordName ? { ...others, [kind.recordName]: record, ...handed } : handed;
    return Children.map(children, (child) => (isValidElement(child) ? cloneElement(child, props) : child));
  }
  Container.displayName = name;
  return memo(Container);
}

const REMOVED: StoreMarks = { removed: true };
/** For kinds whose readers tell a removed record from a failed one by both marks. */
const REMOVED_AS_ERROR: StoreMarks = { error: true, removed: true };

/** A record that was shown once stays while a fresh copy is on its way. */
const isLoadingFirst = ({ loading, name }: StoreMarks & { name?: string }) => loading && !name;

const findTask = makeGetTask();
export const TaskContainer = makeContainer('TaskContainer', {
  find: ({ tasks }, id) => findTask(tasks.items, id),
  fetch: fetchTask,
  isLoading: ({ name, error, removed }) => !name && !error && !removed,
  removed: REMOVED,
});

const findTaskGroup = makeGetTaskGroup();
export const TaskGroupContainer = makeContainer('TaskGroupContainer', {
  find: ({ taskGroups }, id) => findTaskGroup(taskGroups.items, id),
  fetch: fetchTaskGroup,
  removed: REMOVED_AS_ERROR,
});

const findMilestone = makeGetMilestone();
export const MilestoneContainer = makeContainer('MilestoneContainer', {
  find: ({ milestones }, id) => findMilestone(milestones.items, id),
  fetch: fetchMilestone,
  isLoading: ({ name, task_group, error, removed }) => !name && !task_group && !error && !removed,
  removed: REMOVED_AS_ERROR,
});

const findProject = makeGetProject();
export const ProjectContainer = makeContainer('ProjectContainer', {
  find: ({ projects }, id) => findProject(projects.items, id),
  fetch: fetchProject,
  removed: REMOVED,
});

const findSubteam = makeGetSubteam();
export const SubteamContainer = makeContainer('SubteamContainer', {
  find: ({ subteams }, id) => findSubteam(subteams.items, id),
  fetch: fetchSubteam,
  removed: REMOVED,
});

const findUser = makeGetUser();
/** Who has left the team is handed on as known before. */
export const UserContainer = makeContainer('UserContainer', {
  find: ({ users }, id) => findUser(users.items, id),
  fetch: fetchUser,
  isLoading: isLoadingFirst,
});

const findDiscussion = makeGetDiscussion();
export const DiscussionContainer = makeContainer<DiscussionRecord, Record<string, unknown>>(
  'DiscussionContainer',
  {
    find: ({ discussions }, id) => findDiscussion(discussions.items, id),
    fetch: fetchDiscussion,
    removed: REMOVED,
    recordName: 'discussion',
  },
);

const findMessage = makeFindRecord<MessageRecord>((message, id) => message.id === id);
export const MessageContainer = makeContainer('MessageContainer', {
  find: ({ messages }, id) => findMessage(messages.items, id),
  fetch: fetchMessage,
  removed: REMOVED,
});

const findRecursionRule = makeGetRecursionRule();
export const RecursionRuleContainer = makeContainer('RecursionRuleContainer', {
  find: ({ recursionRules }, id) => findRecursionRule(recursionRules.items, id),
  fetch: fetchRecursionRule,
  // Whoever edits a rule goes on with it while a fresh copy comes.
  isLoading: ({ loading, type }) => loading && !type,
  removed: REMOVED,
});

const findDoc = makeGetDoc();
export const DocContainer = makeContainer('DocContainer', {
  find: ({ docs }, id) => findDoc(docs.items, id),
  fetch: (id) => fetchDoc(id),
  isLoading: isLoadingFirst, // each opening fetches the doc, and its title must not blink
  removed: REMOVED,
});

const findFile = makeGetFile();
export const FileContainer = makeContainer('FileContainer', {
  find: ({ files }, id) => findFile(files.items, id),
  fetch: fetchFile,
  removed: REMOVED,
});

const findFolder = makeGetFolder();
export const FolderContainer = makeContainer('FolderContainer', {
  find: ({ folders }, id) => findFolder(folders.items, id),
  fetch: fetchFolder,
  isLoading: isLoadingFirst,
});

const findEmbed = makeGetEmbed();
export const EmbedContainer = makeContainer('EmbedContainer', {
  find: ({ embeds }, id) => findEmbed(embeds.items, id),
  fetch: fetchEmbed,
  isLoading: ({ loading, title }) => loading && !title,
});
