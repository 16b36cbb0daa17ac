import { taskCreate } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { getCurrentUserId } from '@/store/accessors';

/** Asks for a new task of the user's own, in a project or in none. */
export function createOwnTask(): void {
  const userId = getCurrentUserId();
  showModal(taskCreate({ defaultValues: { assignees: userId ? [userId] : [] }, withPersonal: true }));
}
