import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Keyboard, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Rect } from 'react-native-svg';
import { subtaskSingle, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, push } from '@/navigation/openers';
import type { TASK_SINGLE } from '@/navigation/screens';
import type { Theme } from '@/core/theme';
import { fetchTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import { isPersonalTask, isSubtaskTask, isTaskThere } from '@/domain/tasks/rules';
import { NotificationsReader } from '@/domain/notifications/notifications_reader';
import {
  useUnreadMessageNotificationsByAssociationId,
  useUnreadTaskNotificationsByAssociationId,
} from '@/domain/notifications';
import type { Id, TaskRecord } from '@/store/records';
import { ContentLoader } from '@/ui/content_loader';
import { Failed } from '@/ui/failed';
import { NoEntries } from '@/ui/no_entries';
import { Tabs } from '@/ui/tabs';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { TaskComments } from '../panes/comments';
import { Subtasks } from '../panes/subtasks';
import { GeneralPane } from './general_pane';
import { TaskDep } from './task_dep';
import { TaskSingleTopBar } from './top_bar';

interface TaskSingleScreenProps extends ScreenProps<typeof TASK_SINGLE> {
  /** the id of the button that closes the modal, if the screen is one */
  dismissId: string;
}

const TABS = ['general', 'subtasks', 'comments'];
/** A subtask has no subtasks of its own. */
const SUBTASK_TABS = ['general', 'comments'];

/** On a wider screen there is room for the number of comments. */
const NARROW_SCREEN = 400;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1 },
    unread: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    unreadTitle: { fontSize: 15, fontWeight: '600', lineHeight: 24, color: theme['text-hint-color'] },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme['color-warning-500'] },
  });

/** A task or subtask. It shows at once what the store holds, and fetches the rest. */
export function TaskSingleScreen({ componentId, taskId, tab, dismissId }: TaskSingleScreenProps) {
  const task = useTask(taskId, true);
  useTask(task?.error ? taskId : null); // asks for it again when the connection is back
  const fetch = () => void fetchTask(task?.id ?? taskId).catch(() => undefined); // the record tells
  const fetchAtStart = useEffectEvent(fetch);
  useEffect(() => fetchAtStart(), []);
  useTopBarButton(componentId, dismissId, () => void dismissModal(componentId));

  if (!task) return null;
  if (task.removed) return <NoEntries text="This task has been removed." />;
  if (task.refused)
    return <NoEntries text="This task is no longer available, or you may not have access to it." />;
  if (task.error) return <Failed text="This task can’t be shown at the moment." tryAgain={fetch} />;
  return isTaskThere(task) ? <Task task={task} componentId={componentId} tab={tab} /> : <TaskPlaceholder />;
}

function TaskPlaceholder() {
  const { width } = useWindowDimensions();
  return (
    <ContentLoader width={width} height={320}>
      <Rect x={16} y={16} rx={6} ry={6} width={20} height={20} />
      <Rect x={48} y={20} rx={5} ry={5} width={220} height={12} />
      {[96, 140, 184, 228, 272].map((y) => [
        <Rect key={y} x={16} y={y} rx={4} ry={4} width={96} height={8} />,
        <Rect key={`${y} value`} x={164} y={y} rx={4} ry={4} width={130} height={8} />,
      ])}
    </ContentLoader>
  );
}

function Task({ task, componentId, tab }: { task: TaskRecord; componentId: string; tab?: string }) {
  const styles = useStyled(makeStyles);
  const { width } = useWindowDimensions();
  const { id, name, project, completed, comments, total_subtasks, completed_subtasks = 0 } = task;
  const isSubtask = isSubtaskTask(task);
  const tabs = isSubtask ? SUBTASK_TABS : TABS;
  const [initialIndex] = useState(() => Math.max(tabs.indexOf(tab ?? ''), 0));
  const [selectedIndex, setSelectedIndex] = useState(initialIndex);
  const selected = tabs[selectedIndex];

  const hasUnreadSubtasks = !!useUnreadTaskNotificationsByAssociationId(id, true).data?.some(
    ({ association }) => association?.task_id,
  );
  const hasUnreadComments = !!useUnreadMessageNotificationsByAssociationId(id).data?.length;
  const subtaskCounts = total_subtasks ? ` (${completed_subtasks}/${total_subtasks})` : '';
  const commentCount = comments && width > NARROW_SCREEN ? ` (${comments})` : '';

  const openSubtask = (subtaskId: Id) =>
    void push(componentId, subtaskSingle({ taskId: subtaskId })).catch(() => undefined); // the screen has closed
  const changeTab = (index: number) => {
    Keyboard.dismiss();
    setSelectedIndex(index);
  };
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      <NotificationsReader nonMessagesAssociationId={id} />
      <TaskDep id={id} />
      <TaskSingleTopBar id={id} name={name} completed={completed} projectId={project} isSubtask={isSubtask} />
      <Tabs initialIndex={initialIndex} onChange={changeTab}>
        <Page title="General">
          <GeneralPane task={task} />
        </Page>
        {!isSubtask && (
          <Page title={getTitle(`Subtasks${subtaskCounts}`, hasUnreadSubtasks && selected !== 'subtasks')}>
            <Subtasks
              taskId={id}
              projectId={project}
              isPersonal={isPersonalTask(task)}
              onSubtaskOpen={openSubtask}
            />
          </Page>
        )}
        <Page title={getTitle(`Comments${commentCount}`, hasUnreadComments && selected !== 'comments')}>
          <TaskComments taskId={id} />
        </Page>
      </Tabs>
    </SafeAreaView>
  );
}

/** What `Tabs` takes as a page. */
const Page = ({ children }: { title?: ReactNode; children?: ReactNode }) => children;

const getTitle = (text: string, isUnread: boolean) => (isUnread ? <UnreadTitle>{text}</UnreadTitle> : text);

function UnreadTitle({ children }: { children: string }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.unread}>
      <Text style={styles.unreadTitle}>{children}</Text>
      <View role="img" aria-label="Unread" style={styles.dot} />
    </View>
  );
}
