import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Keyboard, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Rect } from 'react-native-svg';
import { isAndroid } from '@/core/config';
import { fileSingle, modalStack, subtaskSingle } from '@/core/layouts';
import { dismissModal, push, showModal } from '@/core/navigation';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { fetchTask, updateTask } from '@/domain/tasks/actions';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import { isPersonalTask, isSubtaskTask } from '@/domain/tasks/rules';
import { NotificationsReader } from '@/home/notifications_reader';
import {
  useUnreadMessageNotificationsByAssociationId,
  useUnreadTaskNotificationsByAssociationId,
} from '@/realtime/notifications';
import { getTask } from '@/store/accessors';
import type { Id, TaskRecord } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { ContentLoader } from '@/ui/content_loader';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { MilestoneName } from '@/ui/milestone_name';
import { NoEntries } from '@/ui/no_entries';
import { Tabs } from '@/ui/tabs';
import { TaskName } from '@/ui/task_name';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { TaskChecklists } from '../checklists/task_checklists';
import { TaskAttachedFiles } from '../panes/attached_files';
import { TaskComments } from '../panes/comments';
import { TaskCustomFields } from '../panes/custom_fields';
import { DescriptionPane } from '../panes/description';
import { Subtasks } from '../panes/subtasks';
import { TaskSingleDetails } from './details_pane';
import { TaskMilestoneDep } from './milestone_row';
import { TaskTaskGroup } from './status_row';
import { TaskSingleTopBar } from './top_bar';

const TABS = ['general', 'subtasks', 'comments'];
const COMMENTS = TABS.indexOf('comments');

/** From this width on there is room for the number of comments. */
const WIDE_SCREEN = 400;

interface TaskSingleScreenProps {
  componentId: string;
  /** the task's id or nice id */
  taskId: Id;
  /** "general", "subtasks" or "comments" */
  tab?: string;
  /** the id of the button that closes the modal, if the screen is one */
  dismissId: string;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1 },
    content: { paddingBottom: 24 },
    group: {
      paddingVertical: 4,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-4'],
    },
    banner: { paddingHorizontal: 16, paddingVertical: 8 },
    tint: { ...StyleSheet.absoluteFill, backgroundColor: theme['color-warning-500'], opacity: 0.08 },
    bannerText: { fontSize: 14, lineHeight: 20, color: theme['text-basic-color'] },
    blocker: { fontWeight: '600' },
    unread: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    unreadTitle: { fontSize: 15, fontWeight: '600', lineHeight: 24, color: theme['text-hint-color'] },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme['color-warning-500'] },
  });

/** A task or subtask. It shows at once what the store holds, and fetches the rest. */
export function TaskSingleScreen({ componentId, taskId, tab = 'general', dismissId }: TaskSingleScreenProps) {
  const task = useTask(taskId, true);
  const id = task?.id ?? taskId;
  const fetch = () => void fetchTask(id).catch(() => undefined); // the record tells
  const fetchAtStart = useEffectEvent(fetch);
  useEffect(() => fetchAtStart(), []);
  useTopBarButton(componentId, dismissId, () => void dismissModal(componentId));

  if (!task) return null;
  if (task.removed) return <NoEntries text="This task has been removed." />;
  if (task.error)
    return (
      <NoEntries text="This task can’t be shown at the moment.">
        <BusyButton onPress={fetch}>Try again</BusyButton>
      </NoEntries>
    );
  if (!task.name) return <TaskPlaceholder />;
  return <Task task={task} componentId={componentId} initialIndex={Math.max(TABS.indexOf(tab), 0)} />;
}

function TaskPlaceholder() {
  const { width } = useWindowDimensions();
  return (
    <ContentLoader width={width} height={320}>
      <Rect x={16} y={16} rx={6} ry={6} width={20} height={20} />
      <Rect x={48} y={20} rx={5} ry={5} width={220} height={12} />
      {[96, 136, 176, 216, 256, 296].map((y) => [
        <Rect key={y} x={16} y={y} rx={4} ry={4} width={96} height={8} />,
        <Rect key={`${y} value`} x={156} y={y} rx={4} ry={4} width={130} height={8} />,
      ])}
    </ContentLoader>
  );
}

