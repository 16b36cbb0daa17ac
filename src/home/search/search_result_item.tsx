import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { SearchResultKind } from '@/api/search';
import type { Theme } from '@/core/theme';
import {
  DocContainer,
  FileContainer,
  MessageContainer,
  MilestoneContainer,
  TaskContainer,
  type Handed,
} from '@/domain/containers';
import { fetchDiscussion } from '@/domain/discussions/actions';
import { makeGetDiscussion } from '@/domain/discussions/selectors';
import { fetchDoc } from '@/domain/docs/actions';
import { getDocLastUpdate } from '@/domain/docs/members';
import { makeGetDoc } from '@/domain/docs/selectors';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { fetchFile } from '@/domain/files/actions';
import { makeGetFile } from '@/domain/files/selectors';
import { convertBytesToHumanReadable } from '@/domain/files/types';
import { makeFindRecord } from '@/domain/list_selector';
import { fetchMessage } from '@/domain/messages/actions';
import { fetchProject } from '@/domain/projects/actions';
import { makeGetProject } from '@/domain/projects/selectors';
import { fetchTask } from '@/domain/tasks/actions';
import { makeGetTask } from '@/domain/tasks/selectors';
import type {
  DocRecord,
  FileRecord,
  Id,
  MessageRecord,
  MilestoneRecord,
  StoreMarks,
  TaskRecord,
} from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TaskListItem } from '@/tasks/list/task_row';
import { DateTimeText } from '@/ui/date_time_text';
import { Message } from '@/shared/discussion';
import { DocIcon, FileIcon, MilestoneIcon, type IconProps } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { UserName } from '@/shared/people/user_name';
import { Card, CardPlaceholder, GoneCard } from './card';
import { getDocLink, getFileLink, getMessageLink, getMilestoneLink, getTaskLink } from './links';

interface SearchResultItemProps {
  type: SearchResultKind;
  id: Id;
  /** called with the web path of the record */
  onPress: (path: string) => void;
}

/** A hit: the search gives its id alone, so its record is fetched first. */
export function SearchResultItem({ type, id, onPress }: SearchResultItemProps) {
  switch (type) {
    case 'project_message':
    case 'chat_message':
    case 'comment':
      return <MessageContainer id={id}>{drawer(SearchResultItemMessage, onPress)}</MessageContainer>;
    case 'task':
    case 'subtask':
      return <TaskContainer id={id}>{drawer(SearchResultItemSubtask, onPress)}</TaskContainer>;
    case 'file':
      return <FileContainer id={id}>{drawer(SearchResultItemFile, onPress)}</FileContainer>;
    case 'document':
      return <DocContainer id={id}>{drawer(SearchResultItemDoc, onPress)}</DocContainer>;
    case 'milestone':
      return <MilestoneContainer id={id}>{drawer(SearchResultItemMilestone, onPress)}</MilestoneContainer>;
    default:
      return null;
  }
}

interface ResultProps<Item> {
  record: Item;
  onPress: (path: string) => void;
}

/** Draws what a container hands on: the record, or what stands for it. */
function drawer<Item>(Result: ComponentType<ResultProps<Item>>, onPress: (path: string) => void) {
  return function drawHit(handed: Handed<Item>) {
    if (handed.loading && !isKnown(handed)) return <CardPlaceholder />;
    if (handed.error || handed.removed) return <GoneCard removed={handed.removed} />;
    return <Result record={handed as Item} onPress={onPress} />;
  };
}

/** What is being fetched for the first time has nothing but marks; a fresh copy comes while the old one stays. */
const isKnown = (record: object) => 'name' in record || 'created_at' in record;

/** A related record, asked for when the store lacks it; nothing until it is there. */
function useRelated<Item extends StoreMarks & { id: Id }>(
  id: Id | null | undefined,
  [find, fetch]: readonly [(state: RootState, id: Id) => Item | undefined, (id: Id) => Promise<unknown>],
): Item | undefined {
  const record = useFetchedRecord(id, find, fetch);
  return record && isKnown(record) && !record.error && !record.removed ? record : undefined;
}

const findProject = makeGetProject();
const PROJECT = [({ projects }: RootState, id: Id) => findProject(projects.items, id), fetchProject] as const;
const findTask = makeGetTask();
const TASK = [({ tasks }: RootState, id: Id) => findTask(tasks.items, id), fetchTask] as const;
const findFile = makeGetFile();
const FILE = [({ files }: RootState, id: Id) => findFile(files.items, id), fetchFile] as const;
const findDoc = makeGetDoc();
const DOC = [({ docs }: RootState, id: Id) => findDoc(docs.items, id), (id: Id) => fetchDoc(id)] as const;
const findChat = makeGetDiscussion();
const CHAT = [
  ({ discussions }: RootState, id: Id) => findChat(discussions.items, id),
  fetchDiscussion,
] as const;
const findMessage = makeFindRecord<MessageRecord>((message, id) => message.id === id);
const MESSAGE = [({ messages }: RootState, id: Id) => findMessage(messages.items, id), fetchMessage] as const;

