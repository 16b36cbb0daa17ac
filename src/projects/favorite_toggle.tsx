import { alreadyTold } from '@/core/errors';
import type { FavoriteType } from '@/core/enums';
import {
  useCreateItemMutation,
  useFavoriteByTypeProjectAndResource,
  useRemoveItemMutation,
} from '@/domain/favorites';
import type { Id } from '@/store/records';
import { StarIcon } from '@/ui/icon';
import { TopBarButton, TopBarButtons } from '@/ui/top_bar_buttons';

export interface FavoriteToggleProps {
  /** without it the star stands for the project's home */
  type?: FavoriteType;
  projectId?: Id;
  resourceId?: string;
  customName?: string;
}

const STARRED = '#f98a3f';

/** The places whose star is being saved. The same button may stand for another place by then. */
const busy = new Set<string>();

/** The star of a place: it puts the place among the favourites, and takes it out again. */
export function FavoriteToggle({
  type = 'module',
  projectId = '',
  resourceId = 'home',
}: FavoriteToggleProps) {
  const favorite = useFavoriteByTypeProjectAndResource(type, projectId, resourceId);
  const { mutateAsync: create } = useCreateItemMutation();
  const { mutateAsync: remove } = useRemoveItemMutation();
  const toggle = async () => {
    const place = [type, projectId, resourceId].join();
    if (busy.has(place)) return; // a second tap comes before the first one is drawn
    busy.add(place);
    const change = favorite
      ? remove(favorite.id)
      : create({ type, project_id: projectId, resource_id: resourceId });
    await change.catch(alreadyTold);
    busy.delete(place);
  };
  return (
    <TopBarButtons>
      <TopBarButton
        transparent
        label={favorite ? 'Remove from favorites' : 'Add to favorites'}
        onPress={() => void toggle()}
      >
        <StarIcon size={18} filled={!!favorite} color={favorite && STARRED} />
      </TopBarButton>
    </TopBarButtons>
  );
}
