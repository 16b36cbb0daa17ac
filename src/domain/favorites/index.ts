export {
  useConnectedRemoveParentFolderMutation,
  useCreateItemMutation,
  useFavorite,
  useFavoriteByTypeProjectAndResource,
  useFavorites,
  useRemoveItemMutation,
  useUpdateItemMutation,
} from './favorites';
export { useFavoriteFolder, useFavoriteFolders } from './folders';
export { getShown } from './shown';