function Task({
  task,
  componentId,
  initialIndex,
}: {
  task: TaskRecord;
  componentId: string;
  initialIndex: number;
}) {
  const styles = useStyled(makeStyles);
  const { width } = useWindowDimensions();
  const [selectedIndex, setSelectedIndex] = useState(initialIndex);
  const { id, name, project, completed, description, comments, total_subtasks, completed_subtasks } = task;
  const isSubtask = isSubtaskTask(task);
  const isPersonal = isPersonalTask(task);
  const isInList = !isSubtask && !isPersonal;

  const hasUnreadSubtasks = useUnreadTaskNotificationsByAssociationId(id, true).data?.some(
    ({ association }) => association?.task_id,
  );
  const hasUnreadComments = !!useUnreadMessageNotificationsByAssociationId(id).data?.length;
  const subtaskCounts = total_subtasks ? `(${completed_subtasks ?? 0}/${total_subtasks})` : '';
  const commentCount = comments && width > WIDE_SCREEN ? `(${comments})` : '';

  const saveDescription = (text: string | null) => {
    // The field is left also when the task has gone, and then there is nothing to write it to.
    if (!getTask(id)?.name) return undefined;
    const saved = updateTask(id, { description: text });
    void trackEvent('TASK.DESCRIPTION_EDIT');
    return saved;
  };
  const openFile = (fileId: Id) =>
    showModal(modalStack(fileSingle({ fileId, standalone: true }), { modalPresentationStyle: 'fullScreen' }));
  const openSubtask = (subtaskId: Id) =>
    void push(componentId, subtaskSingle({ taskId: subtaskId })).catch(() => undefined); // the screen has closed

  const getTitle = (index: number, text: string, isUnread?: boolean) =>
    isUnread && index !== selectedIndex ? <UnreadTitle text={text} /> : text;
  return (
    <View style={styles.screen}>
      <NotificationsReader nonMessagesAssociationId={id} />
      <TaskDep id={id} />
      <TaskSingleTopBar id={id} name={name} completed={completed} projectId={project} />
      <Tabs
        initialIndex={initialIndex}
        onChange={(index) => {
          Keyboard.dismiss();
          setSelectedIndex(index);
        }}
      >
        <Page title="General">
          <KeyboardAwareScrollView
            bottomOffset={isAndroid ? 150 : 100}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={styles.content}
          >
            <DescriptionPane title="Description" value={description} onChange={saveDescription} />
            {isInList && (
              <View style={styles.group}>
                <TaskTaskGroup id={id} title="Status" />
                <TaskMilestoneDep id={id} />
              </View>
            )}
            {isInList && <TaskCustomFields taskId={id} />}
            {!isPersonal && <TaskAttachedFiles taskId={id} openFilePreview={openFile} />}
            <View style={styles.group}>
              <TaskSingleDetails id={id} projectId={project} isSubtask={isSubtask} isPersonal={isPersonal} />
            </View>
            {isSubtask && <TaskChecklists taskId={id} />}
          </KeyboardAwareScrollView>
        </Page>
        <Page title={isSubtask ? undefined : getTitle(1, `Subtasks ${subtaskCounts}`, hasUnreadSubtasks)}>
          {!isSubtask && (
            <Subtasks taskId={id} projectId={project} isPersonal={isPersonal} onSubtaskOpen={openSubtask} />
          )}
        </Page>
        <Page title={getTitle(COMMENTS, `Comments ${commentCount}`, hasUnreadComments)}>
          <TaskComments taskId={id} />
        </Page>
      </Tabs>
    </View>
  );
}

/** What `Tabs` takes as a page. */
const Page = ({ children }: { title?: ReactNode; children?: ReactNode }) => children;

function UnreadTitle({ text }: { text: string }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.unread}>
      <Text style={styles.unreadTitle}>{text.trim()}</Text>
      <View role="img" aria-label="Unread" style={styles.dot} />
    </View>
  );
}

/** Says what the task waits for. */
function TaskDep({ id }: { id: Id }) {
  const styles = useStyled(makeStyles);
  const [, blocker] = useIsDependant(id);
  if (!blocker) return null;
  const Name = blocker.type === 'milestone' ? MilestoneName : TaskName;
  return (
    <View style={styles.banner}>
      <View style={styles.tint} />
      <Text style={styles.bannerText}>
        This task is dependent on {blocker.type}
        {'\u00a0'}
        <Text style={styles.blocker}>
          <Name id={blocker.id} />
        </Text>
        {'\u00a0'}and can{"'"}t be completed.{'\u00a0'}
      </Text>
    </View>
  );
}
