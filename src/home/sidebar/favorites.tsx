// TODO: the shortcuts that the user has starred, in their folders.
export const FavoritesNav = () => null;
