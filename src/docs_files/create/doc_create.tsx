import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { createAlert } from '@/core/alerts';
import { TemplateType } from '@/core/enums';
import { trackEvent } from '@/core/tracking';
import { createDoc } from '@/domain/docs/actions';
import { docSingle, type ScreenProps } from '@/navigation/layouts';
import { push } from '@/navigation/openers';
import { PROJECT, type DOC_CREATE } from '@/navigation/screens';
import type { Id } from '@/store/records';
import { AddForm } from '@/ui/add_form';
import { FormModalScreen } from '@/ui/screen';
import { TemplateSelector } from '@/shared/template_selector';
import { useFormProject } from '@/shared/use_form_project';
import { useIsThere } from '@/ui/use_is_there';
import { useSubmit } from '@/ui/use_submit';
import { findPlace } from './place';

/** Names a new doc, which then opens. */
export function DocCreateScreen({
  componentId,
  projectId,
  folderId,
  folderStack,
  accessType,
  onComplete,
}: ScreenProps<typeof DOC_CREATE>) {
  const [templateId, setTemplateId] = useState<Id | null>(null);
  const { loading, submit } = useSubmit();
  const isThere = useIsThere();
  const { inProject, question } = useFormProject(projectId);

  const add = (name: string, project: Id | undefined) =>
    submit(async () => {
      void trackEvent('DOC.CREATE');
      const place = findPlace(project === projectId ? { folderId, folderStack } : {});
      const { doc_id } = await createDoc({
        project,
        folder: place.folderId,
        folder_stack: place.folderStack,
        accessType,
        name,
        template_id: templateId,
      });
      if (!isThere.current) {
        // Whoever has closed the form is busy with something else by now.
        createAlert('success', `The doc “${name}” is ready.`);
        return;
      }
      onComplete?.(componentId, doc_id);
      // Where no project is open, whoever asked for the doc opens it.
      push(PROJECT, docSingle({ docId: doc_id })).catch(() => undefined);
    });

  return (
    <FormModalScreen componentId={componentId}>
      <View style={styles.template}>
        <TemplateSelector type={TemplateType.DOCUMENT} onChange={setTemplateId} />
      </View>
      <AddForm
        btnText="Add Doc"
        loading={loading}
        onSubmit={(name) => inProject((project) => add(name, project))}
      />
      {question}
    </FormModalScreen>
  );
}

const styles = StyleSheet.create({ template: { paddingTop: 8, paddingHorizontal: 16 } });
