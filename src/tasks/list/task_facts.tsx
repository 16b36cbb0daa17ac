import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { isPersonalTask } from '@/domain/tasks/kinds';
import type { TaskRecord } from '@/store/records';
import { DateTimeText } from '@/ui/date_time_text';
import { CommentsIcon } from '@/ui/icon';
import { LabelsList } from '@/shared/labels_list';
import { ProjectName } from '@/shared/names/project_name';
import { TaskGroupName } from '@/shared/names/task_group_name';
import { UserName } from '@/shared/people/user_name';
import { useStyled } from '@/ui/use_styled';
import { DueDate } from '../due_date';
import type { TaskListItemProps } from './task_row';

/** Whether the row shows the task's short reference. */
export const hasNumber = ({ niceId, showProjectName, name, taskGroup, task }: TaskListItemProps): boolean =>
  !!niceId && !showProjectName && !isPersonalTask({ name, task_group: taskGroup, task } as TaskRecord);

/** The line under the name: when and by whom a task was completed, or what else is known of an open one. */
export function TaskFacts({ isOverdue, ...task }: TaskListItemProps & { isOverdue: boolean }) {
  const styles = useStyled(makeStyles);
  const { completed, completedBy, completedOn, niceId, projectId, taskGroup, dueDate, labels } = task;
  const { showProjectName, showTaskGroupName, showCommentsCount = true, comments = 0 } = task;
  if (completed && (completedBy || completedOn)) {
    return (
      <Text style={styles.text}>
        {completedOn ? (
          <DateTimeText format="fullDateTime" style={styles.text}>
            {completedOn}
          </DateTimeText>
        ) : (
          'Completed'
        )}
        {completedBy && (
          <>
            {'\u00a0by '}
            <UserName id={completedBy} />
          </>
        )}
      </Text>
    );
  }

  const commentsColor = task.withCommentNotification ? styles.highlight : styles.text;
  const facts: ReactNode[] = [
    hasNumber(task) && <Text style={styles.text}>{niceId}</Text>,
    showProjectName && projectId && (
      <Text style={styles.text}>
        <ProjectName id={projectId} />
      </Text>
    ),
    showTaskGroupName && taskGroup && (
      <Text style={styles.text}>
        <TaskGroupName id={taskGroup} />
      </Text>
    ),
    dueDate && <DueDate date={dueDate} isOverdue={isOverdue} iconSize={14} style={styles.text} />,
    !!labels?.length && <LabelsList labels={labels} />,
    showCommentsCount && comments > 0 && (
      <View style={styles.fact}>
        <CommentsIcon size={14} color={commentsColor.color} />
        <Text style={[styles.text, commentsColor]}>{comments}</Text>
      </View>
    ),
  ].filter(Boolean);
  if (!facts.length) return null;
  return (
    <View style={styles.frame}>
      <View style={styles.line}>
        {facts.map((fact, index) => (
          <View key={index} style={styles.item}>
            <View style={styles.dot} />
            {fact}
          </View>
        ))}
      </View>
    </View>
  );
}

const DOT = 3;
const GAP = 6;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    // A dot stands before each fact. Those at the beginning of a line lie beyond the frame's edge.
    frame: { overflow: 'hidden' },
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: GAP,
      rowGap: 4,
      marginLeft: -DOT - GAP,
    },
    item: { flexDirection: 'row', alignItems: 'center', gap: GAP, maxWidth: '100%' },
    dot: { width: DOT, height: DOT, backgroundColor: theme['text-hint-color'] },
    fact: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    text: { flexShrink: 1, fontSize: 13, fontWeight: '500', color: theme['text-hint-color'] },
    highlight: { color: theme['text-warning-color'] },
  });
