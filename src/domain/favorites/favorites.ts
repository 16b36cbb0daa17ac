import { del, get, post, put, restCall } from '@/api/requests/call';
import {
  markRemoved,
  useConnectedOptimisticSoftMutation,
  useCreateMutation,
  useRemoveMutation,
  useUpdateMutation,
} from '@/cache/mutations';
import { type ListOptions, type Page, type PageRequest, useFetchAllQuery } from '@/cache/queries';
import type { FavoriteRecord, Id } from '@/store/records';
import { getShown } from './shown';

export const QUERY_KEY = 'favorites';

type Favorites = readonly FavoriteRecord[];

export const schemifyFn = (fields: Partial<FavoriteRecord>): FavoriteRecord => ({
  id: '',
  created_at: new Date().toISOString(),
  created_by: '',
  type: 'module',
  project_id: '',
  resource_id: '',
  order: 0,
  name: '',
  ...fields,
});

export const fetchItems = restCall((_params: unknown, { offset, limit }: PageRequest) =>
  get<Page<FavoriteRecord>>('favorites', { offset, limit }),
);

type NewFavorite = Pick<FavoriteRecord, 'type' | 'project_id' | 'resource_id'> & Partial<FavoriteRecord>;

export const createItem = restCall(({ type, project_id, resource_id, name, folder_id }: NewFavorite) =>
  post<FavoriteRecord>('favorites', { type, project_id, resource_id, name, folder_id }),
);

export const updateItem = restCall((id: Id, { order, name, folder_id }: Partial<FavoriteRecord>) =>
  put(`favorites/${id}`, { order, name, folder_id }),
);

export const removeItem = restCall((id: Id) => del(`favorites/${id}`));

export const useFavorites = (options?: ListOptions<FavoriteRecord>) =>
  useFetchAllQuery<FavoriteRecord, null>([QUERY_KEY], fetchItems, null, { select: getShown, ...options });

export const useFavorite = (id?: Id | null): FavoriteRecord | undefined =>
  useFavorites().data?.find((favorite) => favorite.id === id);

/** The favourite that stands for a place: a module's name or a record's id within a project. */
export const useFavoriteByTypeProjectAndResource = (
  type: FavoriteRecord['type'],
  projectId: Id,
  resourceId: string,
): FavoriteRecord | undefined =>
  useFavorites().data?.find(
    (favorite) =>
      favorite.type === type && favorite.project_id === projectId && favorite.resource_id === resourceId,
  );

const KEY = [QUERY_KEY] as const;

export const useCreateItemMutation = () =>
  useCreateMutation<FavoriteRecord, NewFavorite>(KEY, createItem, schemifyFn);

export const useUpdateItemMutation = () =>
  useUpdateMutation<FavoriteRecord, unknown>(KEY, ({ id, ...changes }) => updateItem(id, changes));

export const useRemoveItemMutation = () => useRemoveMutation<FavoriteRecord, unknown>(KEY, removeItem);

/** A folder takes its favourites with it. */
export const removeFromFolder = (favorites: Favorites = [], folderId: Id): Favorites =>
  favorites.map((favorite) => (favorite.folder_id === folderId ? markRemoved(favorite) : favorite));

export const useConnectedRemoveParentFolderMutation = () =>
  useConnectedOptimisticSoftMutation<FavoriteRecord, Id>(KEY, removeFromFolder);
