import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useTheme } from '@/core/theme';
import { RecursionRuleContainer, type Handed } from '@/domain/containers';
import { fetchRecursionRule } from '@/domain/recursion_rules';
import { makeGetSortedActiveProjectTaskGroups } from '@/domain/task_groups/selectors';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { RESOURCE_REPEAT_EDITOR } from '@/navigation/screens';
import type { Id, RecursionRuleRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { Failed } from '@/ui/failed';
import { KeyboardAwareScrollView } from '@/ui/keyboard_aware_scroll_view';
import { GenericModalScreen } from '@/ui/screen';
import { Select } from '@/ui/select';
import { TaskGroupSelect } from '@/shared/tasks/task_group_select';
import { useFollowing } from '../use_following';
import { FormPlaceholder } from './form_placeholder';
import { RecurForm } from './recur_form';
import { Row } from './rows';
import { getRuleZone, keepDay, readTiming, writeTiming } from './timing';

type Props = ScreenProps<typeof RESOURCE_REPEAT_EDITOR>;
type RuleType = NonNullable<RecursionRuleRecord['type']>;

const TYPES: readonly RuleType[] = ['date', 'status', 'completion'];
/** Only projects have statuses. */
const PERSONAL_TYPES: readonly RuleType[] = ['date', 'completion'];

/** How a task or milestone repeats. The opener gets the answer and sends it. */
export function ResourceRepeatEditorScreen({ componentId, projectId, rule, onSubmit, onDisable }: Props) {
  const close = () => void dismissModal(componentId);
  const editor = {
    projectId,
    onSubmit(record: Partial<RecursionRuleRecord>) {
      onSubmit(record);
      close();
    },
    onDisable() {
      onDisable?.();
      close();
    },
  };
  return (
    <GenericModalScreen componentId={componentId}>
      {rule ? (
        <RecursionRuleContainer id={rule}>
          {(handed) => <LoadedEditor {...editor} ruleId={rule} handed={handed} />}
        </RecursionRuleContainer>
      ) : (
        <ResourceRepeatEditor {...editor} />
      )}
    </GenericModalScreen>
  );
}

interface EditorProps {
  projectId?: Id | null;
  /** the allowed kinds */
  types?: readonly RuleType[];
  /** what the rule says now; none for an item that doesn't repeat yet */
  rule?: Partial<Handed<RecursionRuleRecord>>;
  onSubmit: (record: Partial<RecursionRuleRecord>) => void;
  onDisable: () => void;
}

interface LoadedEditorProps extends EditorProps {
  ruleId: Id;
  handed: Handed<RecursionRuleRecord>;
}

/** The editor is built from the whole rule: it would write its own first values over one that comes later. */
function LoadedEditor({ ruleId, handed, ...editor }: LoadedEditorProps) {
  if (handed.loading && !handed.type) return <FormPlaceholder />;
  if (handed.error) return <Failed tryAgain={() => void fetchRecursionRule(ruleId).catch(() => undefined)} />;
  // Somebody has ended it meanwhile: what is set here begins a new one.
  return <ResourceRepeatEditor {...editor} rule={handed.removed ? undefined : handed} />;
}

const getGroups = makeGetSortedActiveProjectTaskGroups();

export function ResourceRepeatEditor({
  projectId,
  types = projectId ? TYPES : PERSONAL_TYPES,
  rule,
  onSubmit,
  onDisable,
}: EditorProps) {
  const color = useTheme()['text-basic-color'];
  const firstGroup = useSelector(({ taskGroups }: RootState) =>
    projectId ? getGroups(taskGroups.items, projectId)[0]?.id : undefined,
  );
  const [type, setType] = useFollowing(types.find((one) => one === rule?.type) ?? types[0]!);
  const [till, setTill] = useFollowing(rule?.till ?? null);
  const [opened] = useState(() => readTiming(rule));
  const [model, setModel] = useState(opened);
  const [preset, setPreset] = useState(rule && 'custom');
  const [chosenTrigger, setTrigger] = useState(rule?.trigger);
  const trigger = chosenTrigger ?? firstGroup ?? null;

  const submit = () => {
    if (type === 'date') onSubmit({ type, schedule: writeTiming(rule, opened, model), till });
    else onSubmit({ type, ...(type === 'status' && { trigger }), schedule: null, till: null });
  };
  return (
    <KeyboardAwareScrollView
      bottomOffset={16}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      {types.length > 1 && (
        <Row label="Based on">
          <Select
            label="Based on"
            options={types.map((id) => ({ id, text: id }))}
            selected={type}
            onSelect={({ id }) => setType(id)}
          />
        </Row>
      )}
      {type === 'date' && (
        <RecurForm
          value={model}
          preset={preset}
          zone={getRuleZone(rule)}
          end={till ? new Date(till) : null}
          onChange={(changed, chosen) => {
            setModel(keepDay(rule, changed));
            setPreset(chosen);
          }}
          onEndChange={(end) => setTill(end.toISOString())}
        />
      )}
      {type === 'completion' && (
        <Text style={[styles.text, { color }]}>When the task is marked completed.</Text>
      )}
      {type === 'status' && (
        <Row label="is set to">
          <TaskGroupSelect
            useSelect
            projectId={projectId}
            selected={trigger}
            onSelect={({ id }) => setTrigger(id)}
          />
        </Row>
      )}
      <View style={styles.buttons}>
        {rule && (
          <BusyButton status="basic" onPress={onDisable} style={styles.button}>
            Disable
          </BusyButton>
        )}
        <BusyButton onPress={submit} style={styles.button}>
          Set Recurring
        </BusyButton>
      </View>
    </KeyboardAwareScrollView>
  );
}

const styles = StyleSheet.create({
  content: { gap: 12, padding: 16 },
  text: { fontSize: 16, paddingVertical: 12 },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 12 },
  button: { flex: 1 },
});
