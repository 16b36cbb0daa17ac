import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { addDocLabel, removeDocLabel } from '@/domain/docs/actions';
import { makeGetDoc } from '@/domain/docs/selectors';
import { addFileLabel, removeFileLabel } from '@/domain/files/actions';
import { makeGetFile } from '@/domain/files/selectors';
import { useCreateLabelMutation, useLabelsByType, useUpdateLabelMutation } from '@/domain/labels';
import { NO_ITEMS } from '@/domain/list_selector';
import { addTaskLabel, removeTaskLabel } from '@/domain/tasks/actions';
import { makeGetTask } from '@/domain/tasks/selectors';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { LABEL_PICKER } from '@/navigation/screens';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { Failed } from '@/ui/failed';
import { GenericModalScreen } from '@/ui/screen';
import { LabelEditor, type LabelFields } from './label_editor';
import { LabelSelector } from './label_selector';

type Props = ScreenProps<typeof LABEL_PICKER>;
type Owner = Omit<Props, 'componentId' | 'title'>;

const getTask = makeGetTask();
const getDoc = makeGetDoc();
const getFile = makeGetFile();

/** Puts tags on a task, a doc or a file and takes them off, each at once. */
export function LabelPickerScreen({ componentId, title: _title, ...owner }: Props) {
  const { assigned, toggle, putOn } = useOwnerLabels(owner);
  const { data: labels = NO_ITEMS, error, refetch } = useLabelsByType('others');
  const createLabel = useCreateLabelMutation();
  const updateLabel = useUpdateLabelMutation();
  /** null: the list shows; without an id a new tag is being made */
  const [edited, setEdited] = useState<{ id?: Id } | null>(null);

  // The editor closes at once, and this screen may be gone when the service answers.
  const save = (fields: LabelFields) => {
    const id = edited?.id;
    const saved = id
      ? updateLabel.mutateAsync({ id, ...fields })
      : createLabel.mutateAsync(fields).then((created) => putOn(created.id));
    saved.catch(alreadyTold);
    setEdited(null);
  };
  if (edited)
    return (
      <GenericModalScreen componentId={componentId}>
        <LabelEditor labelId={edited.id} onSave={save} onCancel={() => setEdited(null)} />
      </GenericModalScreen>
    );
  return (
    <GenericModalScreen componentId={componentId}>
      <View style={styles.list}>
        {error && !labels.length ? (
          <Failed text="The tags could not be loaded." tryAgain={() => void refetch()} />
        ) : (
          <LabelSelector
            labels={labels}
            assignedLabels={assigned}
            onLabelClick={toggle}
            onLabelEditClick={(id) => setEdited({ id })}
            onCreateClick={() => setEdited({})}
          />
        )}
      </View>
      <BusyButton onPress={() => dismissModal(componentId)} style={styles.done}>
        Done
      </BusyButton>
    </GenericModalScreen>
  );
}

/** The tags of the record that the picker was opened for; without one the picker keeps a list of its own. */
function useOwnerLabels({ taskId, docId, fileId, assignedLabels = NO_ITEMS, onAdd, onRemove }: Owner) {
  const [own, setOwn] = useState(assignedLabels);
  const stored = useSelector(({ files, docs, tasks }: RootState) => {
    const record = getFile(files.items, fileId) ?? getDoc(docs.items, docId) ?? getTask(tasks.items, taskId);
    return record?.labels;
  });
  const isControlled = !!(taskId || docId || fileId);
  const assigned = isControlled ? (stored ?? assignedLabels) : own;

  const send = (labelId: Id, isOn: boolean): Promise<unknown> | void => {
    const handler = isOn ? onAdd : onRemove;
    if (handler) return handler(labelId);
    if (taskId) return (isOn ? addTaskLabel : removeTaskLabel)(taskId, labelId);
    if (docId) return (isOn ? addDocLabel : removeDocLabel)(docId, labelId);
    if (fileId) return (isOn ? addFileLabel : removeFileLabel)(fileId, labelId);
  };
  const change = (labelId: Id, isOn: boolean) => {
    setOwn((now) => (isOn ? [...now, labelId] : now.filter((id) => id !== labelId)));
    Promise.resolve(send(labelId, isOn)).catch(alreadyTold);
  };
  return {
    assigned,
    putOn: (labelId?: Id) => labelId && change(labelId, true),
    toggle: (labelId: Id) => change(labelId, !assigned.includes(labelId)),
  };
}

const styles = StyleSheet.create({ list: { flex: 1 }, done: { margin: 16 } });
