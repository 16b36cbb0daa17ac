import { useContext, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { createAlert } from '@/core/alerts';
import { config } from '@/core/config';
import { getFormattedDuration, getServerNow } from '@/core/dates';
import { useTheme, type Theme } from '@/core/theme';
import { isTempId } from '@/core/utils';
import { ProjectContainer, TaskContainer } from '@/domain/containers';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanUser } from '@/domain/permissions/can_user';
import { useProjectName } from '@/domain/projects/hooks';
import { useTask } from '@/domain/tasks/hooks';
import { useCurrentTeam } from '@/domain/teams/hooks';
import {
  getStopTimeEntryProps,
  getTimeEntriesDuration,
  getTimeEntryDuration,
  groupTimeEntries,
  useRunningTimeEntries,
  useStartTimeEntryMutation,
  useStopTimeEntryMutation,
  useTimeTrackingEntriesByTask,
  useUpdateTimeEntryMutation,
} from '@/domain/time_entries';
import { useCurrentUserId } from '@/domain/users/hooks';
import { modalStack, taskSingle } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { ShownIdContext } from '@/navigation/shown_component';
import type { Id, TimeEntryRecord } from '@/store/records';
import { UserFaces } from '../people/avatars';
import { ElapsedTime } from '@/ui/elapsed_time';
import { CheckIcon, EditIcon, PlayIcon, StopIcon, StopwatchIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { HarvestContext } from './outside_timer';
import { TextField, type TextFieldProps } from '@/ui/text_field';
import { useFocusBack } from '@/ui/use_focus_back';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';

interface TimeTrackerCtaProps {
  /** without one it shows whatever timer of the user runs */
  taskId?: Id;
  projectId?: Id | null;
  withIcon?: boolean;
  /** leaves out who has worked on the task, and how long */
  iconOnly?: boolean;
  /** false: the task's entries aren't fetched */
  fetchTime?: boolean;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flex: 1, minHeight: 44, paddingVertical: 2, flexDirection: 'row', alignItems: 'center', gap: 8 },
    body: { flex: 1, minWidth: 0, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
    icon: { width: 28, paddingLeft: 2 },
    texts: { flex: 1, minWidth: 0 },
    time: { fontSize: 16, fontVariant: ['tabular-nums'], color: theme['text-basic-color'] },
    task: { fontSize: 13, color: theme['text-hint-color'] },
    start: { flex: 1, fontSize: 16, color: theme['text-primary-color'] },
    nothing: { fontSize: 16, color: theme['text-hint-color'] },
    // as wide as a button with an icon
    play: { width: 44, alignItems: 'center' },
    // Their icons have room around them, which the time needs on the narrowest phones.
    controls: { flexDirection: 'row', marginLeft: -8 },
    waiting: { opacity: 0.45 },
  });

/** What a refused start, stop or correction has changed is undone by then, which says enough. */
const ignore = () => undefined;

/** The user's running timer; for a task also who has worked on it, and what starts a timer. */
export function TimeTrackerCta({ withIcon, ...props }: TimeTrackerCtaProps) {
  const { taskId } = props;
  const styles = useStyled(makeStyles);
  const theme = useTheme();
  const [latest] = useRunningTimeEntries(useCurrentUserId()).data ?? [];
  const running = !taskId || latest?.task === taskId ? latest : undefined;
  if (!running && !taskId) return null;
  return (
    <View style={styles.row}>
      {withIcon && (
        <View style={styles.icon}>
          <StopwatchIcon size={20} color={theme['text-hint-color']} />
        </View>
      )}
      {running ? (
        <RunningTimer key={running.id} entry={running} withTask={!taskId} />
      ) : (
        <TrackedTime {...props} taskId={taskId!} />
      )}
    </View>
  );
}

/** Built anew for another entry, so that what is being typed never goes to the wrong one. */
function RunningTimer({ entry, withTask }: { entry: TimeEntryRecord; withTask: boolean }) {
  const { id, task, project } = entry;
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const { t } = useTranslation('time-tracking');
  const [typed, setTyped] = useState<string>();
  const stop = useStopTimeEntryMutation();
  const update = useUpdateTimeEntryMutation();
  const { submit } = useSubmit();
  const color = theme['text-basic-color'];

  const openTask = () => showModal(modalStack(taskSingle({ taskId: task, standalone: true })));
  const edit = () => setTyped(getFormattedDuration(Math.max(0, getTimeEntryDuration(entry))));
  const complete = (text: string) => {
    setTyped(undefined);
    const start = readStart(text);
    if (start) update.mutate({ id, start: start.toISOString() });
    else createAlert('error', t('The time format is invalid'));
  };

  const isTyping = typed !== undefined;
  // The service knows the entry only by its own id.
  const isNew = isTempId(id);
  return (
    <>
      {isTyping ? (
        <TimeField
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={() => complete(typed)}
          onCancel={() => setTyped(undefined)}
        />
      ) : (
        <Pressable role={task ? 'button' : undefined} disabled={!task} onPress={openTask} style={styles.body}>
          <View style={styles.texts}>
            <Text style={styles.time}>
              <ElapsedTime start={Date.parse(entry.start)} getNow={getServerNow} />
            </Text>
            {withTask && (
              <Text numberOfLines={1} style={styles.task}>
                <TaskContainer id={task}>
                  {({ name }) => (
                    <ProjectContainer id={project}>
                      {/* Either may have been deleted. */}
                      {(owner) => [name, owner.name].filter(Boolean).join('\u00a0•\u00a0')}
                    </ProjectContainer>
                  )}
                </TaskContainer>
              </Text>
            )}
          </View>
        </Pressable>
      )}
      <View style={[styles.controls, isNew && styles.waiting]}>
        {/* One button for both, which gets the focus back from the field. */}
        <IconButton
          label={isTyping ? 'Save the elapsed time' : 'Correct the elapsed time'}
          disabled={isNew}
          onPress={() => (isTyping ? complete(typed) : edit())}
        >
          {isTyping ? <CheckIcon color={color} /> : <EditIcon size={18} color={color} />}
        </IconButton>
        {!isTyping && (
          <IconButton
            label="Stop timer"
            disabled={isNew}
            onPress={() => submit(() => stop.mutateAsync({ id, ...getStopTimeEntryProps() }), ignore)}
          >
            <StopIcon size={18} filled color={color} />
          </IconButton>
        )}
      </View>
    </>
  );
}

