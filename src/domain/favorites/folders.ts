import { del, get, post, put, restCall } from '@/api/requests/call';
import { type ListOptions, type Page, type PageRequest, useFetchAllQuery } from '@/cache/queries';
import type { FavoriteFolderRecord, Id } from '@/store/records';
import { getShown } from './shown';

export const QUERY_KEY = 'favorite_folders';

export const schemifyFn = (fields: Partial<FavoriteFolderRecord>): FavoriteFolderRecord => ({
  id: '',
  name: '',
  ...fields,
  order: fields.order || 0,
});

export const fetchItems = restCall((_params: unknown, { offset, limit }: PageRequest) =>
  get<Page<FavoriteFolderRecord>>('favorite_folders', { offset, limit }),
);

export const createItem = restCall(({ name }: { name: string }) => post('favorite_folders', { name }));

export const updateItem = restCall((id: Id, { order, name }: Partial<FavoriteFolderRecord>) =>
  put(`favorite_folders/${id}`, { order, name }),
);

export const removeItem = restCall((id: Id) => del(`favorite_folders/${id}`));

export const useFavoriteFolders = (options?: ListOptions<FavoriteFolderRecord>) =>
  useFetchAllQuery<FavoriteFolderRecord, null>([QUERY_KEY], fetchItems, null, {
    select: getShown,
    ...options,
  });

export const useFavoriteFolder = (id?: Id | null): FavoriteFolderRecord | undefined =>
  useFavoriteFolders().data?.find((folder) => folder.id === id);
