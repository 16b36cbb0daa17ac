import { milestoneEdit, modalStack } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';

/** Asks for a new list of the project. */
export function createList(projectId: Id | null | undefined, onCreated?: (list: { id: Id }) => void): void {
  const onComplete = (componentId: string, id: Id) => {
    void dismissModal(componentId);
    onCreated?.({ id });
  };
  showModal(
    modalStack(
      milestoneEdit({ projectId: projectId ?? undefined, standalone: true, isList: true, onComplete }),
    ),
  );
}
