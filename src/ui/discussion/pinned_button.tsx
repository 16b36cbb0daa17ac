import type { Id } from '@/store/records';

export interface DiscussionPinnedButtonProps {
  projectId: Id;
}

/** TODO: Leads to the pinned message of a project's discussion. */
export const DiscussionPinnedButton = (_props: DiscussionPinnedButtonProps) => null;