function TimeField({ onCancel, ...field }: TextFieldProps & { onCancel: () => void }) {
  const styles = useStyled(makeStyles);
  useFocusBack();
  useOnBack(useContext(ShownIdContext), () => {
    onCancel();
    return true;
  });
  return (
    <TextField
      {...field}
      autoFocus
      aria-label="Elapsed time"
      // Digits with a ":", which a keyboard of numbers lacks.
      keyboardType="numbers-and-punctuation"
      style={styles.texts}
    />
  );
}

/** When a timer with that elapsed time began; nothing for a text that is no time, or none that can be. */
function readStart(text: string): Date | null {
  const [, hours, minutes, seconds] = /^(\d+):(\d{1,2}):(\d{1,2})$/.exec(text)?.map(Number) ?? [];
  const start = getServerNow() - ((hours! * 60 + minutes!) * 60 + seconds!) * 1000;
  return start > 0 ? new Date(start) : null;
}

/** Starts a timer for the task, or hands the task to the outside service; missing where the user has no way to. */
function useStart(taskId: Id, projectId?: Id | null): (() => void) | undefined {
  const userId = useCurrentUserId() ?? undefined;
  const mayStart = useCanUser('startStopTimer');
  const taskName = useTask(taskId, true)?.name;
  const projectName = useProjectName(projectId);
  const { open } = useContext(HarvestContext);
  const isOutside = useHasOutsideTimer();
  const start = useStartTimeEntryMutation();
  const { submit } = useSubmit();
  if (!mayStart || (isOutside && !open)) return undefined;

  const project = projectId ?? undefined;
  if (isOutside) {
    return () =>
      open!({
        permalink: `https://${config.APP_DOMAIN}/${project}/task/${taskId}`,
        group: { id: project, name: projectName },
        item: { id: taskId, name: taskName },
        default: { project_name: projectName },
      });
  }
  const entry = { task: taskId, project, user: userId, created_by: userId, active: true };
  return () => void submit(() => start.mutateAsync(entry), ignore);
}

const useHasOutsideTimer = () => useCurrentTeam()?.time_tracking_provider === 'harvest';

/** Who has worked on the task, and how long the user has. */
function TrackedTime({
  taskId,
  projectId,
  iconOnly,
  fetchTime = true,
}: TimeTrackerCtaProps & { taskId: Id }) {
  const styles = useStyled(makeStyles);
  const userId = useCurrentUserId();
  const isOutside = useHasOutsideTimer();
  const query = useTimeTrackingEntriesByTask(taskId, undefined, undefined, {
    enabled: fetchTime && !isOutside,
  });
  const entries = query.data ?? NO_ITEMS;
  const start = useStart(taskId, projectId);
  // Some tasks have thousands of entries.
  const people = useMemo(() => groupTimeEntries(entries, 'user'), [entries]);
  const ownTime = useMemo(
    () => getTimeEntriesDuration(entries.filter(({ user }) => user === userId)),
    [entries, userId],
  );

  if (!entries.length || iconOnly) {
    return start ? (
      <Pressable role="button" onPress={start} style={styles.body}>
        <Text style={styles.start}>Start timer</Text>
        <View style={styles.play}>
          <PlayIcon size={18} color={styles.start.color} />
        </View>
      </Pressable>
    ) : (
      !query.isLoading && !query.error && <Text style={styles.nothing}>No time tracked yet</Text>
    );
  }
  return (
    <>
      <View style={styles.body}>
        <UserFaces users={people} size={20} maxUsersCount={4} />
        <Text style={styles.time}>{getFormattedDuration(ownTime)}</Text>
      </View>
      {start && (
        <IconButton label="Start timer" onPress={start}>
          <PlayIcon size={18} color={styles.start.color} />
        </IconButton>
      )}
    </>
  );
}
