import { StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { SubteamContainer, TaskContainer, UserContainer } from '@/domain/containers';
import { getUsername } from '@/domain/discussions/titles';
import { useLabel } from '@/domain/labels';
import { LabelType } from '@/domain/notifications/rules';
import { modalStack, taskSingle } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id, UserRecord } from '@/store/records';
import { DiscussionName } from '../names/discussion_name';
import { MilestoneName } from '../names/milestone_name';
import { ProjectName } from '../names/project_name';
import { TaskGroupName } from '../names/task_group_name';
import { TaskName } from '../names/task_name';
import { useStyled } from '@/ui/use_styled';
import { type MentionKind, SPECIAL_MENTIONS } from './tokens';

type Person = Pick<UserRecord, 'name' | 'email' | 'removed'>;
const getHandle = (person: Person) => (person.name ? `@${person.name}` : getUsername(person));

// A tap on a mention leads nowhere, nor does it count as one on what stands around it.
const nowhere = () => undefined;

/** A member, or one of the words for several of them. With a `user` there is nothing to look up. */
export function MentionUser({ id, user }: { id: Id; user?: Person }) {
  const styles = useStyled(makeStyles);
  const isSpecial = SPECIAL_MENTIONS.some((word) => word === id);
  return (
    <Text role="none" onPress={nowhere} style={styles.mention}>
      {isSpecial ? `@${id}` : user ? getHandle(user) : <UserContainer id={id}>{getHandle}</UserContainer>}
    </Text>
  );
}

export function MentionLabel({ id }: { id: Id }) {
  const styles = useStyled(makeStyles);
  const label = useLabel(id);
  if (label?.type === LabelType.USER) return <Text style={styles.mention}>@{label.name}</Text>;
  return <Text style={styles.strong}>{label ? label.name : id}</Text>;
}

/** A task by its id or its number; a tap opens it. */
export function TaskMention({ id }: { id: string }) {
  const styles = useStyled(makeStyles);
  return (
    <TaskContainer id={id}>
      {(task) =>
        task.name && task.id && !task.removed ? (
          <Text
            role="link"
            style={styles.mention}
            onPress={() => showModal(modalStack(taskSingle({ taskId: task.id!, standalone: true })))}
          >
            {id}
          </Text>
        ) : (
          id
        )
      }
    </TaskContainer>
  );
}

const NAMES = {
  discussion: DiscussionName,
  project: ProjectName,
  taskgroup: TaskGroupName,
  task: TaskName,
  milestone: MilestoneName,
  subteam: ({ id }: { id: Id }) => <SubteamContainer id={id}>{({ name }) => name}</SubteamContainer>,
};

/** Draws one mention of a text; nothing for a kind that isn't known. */
export function getMentionComponent(
  kind: MentionKind,
  id: Id,
  key: string | number,
  users: readonly UserRecord[] = [],
) {
  if (kind === 'user') return <MentionUser key={key} id={id} user={users.find((user) => user.id === id)} />;
  if (kind === 'label') return <MentionLabel key={key} id={id} />;
  const Name = Object.hasOwn(NAMES, kind) ? NAMES[kind] : undefined;
  return Name ? (
    <Text key={key} style={{ fontWeight: '700' }}>
      <Name id={id} />
    </Text>
  ) : null;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    mention: { fontWeight: '500', color: theme['text-primary-color'] },
    strong: { fontWeight: '700' },
  });
