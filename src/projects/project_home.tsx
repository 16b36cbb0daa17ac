import { useRef } from 'react';
import { View } from 'react-native';
import { setCustomFieldValue } from '@/domain/custom_fields/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { updateProject } from '@/domain/projects/actions';
import { useFetchedProject, useProject } from '@/domain/projects/hooks';
import type { ScreenProps } from '@/navigation/layouts';
import type { PROJECT_HOME } from '@/navigation/screens';
import type { Id } from '@/store/records';
import { CustomFields } from '@/shared/custom_fields';
import { DescriptionPane } from '@/shared/description';
import { ListItemPlaceholder } from '@/ui/list';
import { NoEntries } from '@/ui/no_entries';
import { ModalDefaultScreen, type SheetHandle } from '@/ui/screen';
import { ProjectActions } from './home/project_actions';
import { ProjectMembers } from './people/project_members';
import { SectionHeading } from './section_heading';

/** What the project is about, who is in it, and what can be done to it as a whole. */
export function ProjectHomeScreen({ projectId, componentId }: ScreenProps<typeof PROJECT_HOME>) {
  const sheet = useRef<SheetHandle>(null);
  const next = useRef<() => void>(undefined);
  const project = useFetchedProject(projectId);
  const canEdit = useCanUser('editProject', project?.owner);
  const requestClose = (then?: () => void) => {
    next.current = then;
    sheet.current?.close();
  };
  const draw = () => {
    if (project?.removed || project?.error)
      return <NoEntries regularFontSize text="This project is no longer there." />;
    if (!project || (project.loading && project.name === undefined)) return <ListItemPlaceholder count={3} />;
    return (
      <>
        <DescriptionPane
          title="Project Outline"
          value={project.description}
          // The service would take a null out of a form for the word.
          onChange={(text) => updateProject(projectId, { description: text ?? '' })}
          readOnly={!canEdit}
          draftKey={`project-outline-${projectId}`}
        />
        <ProjectMembers projectId={projectId} />
        <ProjectCustomFields id={projectId} canEdit={canEdit} />
        <ProjectActions projectId={projectId} requestClose={requestClose} />
      </>
    );
  };
  return (
    <ModalDefaultScreen
      ref={sheet}
      autoOpen
      componentId={componentId}
      title={project?.name ?? 'Project'}
      onClosed={() => next.current?.()}
    >
      {draw()}
    </ModalDefaultScreen>
  );
}

function ProjectCustomFields({ id, canEdit }: { id: Id; canEdit: boolean }) {
  const fields = useProject(id)?.fields;
  return (
    <View>
      <SectionHeading>Custom Fields</SectionHeading>
      <CustomFields
        projectId={id}
        association="project"
        associationId={id}
        values={fields ?? null}
        onChange={
          canEdit ? (fieldId, value) => setCustomFieldValue('project', id, fieldId, value) : undefined
        }
      />
    </View>
  );
}
