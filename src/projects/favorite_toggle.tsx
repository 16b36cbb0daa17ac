import type { Id } from '@/store/records';

export interface FavoriteToggleProps {
  type?: string;
  projectId?: Id;
  resourceId?: Id;
  customName?: string;
}

/** TODO: The star of a place: it puts the place among the favourites. */
export const FavoriteToggle = (_props: FavoriteToggleProps) => null;
