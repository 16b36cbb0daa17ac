import { createToast } from '@/core/alerts';
import type { Id } from '@/store/records';

/** TODO: Opens the editor of how an item repeats, and sends what comes back. */
export function openRepeatEditor(_item: { taskId: Id } | { milestoneId: Id }): void {
  createToast('info', "Repeating isn't here yet.");
}
