import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Keyboard, Pressable, StyleSheet, Text, View } from 'react-native';
import { config } from '@/core/config';
import { TemplateType } from '@/core/enums';
import type { Theme } from '@/core/theme';
import { TaskGroupContainer } from '@/domain/containers';
import { createMilestone, updateMilestone } from '@/domain/milestones/actions';
import { useMilestone } from '@/domain/milestones/hooks';
import { useProjectHasAutoMilestones } from '@/domain/projects/hooks';
import { updateTaskGroup } from '@/domain/task_groups/actions';
import type { ScreenProps } from '@/navigation/layouts';
import type { MILESTONE_EDIT } from '@/navigation/screens';
import type { Id, MilestoneRecord, MilestoneTemplateContent } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { Checkbox } from '@/ui/checkbox';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { ListItemPlaceholder } from '@/ui/list';
import { NoEntries } from '@/ui/no_entries';
import { GenericModalScreen } from '@/ui/screen';
import { TemplateSelector } from '@/shared/template_selector';
import { TextField } from '@/ui/text_field';
import { useFormProject } from '@/shared/use_form_project';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';
import { DateColumn } from './date_column';
import { applyTemplateDates, getFirstDates } from './form_dates';

type Props = ScreenProps<typeof MILESTONE_EDIT>;

/** Makes a milestone or a list, or changes one. The opener closes it, with the id that `onComplete` gets. */
export function MilestoneEditScreen(props: Props) {
  return (
    <GenericModalScreen componentId={props.componentId}>
      {props.milestoneId ? <EditedMilestone {...props} /> : <MilestoneForm {...props} name="" />}
    </GenericModalScreen>
  );
}

/** The form takes its values once, so it comes with the milestone and the name of the list that it may stand for. */
function EditedMilestone(props: Props) {
  const milestone = useMilestone(props.milestoneId);
  if (milestone?.removed || milestone?.error) return <NoEntries text="This milestone is no longer there." />;
  if (!milestone?.project) return <ListItemPlaceholder count={3} />;
  if (!milestone.task_group)
    return <MilestoneForm {...props} milestone={milestone} name={milestone.name ?? ''} />;
  return (
    <TaskGroupContainer id={milestone.task_group}>
      {({ name, loading }) =>
        loading ? (
          <ListItemPlaceholder count={3} />
        ) : (
          <MilestoneForm {...props} milestone={milestone} name={name ?? ''} />
        )
      }
    </TaskGroupContainer>
  );
}

interface MilestoneFormProps extends Props {
  /** the one to change; none: a new one */
  milestone?: MilestoneRecord;
  name: string;
}

function MilestoneForm({
  componentId,
  projectId,
  isList = false,
  milestone,
  name: firstName,
  onComplete,
}: MilestoneFormProps) {
  const { t } = useTranslation(['milestone', 'common']);
  const styles = useStyled(makeStyles);
  const { loading, submit } = useSubmit();
  const { inProject, question } = useFormProject(projectId);
  const [first] = useState(() => ({
    name: firstName,
    description: milestone?.description ?? '',
    dates: milestone
      ? { start: milestone.start ?? null, end: milestone.end ?? null }
      : getFirstDates(new Date()),
  }));
  const [name, setName] = useState(first.name);
  const [description, setDescription] = useState(first.description);
  const [dates, setDates] = useState(first.dates);
  const [asMilestone, setAsMilestone] = useState(false);
  const [isTaskGroup, setIsTaskGroup] = useState(false);
  const [templateId, setTemplateId] = useState<Id | null>(null);
  const hasAutoMilestones = useProjectHasAutoMilestones(projectId ?? milestone?.project);
  const isPlainList = !milestone && isList && !asMilestone;

  // The same function at every drawing: for a new one the details come again, over what has been typed since.
  const fill = useCallback((template: MilestoneTemplateContent) => {
    if (template.description) setDescription(template.description);
    setDates((now) => applyTemplateDates(now, template, new Date()));
  }, []);

  const create = (project: Id | undefined) =>
    createMilestone({
      name,
      description,
      ...dates,
      isTaskGroup,
      project,
      template_id: templateId ?? undefined,
      ...(isList && { is_list: !asMilestone }),
    });
  // What the user has left alone stays as a colleague may have made it meanwhile.
  const update = async ({ id, task_group }: MilestoneRecord) => {
    const isRenamed = name !== first.name;
    if (task_group && isRenamed) await updateTaskGroup(task_group, { name });
    const changes = {
      ...(!task_group && isRenamed && { name }),
      ...(description !== first.description && { description }),
      ...(dates.start !== first.dates.start && { start: dates.start }),
      ...(dates.end !== first.dates.end && { end: dates.end }),
    };
    if (Object.keys(changes).length) await updateMilestone(id, changes);
    return { id };
  };
  const save = () => {
    if (!name) return;
    Keyboard.dismiss();
    inProject((project) =>
      submit(async () => {
        const { id } = await (milestone ? update(milestone) : create(project));
        onComplete?.(componentId, id);
      }),
    );
  };

  return (
    <KeyboardAwareScrollView
      bottomOffset={16}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.form}
    >
      {!milestone && (
        <TemplateSelector type={TemplateType.MILESTONE} onChange={setTemplateId} onDetailsGet={fill} />
      )}
      <TextField autoFocus={!milestone} value={name} onChangeText={setName} placeholder="Give it a name..." />
      <TextField
        multiline
        value={description}
        onChangeText={setDescription}
        placeholder="Add a description..."
        textStyle={styles.description}
      />
      {!milestone && isList && (
        <CheckRow
          label={t('milestone:actions.setAsMilestone')}
          checked={asMilestone}
          onChange={setAsMilestone}
        />
      )}
      {!milestone && config.MILESTONE_TASK_LISTS_ENABLED && (
        <CheckRow
          label="Create a Task List for this Milestone"
          checked={isTaskGroup}
          onChange={setIsTaskGroup}
        />
      )}
      {!hasAutoMilestones && !isPlainList && (
        <View style={styles.dates}>
          <DateColumn
            label="Start Date"
            value={dates.start}
            max={dates.end}
            onChange={(start) => setDates({ ...dates, start })}
          />
          <DateColumn
            label="End Date"
            value={dates.end}
            min={dates.start}
            onChange={(end) => setDates({ ...dates, end })}
          />
        </View>
      )}
      <BusyButton loading={loading} disabled={!name} onPress={save}>
        {t(milestone ? 'common:Update' : 'common:Create')}
      </BusyButton>
      {question}
    </KeyboardAwareScrollView>
  );
}

interface CheckRowProps {
  label: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
}

function CheckRow({ label, checked, onChange }: CheckRowProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.check}>
      <Checkbox label={label} checked={checked} onChange={onChange} />
      <Pressable aria-hidden tabIndex={-1} onPress={() => onChange(!checked)} style={styles.checkText}>
        <Text style={styles.text}>{label}</Text>
      </Pressable>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    form: { padding: 16, gap: 16 },
    description: { minHeight: 64 },
    dates: { flexDirection: 'row', gap: 8 },
    check: { minHeight: 44, flexDirection: 'row', alignItems: 'center' },
    checkText: { flex: 1, paddingVertical: 10, paddingLeft: 12 },
    text: { fontSize: 16, color: theme['text-basic-color'] },
  });