type Named = { name?: string | null; archived?: boolean };

const getName = (record?: Named) => record?.name && `${record.name}${record.archived ? ' (Archived)' : ''}`;

const useProjectName = (projectId?: Id | null) => getName(useRelated(projectId, PROJECT));

function SearchResultItemMessage({ record, onPress }: ResultProps<MessageRecord>) {
  const styles = useStyled(makeStyles);
  const first = useRelated(record.thread, MESSAGE);
  const chat = useRelated(record.chat ?? first?.chat, CHAT);
  const task = useRelated(record.task, TASK);
  const file = useRelated(record.file, FILE);
  const doc = useRelated(record.document, DOC);
  const place = chat ?? task ?? file ?? doc;
  const projectName = useProjectName(place?.project);
  const placeName = getName(place);
  const link = getMessageLink(record, { task, file, doc, chat });
  return (
    <Card
      indent={48}
      metaItems={[
        <>
          Created at <Day>{record.created_at}</Day>
        </>,
        projectName,
        // A project's chat often has the project's name.
        placeName !== projectName && placeName,
      ]}
      onPress={link ? () => onPress(link) : undefined}
    >
      {/* Here it can only be opened. */}
      <View style={styles.still}>
        <Message
          currentMessage={record}
          timeFormat="time"
          showThreadCTA={false}
          containerStyle={styles.message}
        />
      </View>
    </Card>
  );
}

function SearchResultItemSubtask({ record, onPress }: ResultProps<TaskRecord>) {
  const styles = useStyled(makeStyles);
  const parent = useRelated(record.task, TASK);
  const projectId = parent ? parent.project : record.project;
  const open = () => onPress(getTaskLink(record, parent));
  return (
    <Card hasOwnControl indent={32} metaItems={[useProjectName(projectId)]} onPress={open}>
      <TaskListItem
        id={record.id}
        name={record.name}
        completed={record.completed}
        completedBy={record.completed_by}
        completedOn={record.completed_on}
        dueDate={record.due_date}
        taskGroup={record.task_group}
        labels={record.labels}
        niceId={record.task ? undefined : record.nice_id}
        projectId={projectId}
        users={record.assignees}
        isFirst
        containerStyle={styles.task}
        onPress={open}
        // Here a task can only be opened, also by its box.
        selectListDisabled
        onComplete={open}
        onUncomplete={open}
      />
    </Card>
  );
}

function SearchResultItemFile({ record, onPress }: ResultProps<FileRecord>) {
  const { created_at, uploader, size } = record;
  return (
    <Card
      indent={NAME_INDENT}
      metaItems={[
        <>
          <Day>{created_at}</Day> by <UserName id={uploader} />
        </>,
        convertBytesToHumanReadable(size ?? 0),
        useProjectName(record.project),
      ]}
      onPress={() => onPress(getFileLink(record))}
    >
      <Name record={record} icon={FileIcon} />
    </Card>
  );
}

function SearchResultItemDoc({ record, onPress }: ResultProps<DocRecord>) {
  const { userId, date } = getDocLastUpdate(record.members, record.author, record.created_at);
  return (
    <Card
      indent={NAME_INDENT}
      metaItems={[
        <>
          Updated at <Day>{date}</Day> by <UserName id={userId} />
        </>,
        useProjectName(record.project),
      ]}
      onPress={() => onPress(getDocLink(record))}
    >
      <Name record={record} icon={DocIcon} />
    </Card>
  );
}

const SearchResultItemMilestone = ({ record, onPress }: ResultProps<MilestoneRecord>) => (
  <Card
    indent={NAME_INDENT}
    metaItems={[useProjectName(record.project)]}
    onPress={() => onPress(getMilestoneLink(record))}
  >
    <Name record={record} icon={MilestoneIcon} />
  </Card>
);

/** An icon and the gap beside it. */
const NAME_INDENT = 26;

function Name({ record, icon: Icon }: { record: Named; icon: ComponentType<IconProps> }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.named}>
      <Icon size={18} color={styles.icon.color} style={styles.kind} />
      <Text style={styles.name}>{getName(record)}</Text>
    </View>
  );
}

function Day({ children }: { children?: string | number }) {
  const styles = useStyled(makeStyles);
  return (
    <DateTimeText format="date" style={styles.icon}>
      {children}
    </DateTimeText>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    still: { pointerEvents: 'none' },
    message: {
      marginHorizontal: 0,
      paddingHorizontal: 0,
      paddingTop: 0,
      paddingBottom: 0,
      backgroundColor: 'transparent',
    },
    task: { minHeight: 0, paddingHorizontal: 0, backgroundColor: 'transparent' },
    named: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
    kind: { marginTop: 2 },
    name: { flexShrink: 1, minWidth: 0, fontSize: 16, lineHeight: 22, color: theme['text-basic-color'] },
    icon: { color: theme['text-hint-color'] },
  });
