import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { ProjectModuleName } from '@/core/enums';
import { useTheme } from '@/core/theme';
import { createEmbed, removeEmbed, updateEmbed } from '@/domain/embeds/actions';
import { makeGetEmbed } from '@/domain/embeds/selectors';
import { updateTask } from '@/domain/tasks/actions';
import type { ScreenProps } from '@/navigation/layouts';
import { navigateToProject } from '@/navigation/openers';
import type { EMBED_EDIT } from '@/navigation/screens';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { TrashIcon } from '@/ui/icon';
import { ModalDefaultScreen, type SheetHandle } from '@/ui/screen';
import { TextField } from '@/ui/text_field';
import { useFormProject } from '@/shared/use_form_project';
import { useSubmit } from '@/ui/use_submit';
import { EmbedInput } from './embed_input';
import { waitForTab } from './new_view';

const getEmbed = makeGetEmbed();

type Props = ScreenProps<typeof EMBED_EDIT>;

/** What the sheet is for, as its button says. */
function getPurpose({ embedId, projectId, embedUrl }: Props): string {
  if (embedId) return 'Update Custom View';
  if (projectId) return 'Add Custom View';
  return embedUrl ? 'Update Embed URL' : 'Create Embed';
}

/** Adds, changes or removes an outside page of a project, or sets the page that a task shows. */
export function EmbedEditScreen(props: Props) {
  const { componentId, embedId, projectId, taskId, embedUrl = '', embedTitle = '' } = props;
  const theme = useTheme();
  const sheet = useRef<SheetHandle>(null);
  const embed = useSelector(({ embeds }: RootState) => getEmbed(embeds.items, embedId));
  const [title, setTitle] = useState((embedId ? embed?.title : embedTitle) ?? '');
  const [firstUrl] = useState((embedId ? embed?.url : embedUrl) ?? '');
  const [url, setUrl] = useState(firstUrl);
  const { loading, submit } = useSubmit();
  const { inProject, question } = useFormProject(embedId ? undefined : projectId);
  const purpose = getPurpose(props);
  const close = () => sheet.current?.close();

  const add = async (toProject: Id) => {
    const { id } = await createEmbed({ project_id: toProject, title, url });
    await waitForTab(toProject, id);
    void navigateToProject(toProject, { module: ProjectModuleName.embed, customViewId: id });
  };
  const save = () => {
    Keyboard.dismiss();
    inProject((project) =>
      submit(async () => {
        if (embedId) await updateEmbed(embedId, { title, url });
        else if (taskId) await updateTask(taskId, { embed_url: url });
        else if (project) await add(project);
        close();
      }),
    );
  };
  const remove = (id: Id) => {
    removeEmbed(id).catch(alreadyTold);
    close();
  };

  return (
    <ModalDefaultScreen ref={sheet} autoOpen componentId={componentId} title={purpose}>
      <View style={styles.form}>
        {(embedId || projectId) && (
          <TextField
            size="large"
            multiline
            autoFocus
            value={title}
            onChangeText={setTitle}
            placeholder="Give it a name..."
          />
        )}
        <EmbedInput value={firstUrl} onChange={setUrl} />
        <View style={styles.buttons}>
          {embedId && (
            <BusyButton
              status="danger"
              appearance="ghost"
              aria-label="Remove Custom View"
              onPress={() => remove(embedId)}
            >
              <TrashIcon size={24} color={theme['text-hint-color']} />
            </BusyButton>
          )}
          <BusyButton status="success" loading={loading} disabled={!url} onPress={save} style={styles.submit}>
            {purpose}
          </BusyButton>
        </View>
        {question}
      </View>
    </ModalDefaultScreen>
  );
}

const styles = StyleSheet.create({
  form: { padding: 16, gap: 16 },
  buttons: { flexDirection: 'row', gap: 8 },
  submit: { flex: 1 },
});
